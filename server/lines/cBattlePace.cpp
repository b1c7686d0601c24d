#include "cBattlePace.h"
#include "commands.h"

using std::chrono::milliseconds;

bool cBattlePace::IsFree(const cAccount& account) const { return mHasPilots || account.Flags & ePlayerFlags::VIRTUAL_PLAYER; }

// The game announces every turn with a banner and a pause, whatever its player has set.
void cBattlePace::End(const cAccount& account, const std::string& statistics) {
    constexpr milliseconds TURN(2500);
    constexpr std::size_t TURNS = 1;                    // of the statistics
    if (IsFree(account)) return;
    cClock::time_point& began = mPlayers[account.Id].Began;             // none for one that began before this server
    const int turns = std::max(asInt(member(cJson::parse(statistics, nullptr, false), TURNS)), 1);
    const cClock::time_point now = cClock::now();
    if (now < began + turns * TURN || !Count(account)) throw cRefused{cServerErrors::ERROR_INVALID_RESULT};
    began = now;                                        // of whatever else he says that he has fought meanwhile
}

// Some battles are short, but not all.
bool cBattlePace::Count(const cAccount& account) {
    constexpr milliseconds ON_AVERAGE(20'000);
    constexpr int MAY_BE_SHORT = 10;                    // in a row
    if (IsFree(account)) return true;
    cPlayer& player = mPlayers[account.Id];
    const cClock::time_point now = cClock::now(), next = std::max(player.Due, now - MAY_BE_SHORT * ON_AVERAGE) + ON_AVERAGE;
    if (now < next) return false;
    mStore.Otherwise([&player, before = player] { player = before; });
    player.Due = next;
    return true;
}
