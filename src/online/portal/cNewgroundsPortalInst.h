/*
 * Signs a player in with the identity that Newgrounds hands over in the launch options. Session
 * id, user id and name are read in the constructor, judged by IsVouchedFor, and sent along with
 * both login and registration. Initialize sets up the payment page, which works through the same
 * service as the accounts.
 */
#pragma once
#include "cVouchedPortalInst.h"

struct cNewgroundsSyncService : cPortalSyncService {
    cNewgroundsSyncService() : cPortalSyncService("cQuorvansNewgroundsSyncService") {}
    void Login(const std::string& sessionId, const std::string& userName, int userId, cAnswered done) {
        ExecuteSyncCommand("Login", {sessionId, userName, userId, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
    }
    void Register(const std::string& displayName, const std::string& sessionId, const std::string& userName, int userId, cAnswered done) {
        ExecuteSyncCommand("Register", {displayName, sessionId, userName, userId, cGlobals::GetRegisterData()}, std::move(done));
    }
};

class cNewgroundsPortalInst : public cVouchedPortalInst {
public:
    explicit cNewgroundsPortalInst(const cJson& options)
        : cVouchedPortalInst("portal_newgrounds_price", "Newgrounds authentication failed", "newgroundsUsername"),
          mSessionId(asText(member(options, "session_id"))), mUserId(LaunchNumber(options, "user_id")) {
        /* mUsername is inherited, so it has to be assigned here in the body and cannot stand in
           the initializer list. */
        mUsername = asText(member(options, "user_name"));
    }
    void Initialize() override { mPaymentPage.emplace(mService); }
    cNewgroundsSyncService& Service() override { return mService; }
    cJson GetPortalUserData() const override { return {{"userId", mUserId}, {"userName", mUsername}}; }
    void DoNewgroundsRegistration(int age, const std::string& language, int sessionId) {
        ChooseName(cNameForm::NEWGROUNDS, {"", age, language, sessionId});
    }

private:
    /* All three are needed: user id 42 with session "abc" but an empty name is refused, and so is
       a user id of -1, whatever the rest. */
    bool IsVouchedFor() const override { return mUserId != -1 && !mSessionId.empty() && !mUsername.empty(); }
    void SendLogin(cAnswered done) override { mService.Login(mSessionId, mUsername, mUserId, std::move(done)); }
    void SendRegister(const cNewPlayer& player, cAnswered done) override {
        mService.Register(player.DisplayName, mSessionId, mUsername, mUserId, std::move(done));
    }

    cNewgroundsSyncService mService;
    const std::string mSessionId;
    const int mUserId;
};
