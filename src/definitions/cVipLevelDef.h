// A level that buying gems leads to, with what it gives.
#pragma once
#include "json.h"
#include <string>

struct cVipLevelDef {
    explicit cVipLevelDef(const cJson& object);
    int Level = 0;
    int GemAmount = 0;                                  // bought in total
    std::string RewardType;                             // "GEMS" or "CARD"
    int RewardAmount = 0, RewardDefId = 0;
};
