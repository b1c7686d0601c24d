#include "cLogServices.h"
#include "cConstants.h"
#include "cPlayerDataMgr.h"
#include "iOnlineScreen.h"
#include "portal/cPortalMgr.h"

void cDataLogAmfMgr::LogSessionData(std::string_view eventType) {
    const cPortalMgr& portals = cPortalMgr::GetInstance();
    ExecuteSyncCommand("LogSession", {cGlobals::SessionId, portals.PortalType(), portals.Portal().GetPortalUserData(), eventType,
                                      cGlobals::AuthPlayerId}, nullptr, {.CanRetry = true, .ThrowErrorOnFail = false});
}

void cDataLogAmfMgr::QueueLogData(std::string dataType, double value) {
    if (cGlobals::PlayerDataMgr && !cGlobals::PlayerDataMgr->IsPlayerFlagSet(ePlayerFlags::LOG_DATA_TO_SERVER)) return;
    if (cGlobals::IsDebugBuild) dataType.insert(0, "DEBUG_");
    QueueAlwaysLogData(std::move(dataType), value);
}

void cDataLogAmfMgr::QueueAlwaysLogData(std::string dataType, double value) {
    mDataToLog.push_back({{"dataType", std::move(dataType)}, {"dataValue", value}});
}

void cDataLogAmfMgr::StartTimer(iScheduler& time) {
    mTimer.Cancel();
    mTimer = time.Every(cConstants::DATA_LOGGING_INTERVAL_SECONDS, [this] { LogDataTimerCB(); });
}

void cDataLogAmfMgr::LogDataTimerCB() {
    if (mDataToLog.empty() || cGlobals::IsNewPlayerTutorial) return;
    ExecuteSyncCommand("LogData", {cGlobals::AuthPlayerId, cGlobals::AuthToken, std::exchange(mDataToLog, cJson::array()),
                                   cGlobals::SessionId}, nullptr, {.CanRetry = true});
}

void cErrorLogAmfMgr::LogError(std::string_view message, cJson details) {
    if (details.is_object()) details["currentScene"] = onlineScreen().CurrentScene();
    ExecuteSyncCommand("LogError", {cGlobals::AuthPlayerId, cGlobals::AuthToken, message, details.is_null() ? "" : details.dump()}, nullptr,
                       {.CanRetry = true});
}

void cTutorialLogAmfMgr::LogTutorialState(std::string_view action, std::string_view sequence, std::string_view section, std::string_view step) {
    ExecuteSyncCommand("LogTutorialState", {cGlobals::AuthPlayerId, cGlobals::AuthToken, cGlobals::SessionId, action, sequence, section, step},
                       nullptr, {.CanRetry = true});
}

void cTutorialLogAmfMgr::PlayerSkippedTutorial() {
    ExecuteSyncCommand("PlayerSkippedTutorial", {cGlobals::AuthPlayerId, cGlobals::AuthToken}, nullptr,
                       {.CanRetry = true, .ThrowErrorOnFail = false});
}

void cTutorialLogAmfMgr::LogNewPlayerTutorialState(int tutorialLogId, std::string_view action, std::string_view section, std::string_view step) {
    ExecuteSyncCommand("LogNewPlayerTutorialState", {tutorialLogId, action, section, step}, nullptr, {.CanRetry = true});
}

void cTutorialLogAmfMgr::StartNewPlayerTutorial(std::string_view portalType, int sessionId, const cJson& portalUserData, cAnswered callback) {
    ExecuteSyncCommand("StartNewPlayerTutorial", {portalType, sessionId, portalUserData}, std::move(callback));
}
