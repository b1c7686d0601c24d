#pragma once
#include "cVouchedPortalInst.h"
#include "iZevuKit.h"

struct cZevuSyncService : cPortalSyncService {          // all else goes through the page
    cZevuSyncService() : cPortalSyncService("cQuorvansZevuSyncService") {}
};

struct cZevuPortalPlayer : cPortalPlayer {
    std::string GetPortalId() const override { return ZevuId; }
    std::string ZevuId;
};

class cZevuPortalInst : public cVouchedPortalInst {
public:
    explicit cZevuPortalInst(const cJson&) : cVouchedPortalInst("portal_zevu_price", "ZevU authentication failed") {}
    void Initialize() override;
    cZevuSyncService& Service() override { return mService; }
    cJson GetPortalUserData() const override { return {{"userId", mZevuUserId}}; }

    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;
    bool HasTill() const override { return cPaymentPage::IsThere(); }
    std::string PortalCurrencyBaseImageName() const override { return "mobacoin"; }

    bool HasSocialFriends() const override { return true; }
    cPortalPlayers CachedAppFriends() const override { return mCachedAppFriends; }
    void SocialGetFriends(eFriendList kind, std::function<void(const cPortalPlayers&)> callback) override;
    bool CanInviteFriends() const override { return true; }
    void ShowInviteFriendsPopup(bool) override;

    bool IsChatEnabled() const override { return false; }
    bool ExternalLinksAllowed() const override { return false; }
    std::string PlayerNameRestrictString() const override { return std::string(cConstants::NO_WHITESPACE_OR_QUOTES_RESTRICT_STRING); }
    std::string GuildNameRestrictString() const override { return PlayerNameRestrictString(); }
    void ValidateInputText(const std::string& text, std::function<void(bool isAcceptable)> callback) override;

private:
    bool IsVouchedFor() const override { return iZevuKit::Make && cPaymentPage::IsThere(); }
    void SignIn() override;
    void AskForName();
    void SendLogin(cAnswered done) override;
    void SendRegister(const cNewPlayer& player, cAnswered done) override;
    void PageAnswered(const std::string& text);

    cZevuSyncService mService;
    std::unique_ptr<iZevuKit> mZevuAPI;
    cAnswered mAnsweredCB;                              // of a login or a registration
    std::string mZevuUserId;
    cPortalPlayers mCachedAppFriends;                   // who play the game
};
