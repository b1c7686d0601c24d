// The server's time, to which every countdown listens.
#pragma once
#include "cEvent.h"
#include "cJson.h"
#include "iScheduler.h"
#include <cstdint>
#include <string>
#include <string_view>

std::int64_t asTime(const cJson& value);                        // whole seconds; a number that no clock shows gives 0

class cTimeMgr {
public:
    explicit cTimeMgr(iScheduler& scheduler) : mScheduler(scheduler) {}
    cTimeMgr(const cTimeMgr&) = delete;
    ~cTimeMgr() { mTick.Cancel(); }
    void InitializeWithServerTime(std::int64_t seconds);        // listeners hear of it at once
    std::int64_t CurrentTime() const { return mCurrentTime; }   // whole seconds since 1970, UTC
    std::string CurrentTimeString() const;                      // "09:05" where the server stands

    // What the server's clocks are ahead of UTC. Dates that definitions hold must be worked out anew after a change.
    static void SetTimezoneOffset(std::int32_t seconds) { sTimezoneOffset = seconds; }
    static std::int64_t ParseDate(std::string_view text);       // of "2013-05-24 18:30" anywhere in the text, server-local

    cEvent<> SecondPassed;

private:
    static inline std::int32_t sTimezoneOffset = 0;
    iScheduler& mScheduler;
    std::int64_t mCurrentTime = 0;
    cTimer mTick;
};
