#pragma once
#include "cPortalInst.h"
#include "cSettings.h"
#include "iBillingService.h"

// Client of the account service: e-mail address and password.
class cIOSSyncService : public cBaseAmfService {
public:
    cIOSSyncService();
    static std::string PasswordDigest(const std::string& email, const std::string& password);

    void Login(const std::string& email, const std::string& password, cAnswered done);
    void RegisterStage2(const std::string& verifyToken, cAnswered done);
    void RegisterStage3(const std::string& email, const std::string& password, const cJson& source, cAnswered done);
    void CheckIfUsernameExists(const std::string& displayName, cAnswered done);
    void SendForgotPasswordEmail(const std::string& email, cAnswered done);
    void VerifyResetPassword(const std::string& resetToken, cAnswered done);
    void ResetPassword(const std::string& resetToken, const std::string& email, const std::string& newPassword, cAnswered done);
    void CheckMailboxForPurchases(cAnswered done);
    void AndroidPurchaseInAppItem(const std::string& identifier, const std::string& purchaseData, const std::string& signature, cAnswered done);
};

// The portal of this build: an account by e-mail, and purchases through the device's store.
class cIOSPortalInst : public cPortalInst {
public:
    static inline cSettings Settings;                   // the password salt and the store's key; set before the portal is made
    static inline std::unique_ptr<iBillingService> Billing;                     // none where the device has no store
    static inline std::string PageAddress;              // that the player followed: it may carry a token from an e-mail

    void Initialize() override;
    cIOSSyncService& Service() override { return *mService; }
    void Login(cLoginCB callback) override;
    void Register(const std::string& email, const std::string& password, cResultCB callback) override;
    void LoginAfterRegister(const cServiceResult& result) { SuccessfulLogin(result, mLoginCB); }
    void LoginSucceeded(const cServiceResult& result) { SuccessfulLogin(result, mLoginCB); }
    void ShowLoginScreen(const std::string& errorMessage = {});

    cJson GetPortalUserData() const override;
    std::string LocalizePrice(int price) const override;
    void GetPremiumItemsCost(const std::vector<std::string>& identifiers, std::function<void(const cPriceList&)> callback) override;
    void ClearGetPremiumItemsCostCallback() override { mPriceCB = nullptr; }
    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;
    void LoadOwnedPurchases() override;

private:
    void ReadPageTokens();
    void ItemDetailsLoaded(const std::vector<iBillingService::cItemDetails>& details);
    void Confirm(const iBillingService::cPurchase& purchase);
    void AnswerPurchase(const std::string& identifier, const cServiceResult& result);

    std::unique_ptr<cIOSSyncService> mService;
    cLoginCB mLoginCB;
    std::string mVerifyToken, mResetToken, mAdSource;
    std::function<void(const cPriceList&)> mPriceCB;
    std::map<std::string, std::string> mStoreIds;       // the store's item to our identifier, of the last price request
    std::string mPurchaseIdentifier, mStoreItemId;
    cResultCB mPurchaseCB;
};
