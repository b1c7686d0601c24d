// The one registry of the client: managers and session state, each written at a known step of start-up.
// Functions that create or call upper rooms are defined there: in definitions/ or in app/.
#pragma once
#include "cJson.h"
#include "texts.h"
#include <algorithm>
#include <array>
#include <memory>

class cAchievementMgr;
class cArrowMgr;
class cBattleMgr;
class cCardCache;
class cConnectionMgr;
class cDefDataMgr;
class cDeploymentConfig;
class cDynamicCardCache;
class cNotificationMgr;
class cPlayerDataMgr;
class cQuorvansAudioMgr;
class cQuorvansLog;
class cStoreMgr;
class cSwfCache;
class cTimeMgr;
class cTutorialMgr;
class cTutorialSequenceMgr;
class cmpHeader;
class cmpQuorvansMain;
class iOnlineScreen;
class iPlayerFacts;
class iPlayerScreen;
class iPlayerServices;
class iScheduler;
struct cPerformanceConfig;

struct cGlobals {
    static inline cBattleMgr* BattleManager = nullptr;
    static inline cConnectionMgr* ConnectionMgr = nullptr;          // a new one for each start
    static inline cDefDataMgr* GameData = nullptr;
    static inline cDeploymentConfig* DeploymentConfig = nullptr;
    static inline iPlayerFacts* PlayerFacts = nullptr;  // of the local player, from login on
    static inline cPerformanceConfig* PerformanceConfig = nullptr;
    static inline std::shared_ptr<cPlayerDataMgr> PlayerDataMgr;    // of the signed-in player, from login on
    static inline iPlayerScreen* PlayerScreen = nullptr;            // none while nothing is drawn
    static inline iPlayerServices* PlayerServices = nullptr;
    static inline cQuorvansLog* QuorvansLog = nullptr;
    static inline cTimeMgr* TimeMgr = nullptr;

    // ---- what the screens share; none during the first login
    static inline cAchievementMgr* AchievementMgr = nullptr;
    static inline cArrowMgr* ArrowMgr = nullptr;
    static inline cQuorvansAudioMgr* AudioMgr = nullptr;
    static inline cCardCache* CardCache = nullptr;
    static inline cDynamicCardCache* DynamicCardCache = nullptr;
    static inline cmpHeader* Header = nullptr;
    static inline cNotificationMgr* NotificationMgr = nullptr;
    static inline iOnlineScreen* OnlineScreen = nullptr;
    static inline cmpQuorvansMain* QuorvansMain = nullptr;
    static inline cStoreMgr* StoreMgr = nullptr;
    static inline cSwfCache* SwfCache = nullptr;
    static inline cTutorialMgr* TutorialMgr = nullptr;
    static inline cTutorialSequenceMgr* TutorialSequenceMgr = nullptr;

    static inline std::int32_t SessionId = -1;          // one for each run of the program
    static inline std::int32_t AuthPlayerId = -1;       // the signed-in account
    static inline std::string AuthToken, ClientIp;      // of the last login
    static inline std::string AsyncGatewayAddress;      // of the web services
    static inline std::string StaticAssetsAddress;      // of the server that has the pictures; ends with "/"
    static inline bool IsNewPlayerTutorial = false;
    static inline std::string Language = "eng";
    static inline bool LanguageChangedBeforeLogin = false;          // then the account's own language does not count
#ifdef __OPTIMIZE__
    static constexpr bool IsDebugBuild = false;
#else
    static constexpr bool IsDebugBuild = true;
#endif
    static inline double GameScale = 1;
    static inline bool UseChatSlideout = false;         // the chat covers the game instead of standing beside it
    static inline bool IsIos = true, IsIpad = false;    // other portals set them

    static constexpr int NUM_ZIP_ASSETS = 16;           // packs of pictures that every language shares
    static constexpr std::array<std::string_view, 2> LanguagesWithLocalizedAssets{"chi", "jpn"};    // have a pack of their own
    static bool DoesLanguageHaveLocalizedAssets(std::string_view language) {
        return std::ranges::count(LanguagesWithLocalizedAssets, language) > 0;
    }
    static bool UsesSingleFont() { return DoesLanguageHaveLocalizedAssets(Language); }

    static void GenerateSessionId();                    // keeps the one that there is
    static cJson GetRegisterData();                     // goes with logins and registrations

    // ---- texts. English is always there, `LocData` is the same table while the language is English.
    static inline cTextTable EngLocData;
    static inline cTextTable* LocData = &EngLocData;
    using cDataFiles = std::function<std::string(const std::string& name)>;     // the text of a loaded file, by its asset name
    static void InitLocalizationData(const cDataFiles& files);
    static void InitCardLocalization(const cDataFiles& files);                  // needs the definitions
    static void ReloadLocalization(std::function<void()> done, bool recreateScene = true);     // loads files and redraws: app/

    // ---- definitions, built once from the data archive's documents
    static void InitGameData(const cDataFiles& documents);      // keeps those that there are
    static void CleanupDefData();                               // so that a newer archive can take their place
};
