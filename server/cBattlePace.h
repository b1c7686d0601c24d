// Battles against the computer, of which the server sees nothing but their beginning and what the player's game reports in the end.
// It can still tell that nobody has played a battle in so short a time.
#pragma once
#include "cAccount.h"
#include <chrono>

class cBattlePace {
public:
    explicit cBattlePace(bool hasPilots) : mHasPilots(hasPilots) {}
    void Begin(int player) { mPlayers[player].Began = cClock::now(); }
    void End(const cAccount& account, const std::string& statistics);   // or a refusal

private:
    using cClock = std::chrono::steady_clock;
    struct cPlayer { cClock::time_point Began{}, Due{}; };
    std::map<int, cPlayer> mPlayers;
    const bool mHasPilots;
};
