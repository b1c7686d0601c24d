// A computer opponent of the beginner ladder.
#pragma once
#include "json.h"
#include <string>
#include <vector>

struct cBeginnerLadderOpponent {
    explicit cBeginnerLadderOpponent(const cJson& object);
    int Id = 0, ProfileIconId = 0, NumStars = 0, HeroDefId = 0;
    std::string Name;
    std::vector<int> Cards, Abilities;
};
