#pragma once
#include "cCurrencyData.h"
#include "cGameError.h"
#include "cPlayerData.h"
#include "services/cBaseAmfService.h"
#include <map>
#include <memory>

struct cFreeGiftInst;

// Somebody on the platform that hosts the game.
struct cPortalPlayer {
    virtual ~cPortalPlayer() = default;
    virtual std::string GetPortalId() const { return {}; }
    std::string UserName, ImageUrl, FirstName, LastName;
    bool IsAppUser = false;
};
using cPortalPlayers = std::vector<std::shared_ptr<cPortalPlayer>>;

struct cPortalLogin {
    enum eOutcome { LOGIN_SUCCESS = 1, LOGIN_FAIL = 2, LOGIN_SUCCESS_NEW_ACCOUNT = 3 };
    eOutcome Outcome = LOGIN_FAIL;
    std::shared_ptr<cPlayerData> PlayerData{};           // none of a new account
    std::optional<cCurrencyData> CurrencyData;
    cJson DailyData = nullptr;
    std::string DisplayName;
    std::int64_t ServerTime = 0;
    cJson Mailbox, RotatingHeroes, VipData;
};

// The platform through which a player reaches the game: accounts, real prices, statistics, friends. What a portal does not
// have answers "no", or raises an error when somebody asks for it all the same.
class cPortalInst {
public:
    using cLoginCB = std::function<void(const cPortalLogin&)>;
    using cResultCB = std::function<void(const cServiceResult&)>;
    struct cPrice { std::string Amount, Display; };
    using cPriceList = std::map<std::string, cPrice, std::less<>>;              // by purchase identifier
    struct cSocialPost {
        std::string Title, Message, Image, ActionText;
        int Reward = -1;                                // its definition; -1: none
        bool Everyone = false;
    };
    struct cSocialRequest {                             // to friends, who find it in the portal's inbox
        std::string Title, Message, MessageLocToken;    // the message's text key, for those who read another language
        cPortalPlayers Friends;
        cJson Params;
    };
    enum eFriendList { FRIEND_LIST_ALL, FRIEND_LIST_GIFTS, FRIEND_LIST_IN_GAME, FRIEND_LIST_INVITABLE };

    virtual ~cPortalInst() = default;
    virtual void Initialize() {}
    virtual cBaseAmfService& Service() { Missing("Service"); }

    // ---- accounts
    virtual void Login(cLoginCB) { Missing("Login"); }
    virtual void Register(const std::string& /*email*/, const std::string& /*password*/, cResultCB) { Missing("Register"); }
    virtual void LoginAfterRegister(const cServiceResult&) {}                   // logs the new player in
    virtual void ShowLoginScreen() {}                   // from another screen of the account
    void SuccessfulLogin(const cServiceResult& result, cLoginCB callback);      // finishes every login
    virtual bool CanLogout() const { return false; }
    virtual void Logout(std::function<void()>) {}
    virtual bool IsGuestAccount() const { return false; }           // nobody but this device knows the player
    virtual void ShowUpdateGuestAccountPopup() {}       // offers a guest an account by e-mail
    virtual cJson GetPortalUserData() const { Missing("GetPortalUserData"); }
    virtual void UpdateLanguage() {}

    // ---- real money
    virtual std::string LocalizePrice(int /*price*/) const { Missing("LocalizePrice"); }
    virtual void GetPremiumItemsCost(const std::vector<std::string>& identifiers, std::function<void(const cPriceList&)> callback);
    virtual void ClearGetPremiumItemsCostCallback() {}
    virtual void PurchasePremiumItem(const std::string& /*identifier*/, cResultCB) { Missing("PurchasePremiumItem"); }
    virtual bool HasTill() const { return false; }      // whether anybody is there to take the money
    virtual void LoadOwnedPurchases() {}                // of the device's store, which nobody has confirmed yet
    virtual std::string PortalCurrencyBaseImageName() const { return {}; }
    virtual bool IsSuperRewardsEnabled() const { return false; }                // a page of offers outside of the game
    void LoadSuperRewardPage();                         // of whoever has logged in
    virtual void ShowSuperRewards(std::function<void()> closed);
    virtual bool CanEarnPremiumCurrency() const { return false; }
    virtual void ShowEarnPremiumCurrencyPopup() {}

    // ---- statistics
    void SubmitAllStatsOnLogin();
    virtual void SubmitStat(std::string_view /*name*/, int /*value*/) {}
    virtual void SetSteamAchievement(std::string_view /*name*/) { Missing("SetSteamAchievement"); }
    virtual void ClearSteamAchievement(std::string_view /*name*/) { Missing("ClearSteamAchievement"); }
    virtual void SyncSteamsAchievments() { Missing("SyncSteamsAchievments"); }

    // ---- friends
    virtual std::shared_ptr<cPortalPlayer> SelfPortalPlayer() const { return nullptr; }
    virtual cPortalPlayers CachedAppFriends() const { return {}; }
    virtual bool HasSocialFriends() const { return false; }
    virtual bool HasSocialFeatures() const { return false; }
    virtual bool CanInviteFriends() const { return false; }
    virtual void ShowInviteFriendsPopup(bool /*shouldQueuePopup*/) {}
    virtual bool CanSendGifts() const { return false; }
    virtual void ShowSendGiftsPopup() {}
    virtual int InitialAppFriends() const { return 0; }
    virtual void SocialGetFriends(eFriendList, std::function<void(const cPortalPlayers&)>) { Missing("SocialGetFriends"); }
    virtual void SocialPostToFriendFeed(const cPortalPlayer&, const cSocialPost&, std::function<void()>) { Missing("SocialPostToFriendFeed"); }
    virtual void SocialPostToFeed(const cSocialPost&, std::function<void()>) { Missing("SocialPostToFeed"); }
    virtual void SocialSendGiftToFriends(const cSocialRequest&, const cFreeGiftInst&, std::function<void()>) { Missing("SocialSendGiftToFriends"); }
    virtual void SocialResendGiftToFriends(const cJson& /*gift*/, const std::vector<std::string>& /*userIds*/) { Missing("SocialResendGiftToFriends"); }
    virtual void SocialRequestHelp(const cSocialRequest&, const std::string& /*image*/, int /*itemId*/, int /*amount*/, std::function<void()>) {
        Missing("SocialRequestHelp");
    }
    virtual void SocialInviteFriends(const cSocialRequest&, std::function<void(bool wentOut)>) { Missing("SocialInviteFriends"); }
    virtual bool HasWallposts() const { return false; }
    virtual bool IsAllowWallposts(std::string_view /*type*/) const { return false; }
    virtual void SetAllowWallposts(std::string_view /*type*/, bool /*allow*/) {}
    virtual bool HasSocialInbox() const { return false; }
    virtual int CachedSocialInboxMessageCount() const { return -1; }
    virtual void SocialGetInboxMessageCount(std::function<void(int)>) { Missing("SocialGetInboxMessageCount"); }
    virtual void SocialViewInbox() { Missing("SocialViewInbox"); }
    virtual bool CanSocialProcessSocialItemsOnStart() const { return false; }
    virtual void SocialProcessSocialItemsOnStart() { Missing("SocialProcessSocialItemsOnStart"); }
    virtual void SocialQueueAppRequest(const std::vector<std::string>& /*requestIds*/) {}
    virtual void SocialProcessQueuedAppRequests() {}
    bool HasShownSurvivalNodeInvitePopup = false;       // it is offered once in each run of the program

    // ---- rules of the platform
    virtual bool IsChatEnabled() const { return true; }
    virtual bool CanRateApps() const { return false; }
    virtual bool ExternalLinksAllowed() const { return true; }
    virtual std::string PlayerNameRestrictString() const { return "A-Za-z0-9_\\-"; }
    virtual std::string GuildNameRestrictString() const { return "A-Za-z0-9_\\-"; }
    virtual void ValidateInputText(const std::string& /*text*/, std::function<void(bool isAcceptable)> callback) {
        if (callback) callback(true);
    }

protected:
    [[noreturn]] static void Missing(std::string_view operation);

private:
    std::function<void()> mSuperRewardsClosedCB;
};
