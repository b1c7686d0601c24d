#pragma once
#include "cVouchedPortalInst.h"

struct cR2gamesSyncService : cPortalSyncService {
    cR2gamesSyncService() : cPortalSyncService("cQuorvansR2gamesSyncService") {}
    void Login(int userId, int timestamp, const std::string& signature, cAnswered done) {
        ExecuteSyncCommand("Login", {userId, timestamp, signature, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
    }
    // Nobody has skipped a lesson or has a record before his first login.
    void Register(const std::string& displayName, int userId, int timestamp, const std::string& signature, int age, const std::string& language,
                  int sessionId, cAnswered done) {
        ExecuteSyncCommand("Register", {displayName, userId, timestamp, signature, age, language, sessionId, cConstants::QUORVANS_CLIENT_VERSION,
                                        false, nullptr}, std::move(done));
    }
};

class cR2gamesPortalInst : public cVouchedPortalInst {              // it sells nothing
public:
    explicit cR2gamesPortalInst(const cJson& options)
        : cVouchedPortalInst("portal_r2games_price", "R2Games authentication failed"), mUserId(LaunchNumber(options, "user_id")),
          mTimestamp(LaunchNumber(options, "timestamp")), mSignature(asText(member(options, "signature"))) {}
    cR2gamesSyncService& Service() override { return mService; }
    cJson GetPortalUserData() const override { return {{"userId", mUserId}}; }
    void DoR2gamesRegistration(int age, const std::string& language, int sessionId) { ChooseName(cNameForm::R2GAMES, {"", age, language, sessionId}); }

private:
    bool IsVouchedFor() const override { return mUserId != -1 && mTimestamp != -1 && !mSignature.empty(); }
    void SendLogin(cAnswered done) override { mService.Login(mUserId, mTimestamp, mSignature, std::move(done)); }
    void SendRegister(const cNewPlayer& player, cAnswered done) override {
        mService.Register(player.DisplayName, mUserId, mTimestamp, mSignature, player.Age, player.Language, player.SessionId, std::move(done));
    }

    cR2gamesSyncService mService;
    const int mUserId, mTimestamp;
    const std::string mSignature;
};
