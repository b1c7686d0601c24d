// A computer opponent of the world maps.
#pragma once
#include "json.h"
#include <vector>

struct cMobDef {
    explicit cMobDef(const cJson& object);
    int DefId = 0, HeroId = 0;
    std::vector<int> HeroAbilities;                     // upgrade levels of abilities 1 to 4; the rest is 0
    std::vector<int> Cards;
};
