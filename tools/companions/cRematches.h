// After a skirmish a companion agrees to two more battles with the same opponent, then goes back to what he does else.
#pragma once
#include "cCompanion.h"

class cRematches {
public:
    cRematches(cCompanion& companion, std::function<void()> goOn);

private:
    void BattleOver(cCompanion::eEnding ending);
    cCompanion& mCompanion;
    const std::function<void()> mGoOn;
    int mOpponent = -1, mAgreed = 0;
};
