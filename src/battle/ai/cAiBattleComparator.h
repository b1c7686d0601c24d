// Which creatures should stay back and block, judged by a turn that was played out with everybody attacking.
#pragma once
#include "cCardBattle.h"

struct cAiBattleComparator {
    cAiBattleComparator(const cCardBattle& beforeAttacks, const cCardBattle& afterTurn);
    std::vector<int> WhichCreatureSlotsShouldDefend;     // ascending
};
