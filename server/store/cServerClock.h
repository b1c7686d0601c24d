// The clock that the definitions look at: some things are for sale for a while only.
#pragma once
#include "cGlobals.h"
#include "cTimeMgr.h"
#include "clock.h"
#include <boost/asio/steady_timer.hpp>

class cServerClock {
public:
    explicit cServerClock(boost::asio::io_context& loop) : mSecond(loop) {
        cGlobals::TimeMgr = &mTime;
        Tick();
    }
    ~cServerClock() { cGlobals::TimeMgr = nullptr; }

private:
    void Tick() {
        mScheduler.Advance(0);                          // forgets the last second
        mTime.InitializeWithServerTime(unixTime());
        mSecond.expires_after(std::chrono::seconds(1));
        mSecond.async_wait([this](const boost::system::error_code& cancelled) {
            if (!cancelled) Tick();
        });
    }
    cPumpedScheduler mScheduler;
    cTimeMgr mTime{mScheduler};
    boost::asio::steady_timer mSecond;
};
