// How often one address may do what leaves something here for good: so many times at once, and as many again as a day goes by. People
// behind one address are many, so this stops programs only.
#pragma once
#include <chrono>
#include <map>
#include <string>

class cAllowance {
public:
    explicit cAllowance(int timesADay) : mTime(DAY / timesADay) {}
    bool Take(const std::string& address) {             // false: not today
        const auto now = cClock::now();
        std::erase_if(mSpentUntil, [now](const auto& entry) { return entry.second <= now; });
        cClock::time_point& until = mSpentUntil.try_emplace(address, now).first->second;
        if (until + mTime > now + DAY) return false;
        until += mTime;
        return true;
    }

private:
    using cClock = std::chrono::steady_clock;
    static constexpr cClock::duration DAY = std::chrono::hours(24);
    const cClock::duration mTime;                       // that each one takes
    std::map<std::string, cClock::time_point> mSpentUntil;          // by address
};
