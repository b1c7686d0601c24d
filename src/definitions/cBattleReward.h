// What a map node, a challenge or a hero star gives: the {"Type", "DefId", "Amount"} of the data, or a server's [type, id, amount].
#pragma once
#include "json.h"

struct cBattleReward {
    enum eType { TYPE_COINS, TYPE_GEMS, TYPE_CARD, TYPE_STONE, TYPE_ESSENCE, TYPE_ENERGY, TYPE_PACK = 8 };

    cBattleReward() = default;
    cBattleReward(int type, int defId, int amount) : Type(type), DefId(defId), Amount(amount) {}
    explicit cBattleReward(const cJson& config) : cBattleReward(FromConfig(config)) {}
    static cBattleReward FromConfig(const cJson& config);
    static cBattleReward FromArray(const cJson& array);

    int Type = TYPE_COINS, DefId = 0, Amount = 0;
};
