#pragma once
#include "accountForms.h"
#include "cConstants.h"
#include "cPaymentPage.h"

// Base of the portals whose site vouches for the player: he logs in with what it tells of him, and has no password of his own.
// Whom our server does not know yet is registered at once.
class cVouchedPortalInst : public cPortalInst {
public:
    void Login(cLoginCB callback) override;             // throws where the site has told nothing
    void Register(const std::string&, const std::string&, cResultCB) override { Register(); }
    std::string LocalizePrice(int price) const override;
    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;           // "FAILED" where nothing is sold
    bool HasTill() const override { return mPaymentPage && cPaymentPage::IsThere(); }

protected:
    struct cNewPlayer {
        std::string DisplayName;
        int Age = 0;
        std::string Language = cGlobals::Language;
        int SessionId = cGlobals::SessionId;
    };
    using cAnswered = cBaseAmfService::cAnswered;

    // Where only our server knows a player's name at the site, its answers have it under `nameKey`.
    cVouchedPortalInst(std::string priceKey, std::string refusal, std::string nameKey = {})
        : mPriceKey(std::move(priceKey)), mRefusal(std::move(refusal)), mNameKey(std::move(nameKey)) {}
    static int LaunchNumber(const cJson& options, std::string_view name) { return isGiven(options, name) ? parseInt(member(options, name)) : -1; }

    virtual bool IsVouchedFor() const = 0;              // the site has told enough to ask it, or our server
    virtual void SignIn();                              // after all that the site must be asked first
    virtual void SendLogin(cAnswered done) = 0;
    virtual void SendRegister(const cNewPlayer& player, cAnswered done) = 0;
    virtual std::string NameAtSite() const { return mUsername; }
    virtual void Accepted(const cServiceResult& result) { SuccessfulLogin(result, mLoginCB); }

    void Register();
    void LoginAnswered(const cServiceResult& result);   // also after a registration
    void ChooseName(cNameForm::ePortal portal, cNewPlayer player);              // registers through a screen

    void AnswerPurchase(const cServiceResult& result);  // to whoever has asked last, once

    std::optional<cPaymentPage> mPaymentPage;           // where the site has ours
    cResultCB mPurchaseCB;                              // and where it has its own till
    std::string mUsername;                              // at the site, if it is known

private:
    const std::string mPriceKey, mRefusal, mNameKey;
    cLoginCB mLoginCB;
    bool mHasRegistered = false;                        // since the last login: it does not help a second time
};
