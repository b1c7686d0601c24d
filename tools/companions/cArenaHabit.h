// Waits in an arena for live opponents, battle after battle.
#pragma once
#include "cCompanion.h"

class cArenaHabit {
public:
    explicit cArenaHabit(int ladder);                   // he is in the game, with a deck for it
    void Begin();                                       // also after a battle

private:
    const int mLadder;
};
