#pragma once
#include "cBaseAmfService.h"
#include "cConstants.h"
#include "cSingle.h"

// The game's own web service: what an account keeps outside of the game server. "OK" answers reach the callbacks; most
// others are raised before.
class cAmfMgr : public cBaseAmfService, public cSingle<cAmfMgr> {
public:
    void GetGameUrls(cAnswered done) {
        ExecuteSyncCommand("GetGameUrls", {cConstants::QUORVANS_CLIENT_VERSION}, std::move(done), {.CanRetry = true});
    }
    void GetNews(cAnswered done) { ExecuteSyncCommand("GetNews", cJson::array(), std::move(done), {.CanRetry = true}); }

    // ---- the record
    void SetPlayerData(cJson record, cJson processedMail, cAnswered done) {
        Call("SetPlayerData", {std::move(record), std::move(processedMail)}, std::move(done), {.CanRetry = true});
    }
    void InitializePlayerData(cJson record, bool isGuest, cAnswered done) {
        Call("InitializePlayerData", {std::move(record), isGuest}, std::move(done));
    }
    void GetMailbox(cAnswered done) { Call("GetMailbox", cJson::array(), std::move(done)); }
    void GetRotatingHeroes(cAnswered done) { Call("GetRotatingHeroes", cJson::array(), std::move(done)); }
    void ChangeLanguage(std::string_view code, cAnswered done) { Call("ChangeLanguage", {code}, std::move(done), {.CanRetry = true}); }

    // ---- purchases with the game's own currencies
    void PurchaseItem(std::string_view identifier, bool throwErrorOnFail, cAnswered done) {
        Call("PurchaseItem", {identifier}, std::move(done), {.CanRetry = false, .ThrowErrorOnFail = throwErrorOnFail});
    }
    void IsPlayerNameAvailable(std::string_view name, cAnswered done) {
        Call("IsPlayerNameAvailable", {name}, std::move(done), {.CanRetry = true, .ThrowErrorOnFail = false});
    }
    void PurchasePlayerRename(std::string_view name, cAnswered done) { Call("PurchasePlayerRename", {name}, std::move(done)); }
    void GetFeaturedData(cAnswered done) { Call("GetFeaturedData", cJson::array(), std::move(done), {.CanRetry = true}); }
    void RedeemCode(std::string_view code, cAnswered done) { Call("RedeemCode", {code}, std::move(done)); }

    // ---- rewards
    void ClaimDailyRandomReward(int chest, cAnswered done) { Call("ClaimDailyRandomReward", {chest}, std::move(done)); }
    void AddAchievement(int achievement, cAnswered done) { Call("AddAchievement", {achievement}, std::move(done)); }
    void AddHeroStar(int hero, int star, cAnswered done) { Call("AddHeroStar", {hero, star}, std::move(done)); }
    void BeginTutorial(int tutorial, cAnswered done) { Call("BeginTutorial", {tutorial}, std::move(done)); }
    void UpdateTutorialProgress(cAnswered done) { Call("UpdateTutorialProgress", cJson::array(), std::move(done)); }
    void TutorialSequenceGrantReward(std::string_view key, cAnswered done) { Call("TutorialSequenceGrantReward", {key}, std::move(done)); }

    // ---- battle logs, as the battle screen writes them
    void LogLadderBattle(cJson record) { Call("LogLadderBattle", cJson::array({std::move(record)}), nullptr, {.CanRetry = true}); }
    void LogWarBattle(cJson record) { Call("LogWarBattle", cJson::array({std::move(record)}), nullptr, {.CanRetry = true}); }
    void LogWorldMapBattle(cJson record) { Call("LogWorldMapBattle", cJson::array({std::move(record)}), nullptr, {.CanRetry = true}); }

private:
    friend class cSingle<cAmfMgr>;
    cAmfMgr() : cBaseAmfService("cQuorvansSyncService") {}
    void Call(const char* command, cJson params, cAnswered done, cHow how = {false, true}) {      // as the signed-in player
        params.insert(params.begin(), {cGlobals::AuthPlayerId, cGlobals::AuthToken});
        ExecuteSyncCommand(command, std::move(params), std::move(done), how);
    }
};
