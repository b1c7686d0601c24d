// The services that hear what happens on the device: milestones and figures, errors, tutorials.
#pragma once
#include "cBaseAmfService.h"
#include "cSingle.h"
#include "iScheduler.h"

class cDataLogAmfMgr : public cBaseAmfService, public cSingle<cDataLogAmfMgr> {
public:
    ~cDataLogAmfMgr() override { mTimer.Cancel(); }
    static constexpr std::string_view TYPE_GAME_LOADED = "GAME_LOADED", TYPE_INITIAL_ASSETS_LOADED = "INITIAL_ASSETS_LOADED",
        TYPE_REGISTER_STARTED = "REGISTER_STARTED", TYPE_REGISTER_SUCCESS = "REGISTER_SUCCESS",
        TYPE_ASSET_LOAD_BEGIN = "ASSET_LOAD_BEGIN", TYPE_ASSET_LOAD_END = "ASSET_LOAD_END";
    void LogSessionData(std::string_view eventType);    // at once
    void QueueLogData(std::string dataType, double value);          // only of players whose account is marked for it
    void QueueAlwaysLogData(std::string dataType, double value);
    void StartTimer(iScheduler& time);                  // sends what has queued up, once a minute
private:
    friend class cSingle<cDataLogAmfMgr>;
    cDataLogAmfMgr() : cBaseAmfService("cQuorvansDataLogService") { mBlocksInput = false; }
    void LogDataTimerCB();
    cJson mDataToLog = cJson::array();
    cTimer mTimer;
};

class cErrorLogAmfMgr : public cBaseAmfService, public cSingle<cErrorLogAmfMgr> {
public:
    void LogError(std::string_view message, cJson details = nullptr);
private:
    friend class cSingle<cErrorLogAmfMgr>;
    cErrorLogAmfMgr() : cBaseAmfService("cQuorvansErrorLogService") { mReportsRetries = mBlocksInput = false; }
};

class cTutorialLogAmfMgr : public cBaseAmfService, public cSingle<cTutorialLogAmfMgr> {
public:
    void LogTutorialState(std::string_view action, std::string_view sequence, std::string_view section, std::string_view step);
    void PlayerSkippedTutorial();
    void LogNewPlayerTutorialState(int tutorialLogId, std::string_view action, std::string_view section, std::string_view step);
    void StartNewPlayerTutorial(std::string_view portalType, int sessionId, const cJson& portalUserData, cAnswered callback);
private:
    friend class cSingle<cTutorialLogAmfMgr>;
    cTutorialLogAmfMgr() : cBaseAmfService("cQuorvansTutorialLogService") { mBlocksInput = false; }
};
