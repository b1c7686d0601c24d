#pragma once
#include "Bitmap.h"
#include <string>

// A picture that a widget cannot be drawn without. Throws when it has not been loaded.
ui::BitmapRef SourceBitmap(const std::string& name, double scale = 1);
