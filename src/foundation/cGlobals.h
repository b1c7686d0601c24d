// The one registry of the client: managers and session state, each written at a known step of start-up.
// Functions that create or call upper rooms are defined in app/.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

class cAchievementMgr;
class cBattleMgr;
class cCardCache;
class cConnectionMgr;
class cDefDataMgr;
class cDeploymentConfig;
class cDynamicCardCache;
class cNotificationMgr;
class cPerformanceConfig;
class cPlayerDataMgr;
class cQuorvansAudioMgr;
class cQuorvansLog;
class cStoreMgr;
class cSwfCache;
class cTimeMgr;
class iPlayerFacts;
class iScheduler;

struct cGlobals {
    static inline cBattleMgr* BattleManager = nullptr;
    static inline cDefDataMgr* GameData = nullptr;
    static inline iPlayerFacts* PlayerFacts = nullptr;  // of the local player, from login on
    static inline cQuorvansLog* QuorvansLog = nullptr;
    static inline cTimeMgr* TimeMgr = nullptr;

    static inline std::int32_t SessionId = -1;
    static inline std::string Language = "eng";
    static inline double GameScale = 1;
};
