// How many battles a player can have fought. Of those against the computer the server sees nothing but their beginning and what the
// player's game reports in the end; of live ones, that two players have agreed. It can still tell that nobody fights so many.
#pragma once
#include "store/cStore.h"
#include <chrono>

class cBattlePace {
public:
    cBattlePace(cStore& store, bool hasPilots) : mStore(store), mHasPilots(hasPilots) {}
    void Begin(int player) { mPlayers[player].Began = cClock::now(); }  // against the computer
    void End(const cAccount& account, const std::string& statistics);   // likewise; or a refusal
    bool Count(const cAccount& account);                // one more battle that pays; false if it cannot be

private:
    using cClock = std::chrono::steady_clock;
    struct cPlayer { cClock::time_point Began = cClock::time_point::min(), Due = Began; };       // the clock may have begun just now
    bool IsFree(const cAccount& account) const;
    cStore& mStore;
    std::map<int, cPlayer> mPlayers;
    const bool mHasPilots;
};
