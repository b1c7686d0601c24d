// The game's own web site, and two others that share its accounts.
#pragma once
#include "cConstants.h"
#include "cEmailPortalInst.h"
#include "cPaymentPage.h"

struct cDotcomSyncService : cEmailSyncService {
    cDotcomSyncService() : cEmailSyncService("cQuorvansDotcomSyncService") {}
};
struct cChinaWebSyncService : cEmailSyncService {
    cChinaWebSyncService() : cEmailSyncService("cQuorvansDotcomSyncService") {}
};
struct cMiniclipSyncService : cEmailSyncService {
    cMiniclipSyncService() : cEmailSyncService("cQuorvansMiniclipSyncService") {}
};
struct cSteamSyncService : cEmailSyncService {          // no portal uses it yet
    cSteamSyncService() : cEmailSyncService("cQuorvansSteamSyncService") {}
    void initSteamPurchase(const cJson& arguments, cAnswered done) { ExecuteSyncCommand("initSteamPurchase", arguments, std::move(done)); }
    void finalizeSteamPurchase(const cJson& arguments, cAnswered done) { ExecuteSyncCommand("finalizeSteamPurchase", arguments, std::move(done)); }
    void cancelSteamPurchase(const cJson& arguments, cAnswered done) { ExecuteSyncCommand("cancelSteamPurchase", arguments, std::move(done)); }
};

class cWebSitePortalInst : public cEmailPortalInst {
public:
    void Initialize() override {
        cEmailPortalInst::Initialize();
        mPaymentPage.emplace(*mService);
    }
    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override { mPaymentPage->Purchase(identifier, std::move(callback)); }
    bool HasTill() const override { return cPaymentPage::IsThere(); }

protected:
    using cEmailPortalInst::cEmailPortalInst;

private:
    std::optional<cPaymentPage> mPaymentPage;
};

class cDotcomPortalInst : public cWebSitePortalInst {
public:
    explicit cDotcomPortalInst(const cJson& options)
        : cWebSitePortalInst(options, std::make_unique<cDotcomSyncService>(), "portal_dotcom_price") {}
};

class cChinaWebPortalInst : public cWebSitePortalInst {
public:
    explicit cChinaWebPortalInst(const cJson& options)
        : cWebSitePortalInst(options, std::make_unique<cChinaWebSyncService>(), "portal_china_web_price") {}
    std::string PlayerNameRestrictString() const override { return std::string(cConstants::NO_WHITESPACE_OR_QUOTES_RESTRICT_STRING); }
    std::string GuildNameRestrictString() const override { return std::string(cConstants::NO_WHITESPACE_OR_QUOTES_RESTRICT_STRING); }
};

// The address of its page may change while the game runs, and it knows nothing of advertisements.
class cMiniclipPortalInst : public cWebSitePortalInst {
public:
    explicit cMiniclipPortalInst(const cJson& options)
        : cWebSitePortalInst(options, std::make_unique<cMiniclipSyncService>(), "portal_miniclip_price") {}
    void Login(cLoginCB callback) override {
        ReadPageTokens();
        cWebSitePortalInst::Login(std::move(callback));
    }

private:
    void ReadPageTokens() override {
        cWebSitePortalInst::ReadPageTokens();
        mAdSource = std::nullopt;
    }
};
