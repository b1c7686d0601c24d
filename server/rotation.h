// What changes by itself with the time, for all players alike.
#pragma once
#include "json.h"

cJson rotatingHeroes(std::int64_t now);                 // two that everyone may play until then: [time, hero]
cJson featuredOffers(std::int64_t now);                   // a cheaper pack each week
