// What the tests of definition records share: a small game, and a clock that they set.
#pragma once
#include "cSmallGame.h"
#include "cTimeMgr.h"
#include <gtest/gtest.h>

class cRecordTest : public testing::Test {
protected:
    cRecordTest() {
        cGlobals::TimeMgr = &mClock;
        Game.Load();
    }
    ~cRecordTest() override { cGlobals::TimeMgr = nullptr; }

    void SetTime(std::string_view date) { mClock.InitializeWithServerTime(cTimeMgr::ParseDate(date)); }
    void SwitchOff(const char* deploymentSwitch) {
        Game["globalData"]["DeploymentConfig"][deploymentSwitch] = false;
        Game.Load();
    }

    cSmallGame Game;

private:
    cPumpedScheduler mScheduler;
    cTimeMgr mClock{mScheduler};
};
