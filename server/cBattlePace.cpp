#include "cBattlePace.h"
#include "commands.h"

// The game announces every turn with a banner and a pause, whatever its player has set. And some battles are short, but not all.
void cBattlePace::End(const cAccount& account, const std::string& statistics) {
    using std::chrono::milliseconds;
    constexpr milliseconds TURN(2500), ON_AVERAGE(20'000);
    constexpr int MAY_BE_SHORT = 10;                    // in a row
    constexpr std::size_t TURNS = 1;                    // of the statistics
    const auto known = mPlayers.find(account.Id);
    if (mHasPilots || known == mPlayers.end() || account.Flags & ePlayerFlags::VIRTUAL_PLAYER) return;     // or it began before this server
    auto& [began, due] = known->second;
    const int turns = std::max(asInt(member(cJson::parse(statistics, nullptr, false), TURNS)), 1);
    const cClock::time_point now = cClock::now(), next = std::max(due, now - MAY_BE_SHORT * ON_AVERAGE) + ON_AVERAGE;
    if (now < began + turns * TURN || now < next) throw cRefused{cServerErrors::ERROR_INVALID_RESULT};
    began = now;                                        // of whatever else he says that he has fought meanwhile
    due = next;
}
