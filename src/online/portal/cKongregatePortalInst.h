/*
 * Describes the Kongregate portal: a service that sends the site's identity along with its sync
 * commands, and a cVouchedPortalInst whose hooks are filled in from Api(). SendLogin and
 * SendRegister read the user id and token afresh from Api() at each call, so no copy of them is
 * stored here. The same Api() decides whether the player is vouched for and whether there is a
 * till.
 */
#pragma once
#include "cVouchedPortalInst.h"
#include "iKongregateApi.h"

struct cKongregateSyncService : cPortalSyncService {
    cKongregateSyncService() : cPortalSyncService("cQuorvansKongregateSyncService") {}
    void Login(double userId, const std::string& authToken, cAnswered done) {
        ExecuteSyncCommand("Login", {userId, authToken, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
    }
    void Register(const std::string& displayName, double userId, const std::string& userName, const std::string& authToken, cAnswered done) {
        ExecuteSyncCommand("Register", {displayName, userId, userName, authToken, cGlobals::GetRegisterData()}, std::move(done));
    }
    /* Sends both identities, the game's account and the site's. AuthPlayerId and AuthToken are set
       by cPortalInst::SuccessfulLogin, so a login must have finished first. This method also hides
       the base class's version that takes only a callback, which cPaymentPage calls through
       cPortalSyncService&. */
    void CheckMailboxForPurchases(double userId, const std::string& authToken, cAnswered done) {
        ExecuteSyncCommand("CheckMailboxForPurchases", {cGlobals::AuthPlayerId, cGlobals::AuthToken, userId, authToken}, std::move(done), {.CanRetry = true});
    }
};

class cKongregatePortalInst : public cVouchedPortalInst {
public:
    explicit cKongregatePortalInst(const cJson&) : cVouchedPortalInst("portal_kongregate_price", "Zera authentication failed") {}
    cKongregateSyncService& Service() override { return mService; }
    cJson GetPortalUserData() const override;
    void DoZeraRegistration(int age, const std::string& language, int sessionId) { ChooseName(cNameForm::KONGREGATE, {"", age, language, sessionId}); }
    void SubmitStat(std::string_view name, int value) override;

    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;
    bool HasTill() const override { return bool(Api()); }
    bool CanEarnPremiumCurrency() const override { return true; }
    void ShowEarnPremiumCurrencyPopup() override;
    bool CanInviteFriends() const override { return true; }
    void ShowInviteFriendsPopup(bool) override;
    bool CanRateApps() const override { return true; }

private:
    static const std::unique_ptr<iKongregateApi>& Api() { return iKongregateApi::Api; }
    /* SendLogin, SendRegister and NameAtSite dereference Api() without a check, so they may run
       only where this is true. */
    bool IsVouchedFor() const override { return bool(Api()); }
    void SignIn() override;
    void LogInUnlessGuest();
    void SendLogin(cAnswered done) override { mService.Login(Api()->GetUserId(), Api()->GetGameAuthToken(), std::move(done)); }
    void SendRegister(const cNewPlayer& player, cAnswered done) override {
        mService.Register(player.DisplayName, Api()->GetUserId(), Api()->GetUsername(), Api()->GetGameAuthToken(), std::move(done));
    }
    std::string NameAtSite() const override { return Api()->GetUsername(); }

    cKongregateSyncService mService;
    bool mIsConnected = false, mShowsGuestPopup = false;
};
