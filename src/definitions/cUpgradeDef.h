// A purchase that raises the player's energy maximum.
#pragma once
#include "json.h"
#include <string>

struct cUpgradeDef {
    explicit cUpgradeDef(const cJson& object);
    std::string Identifier, Type;
    std::string CurrencyType;                           // "coins" or "gems"
    int Cost = 0, Amount = 0, UnlockStarAmount = 0;
};
