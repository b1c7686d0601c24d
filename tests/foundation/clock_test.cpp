#include "cGameError.h"
#include "cTimeMgr.h"
#include <gtest/gtest.h>

TEST(Scheduler, RunsCallsInOrderOfTimeThenOfAsking) {
    cPumpedScheduler scheduler;
    std::string ran;
    scheduler.After(2, [&] { ran += "c"; });
    scheduler.After(1, [&] { ran += "a"; });
    scheduler.After(1, [&] {
        ran += "b";
        scheduler.After(0, [&] { ran += "soon"; });
        ran += ".";
    });
    cTimer ended = scheduler.After(1.5, [&] { ran += "never"; });
    scheduler.Every(1, [&] { ran += "|"; }, 2);
    ended.Cancel();
    scheduler.Advance(1.75);
    EXPECT_EQ(ran, "ab.|soon");
    while (scheduler.RunNext()) {}
    EXPECT_EQ(ran, "ab.|soonc|");
    EXPECT_EQ(scheduler.Now(), 2);
}

TEST(Clock, TicksOnceASecondFromTheLastServerTime) {
    cPumpedScheduler scheduler;
    cTimeMgr clock(scheduler);
    std::vector<std::int64_t> heard;
    cListener listener = clock.SecondPassed.Listen([&] { heard.push_back(clock.CurrentTime()); });
    clock.InitializeWithServerTime(5000000000);
    scheduler.Advance(0.5);
    clock.InitializeWithServerTime(1000);
    scheduler.Advance(0.75);
    EXPECT_EQ(heard, (std::vector<std::int64_t>{5000000000, 1000}));
    scheduler.Advance(1.25);
    EXPECT_EQ(heard.back(), 1002);
    listener = nullptr;
    scheduler.Advance(1);
    EXPECT_EQ(heard.size(), 4u);
}

TEST(Clock, ReadsAndWritesServerLocalTime) {
    cPumpedScheduler scheduler;
    cTimeMgr clock(scheduler);
    EXPECT_EQ(cTimeMgr::ParseDate("on 2013-05-24 18:30:59 sharp"), 1369420200);
    cTimeMgr::SetTimezoneOffset(-8 * 3600);
    EXPECT_EQ(cTimeMgr::ParseDate("2013-05-24 10:30"), 1369420200);
    EXPECT_EQ(clock.CurrentTimeString(), "16:00");
    cTimeMgr::SetTimezoneOffset(0);
    for (const char* text : {"", "24.05.2013", "2013-02-30 10:00"}) EXPECT_THROW(cTimeMgr::ParseDate(text), cGameError) << text;
}

TEST(Event, LetsListenersComeAndGoWhileItRuns) {
    cEvent<int> event;
    std::string heard;
    cListener second, third;
    const cListener first = event.Listen([&](int value) {
        heard += std::to_string(value);
        second = nullptr;
        if (!third) third = event.Listen([&](int) { heard += "new"; });
    });
    second = event.Listen([&](int) { heard += "never"; });
    event.Dispatch(1);
    EXPECT_EQ(heard, "1");
    event.Dispatch(2);
    EXPECT_EQ(heard, "12new");
}
