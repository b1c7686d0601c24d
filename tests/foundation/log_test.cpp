#include "cQuorvansLog.h"
#include <gtest/gtest.h>

TEST(Log, KeepsErrorsASecondTimeAndFiltersOnRequest) {
    cQuorvansLog log;
    log.LogMessage("fault", cQuorvansLog::FILTER_ERROR);
    log.LogMessage("phase", cQuorvansLog::FILTER_PHASE_INFO | cQuorvansLog::FILTER_ERROR);
    log.LogMessage("only here", cQuorvansLog::FILTER_ERROR, cQuorvansLog::ERROR_LOG);
    EXPECT_EQ(log.GetLog(), "fault\nphase\n");
    EXPECT_EQ(log.GetLog(cQuorvansLog::ERROR_LOG), "fault\nonly here\n");
    EXPECT_EQ(log.GetFilteredLog(), "");
    log.ToggleFilterFlag(cQuorvansLog::FILTER_PHASE_INFO);
    EXPECT_EQ(log.GetFilteredLog(), "phase\n");
    EXPECT_EQ(log.GetFilteredLog(cQuorvansLog::DEFAULT_LOG, 2), "");
    log.ClearLog();
    EXPECT_EQ(log.LogLength(), 0);
    EXPECT_EQ(log.LogLength("never written"), 0);
}
