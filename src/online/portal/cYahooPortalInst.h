#pragma once
#include "cVouchedPortalInst.h"

struct cYahooSyncService : cPortalSyncService {
    cYahooSyncService() : cPortalSyncService("cQuorvansYahooSyncService") {}
    void Login(const cJson& portalToken, cAnswered done) {
        ExecuteSyncCommand("Login", {portalToken, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
    }
    void Register(const std::string& displayName, const cJson& portalToken, cAnswered done) {
        ExecuteSyncCommand("Register", {displayName, portalToken, cGlobals::GetRegisterData()}, std::move(done));
    }
    void initYahooPurchase(const std::string& identifier, cAnswered done) {
        ExecuteSyncCommand("initYahooPurchase", {identifier, cGlobals::AuthPlayerId}, std::move(done));
    }
    void CheckMailboxForPurchases(const cJson& purchaseParams, cAnswered done) {
        ExecuteSyncCommand("CheckMailboxForPurchases", {cGlobals::AuthPlayerId, cGlobals::AuthToken, purchaseParams}, std::move(done), {.CanRetry = true});
    }
};

class cYahooPortalInst : public cVouchedPortalInst {
public:
    explicit cYahooPortalInst(const cJson& options)
        : cVouchedPortalInst("portal_yahoo_price", "Yahoo authentication failed"), mPortalToken(isGiven(options, "usertoken") ? member(options, "usertoken") : nullptr) {}
    cYahooSyncService& Service() override { return mService; }
    cJson GetPortalUserData() const override { return cJson::object(); }
    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;
    bool HasTill() const override { return cPaymentPage::IsThere(); }

private:
    bool IsVouchedFor() const override { return true; }             // without a token, our server refuses
    void SendLogin(cAnswered done) override { mService.Login(mPortalToken, std::move(done)); }
    void SendRegister(const cNewPlayer& player, cAnswered done) override { mService.Register(player.DisplayName, mPortalToken, std::move(done)); }

    cYahooSyncService mService;
    const cJson mPortalToken;
    cJson mPurchaseData;                                // of the purchase that the page is busy with
};
