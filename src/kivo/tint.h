#pragma once
#include "Bitmap.h"

// Colours grey art. Its edges, shadows and black lines keep their own pixels: only what is above the threshold takes the
// colour, by default all that is opaque and not black.
void TintGrey(ui::Bitmap& picture, ui::Colour colour, ui::Colour threshold = 0xFF000000);
