#pragma once
#include "cPortalSyncService.h"
#include "cPortalInst.h"

// Base of the portals where an account is an e-mail address and a password. An address from a letter leads to a new password
// or a new account instead of the login.
class cEmailPortalInst : public cPortalInst {
public:
    void Initialize() override { ReadPageTokens(); }
    cEmailSyncService& Service() override { return *mService; }
    void Login(cLoginCB callback) override;
    void Register(const std::string& email, const std::string& password, cResultCB callback) override;
    void LoginAfterRegister(const cServiceResult& result) override;
    void ShowLoginScreen() override { ShowLogin(""); }
    cJson GetPortalUserData() const override;
    std::string LocalizePrice(int price) const override;

protected:
    cEmailPortalInst(const cJson& options, std::unique_ptr<cEmailSyncService> service, std::string priceKey);
    virtual void ReadPageTokens();
    virtual void ReportRegistration();                  // to those who brought the player
    virtual void ShowLogin(const std::string& errorMessage);

    const std::unique_ptr<cEmailSyncService> mService;
    const cJson mSource;
    const std::string mPriceKey;
    cLoginCB mLoginCB;
    std::optional<std::string> mVerifyToken, mResetToken, mAdSource;            // an advertisement may name no source
};
