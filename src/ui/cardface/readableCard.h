#pragma once
#include "cmpStaticCard.h"

// A card's picture with a shadow. It is shown at full size, with all that it does, where the pointer rests on it.
ui::Ref<cmpStaticCard> createReadableCard(int card, double scalePercent, bool isLimitedEdition = false, bool isAlternateArt = false);
