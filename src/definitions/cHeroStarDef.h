// A goal of one hero, over that hero's statistics. A star may add a challenge, which the battle counts.
#pragma once
#include "cBattleReward.h"
#include <string>

struct cHeroStarDef {
    explicit cHeroStarDef(const cJson& object);
    std::string GetDescriptionLocalized(int heroId) const;

    int DefId = 0;                                      // from 1: star n of any hero pays reward n - 1
    std::string StatName;
    int Value = 0;
    cJson Params = cJson::object();                     // the challenge's "Type" and what it needs
};

struct cHeroStarRewardDef : cBattleReward {             // coins or gems
    explicit cHeroStarRewardDef(const cJson& object);
};
