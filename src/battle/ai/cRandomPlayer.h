// Plays anything that the rules allow, with a generator of its own: the yardstick for the computer opponent, and the
// crowd for long tests.
#pragma once
#include "cBattleAction.h"
#include <random>
#include <vector>

class cCardBattle;

class cRandomPlayer {
public:
    explicit cRandomPlayer(unsigned seed) : mGenerator(seed) {}
    cActionPtr Next(const cCardBattle& battle);          // for the side whose turn it is; in the end, the end of its turn
    // Mostly nonsense: fields from far outside, other sides, gear that is not there. Now and then the rules allow it.
    cActionPtr NextImpossible(const cCardBattle& battle);
private:
    int Upto(int most) { return std::uniform_int_distribution(0, most)(mGenerator); }
    std::minstd_rand mGenerator;
};

// All that the side whose turn it is may do, but for the end of its turn.
std::vector<cActionPtr> legalActions(const cCardBattle& battle);
