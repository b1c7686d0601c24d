// What changes by itself with the time, for all players alike.
#pragma once
#include "json.h"

struct cHeroStoreDef;

bool canBeBought(const cHeroStoreDef& hero, std::int64_t time);
cJson rotatingHeroes(std::int64_t now);                 // [when he leaves, hero]: two whom everyone may play, and who comes next
cJson featuredOffers(std::int64_t now);                 // a cheaper pack each week
