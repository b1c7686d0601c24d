#pragma once
#include "cVouchedPortalInst.h"

struct cArmorSyncService : cPortalSyncService {
    cArmorSyncService() : cPortalSyncService("cQuorvansArmorSyncService") {}
    void Login(const std::string& userId, const std::string& authToken, cAnswered done) {
        ExecuteSyncCommand("Login", {userId, authToken, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
    }
    void Register(const std::string& displayName, const std::string& userId, const std::string& userName, const std::string& authToken,
                  cAnswered done) {
        ExecuteSyncCommand("Register", {displayName, userId, userName, authToken, cGlobals::GetRegisterData()}, std::move(done));
    }
};

class cArmorPortalInst : public cVouchedPortalInst {
public:
    explicit cArmorPortalInst(const cJson& options)
        : cVouchedPortalInst("portal_armor_price", "ArmorGames authentication failed", "armorUsername"),
          mUserId(asText(member(options, "user_id"))), mAuthToken(asText(member(options, "auth_token"))) {}
    void Initialize() override { mPaymentPage.emplace(mService); }
    cArmorSyncService& Service() override { return mService; }
    cJson GetPortalUserData() const override { return {{"userId", mUserId}, {"userName", mUsername}}; }
    void DoArmorRegistration(int age, const std::string& language, int sessionId) { ChooseName(cNameForm::ARMOR, {"", age, language, sessionId}); }

private:
    bool IsVouchedFor() const override { return !mUserId.empty() && !mAuthToken.empty(); }
    void SendLogin(cAnswered done) override { mService.Login(mUserId, mAuthToken, std::move(done)); }
    void SendRegister(const cNewPlayer& player, cAnswered done) override {
        mService.Register(player.DisplayName, mUserId, mUsername, mAuthToken, std::move(done));
    }

    cArmorSyncService mService;
    const std::string mUserId, mAuthToken;
};
