/*
 * Declares the portal for players on a Facebook page and the service that it talks to. The portal
 * fills in the hooks of cVouchedPortalInst: SignIn loads the player, SendLogin and SendRegister
 * hand the profile and the way the player came here to cFacebookSyncService, and Accepted takes
 * friend and gift data from the reply. After that the social methods answer from cached members or
 * go through mBridge and mService.
 */
#pragma once
#include "cFacebookJsBridge.h"
#include "cVouchedPortalInst.h"

// Login and Register go out without a player id. The other commands pass through Send, which puts
// id and token in front and allows a retry, so a new command for a logged-in player belongs there
// too.
class cFacebookSyncService : public cPortalSyncService {
public:
    cFacebookSyncService() : cPortalSyncService("cQuorvansFacebookSyncService") {}
    void Login(const cFacebookPortalPlayer& player, const cJson& socialParams, cAnswered done);
    void Register(const std::string& displayName, const cFacebookPortalPlayer& player, const cJson& socialParams, cAnswered done);
    void CheckMailboxForPurchases(const cJson& payment, cAnswered done) { Send("CheckMailboxForPurchases", cJson::array({payment}), std::move(done)); }
    // The outer array keeps the ids together as one argument. Without it Send would put the player
    // id and the token into the same list as the friends' ids.
    void CanSendGiftsToFriends(const cJson& ids, cAnswered done) { Send("CanSendGiftsToFriends", cJson::array({ids}), std::move(done)); }
    void LogSentGiftsToFriends(const std::string& ownId, const cJson& gift, const cJson& pageResult, cAnswered done) {
        Send("LogSentGiftsToFriends", cJson::array({ownId, gift, pageResult}), std::move(done));
    }
    void LogSentInvitationsToFriends(const std::string& ownId, const cJson& ids, cAnswered done) {
        Send("LogSentInvitationsToFriends", cJson::array({ownId, ids}), std::move(done));
    }
    void PostToMyWall(const cFacebookPortalPlayer& player, int reward, const cJson& post, cAnswered done) {
        Send("PostToMyWall", cJson::array({player.FBID, player.FbAccessToken, reward, post}), std::move(done));
    }
    // Arguments are told apart by position alone. Here the friend's id stands between the player's
    // own id and the access token, which are neighbours in PostToMyWall.
    void PostToFriendWall(const cFacebookPortalPlayer& player, const std::string& friendId, int reward, const cJson& post, cAnswered done) {
        Send("PostToFriendWall", cJson::array({player.FBID, friendId, player.FbAccessToken, reward, post}), std::move(done));
    }

private:
    void Send(const char* command, cJson arguments, cAnswered done);            // after player and token
};

// The game on a Facebook page: the player's friends there get gifts, invitations and posts.
class cFacebookPortalInst : public cVouchedPortalInst {
public:
    static constexpr std::int64_t FACEBOOK_FRIEND_GIFT_TIME = 86'400;           // until a friend can get the next one, in seconds
    explicit cFacebookPortalInst(const cJson& options);
    cFacebookSyncService& Service() override { return mService; }
    cJson GetPortalUserData() const override;
    void UpdateLanguage() override { mBridge.UpdateLanguage(); }
    void DoFacebookRegistration(int age, const std::string& language, int sessionId) { ChooseName(cNameForm::FACEBOOK, {{}, age, language, sessionId}); }
    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;
    // Also decides the way of PurchasePremiumItem, which leaves the purchase to the base class
    // when this is false.
    bool HasTill() const override { return cPaymentPage::IsThere(); }

    // ---- friends
    std::shared_ptr<cPortalPlayer> SelfPortalPlayer() const override { return mSelf; }
    // Empty until SocialGetFriends has been answered for a kind other than FRIEND_LIST_INVITABLE.
    cPortalPlayers CachedAppFriends() const override { return mAppFriends; }
    // Comes from the login reply, so it needs no friends to be loaded first.
    int InitialAppFriends() const override { return asInt(member(mAppFriendData, 0)); }
    bool HasSocialFeatures() const override { return true; }
    bool HasSocialFriends() const override { return true; }
    void SocialGetFriends(eFriendList kind, std::function<void(const cPortalPlayers&)> callback) override;
    bool CanInviteFriends() const override { return true; }
    void ShowInviteFriendsPopup(bool shouldQueuePopup) override;
    // wentOut is false when the page gave no result, and true once the service has answered the
    // call that logs the invitations.
    void SocialInviteFriends(const cSocialRequest& request, std::function<void(bool wentOut)> callback) override;
    void SocialRequestHelp(const cSocialRequest& request, const std::string& image, int itemId, int amount, std::function<void()> callback) override;

    // ---- gifts
    bool CanSendGifts() const override { return true; }
    void ShowSendGiftsPopup() override;
    void SocialSendGiftToFriends(const cSocialRequest& request, const cFreeGiftInst& gift, std::function<void()> callback) override;
    void SocialResendGiftToFriends(const cJson& gift, const std::vector<std::string>& userIds) override;
    // Not const, because each call removes expired entries. The reference is to the member itself,
    // so a later gift reply changes what the caller holds.
    const std::map<std::string, std::int64_t>& RecentSentGiftFriends();         // when, by Facebook id

    // ---- walls. What the player allows is kept until the program ends.
    bool HasWallposts() const override { return true; }
    bool IsAllowWallposts(std::string_view type) const override;
    void SetAllowWallposts(std::string_view type, bool allow) override { mAllowedWallposts[std::string(type)] = allow; }
    void SocialPostToFeed(const cSocialPost& post, std::function<void()> callback) override;
    void SocialPostToFriendFeed(const cPortalPlayer& player, const cSocialPost& post, std::function<void()> callback) override;

    // ---- inbox
    bool HasSocialInbox() const override { return true; }
    int CachedSocialInboxMessageCount() const override { return mInboxCount; }
    void SocialGetInboxMessageCount(std::function<void(int)> callback) override;
    void SocialViewInbox() override;
    bool CanSocialProcessSocialItemsOnStart() const override { return true; }
    void SocialProcessSocialItemsOnStart() override;

private:
    bool IsVouchedFor() const override { return cPaymentPage::IsThere(); }
    void SignIn() override;
    // SignIn has set mSelf by the time the base class gets here; the same goes for SendRegister.
    void SendLogin(cAnswered done) override { mService.Login(*mSelf, mSocialParams, std::move(done)); }
    void SendRegister(const cNewPlayer& player, cAnswered done) override { mService.Register(player.DisplayName, *mSelf, mSocialParams, std::move(done)); }
    void Accepted(const cServiceResult& result) override;
    void ReadPageVariables();
    void RememberGifts(const cJson& times);
    void SendGift(const cSocialRequest& request, const char* type, const cJson& options, std::function<void()> callback);
    void ShowSocialPopups();

    cFacebookJsBridge mBridge;
    cFacebookSyncService mService;
    // With less<> a key can be looked up as a literal or a string_view, without a std::string made
    // for it.
    std::map<std::string, std::string, std::less<>> mPageVariables;
    // Null if the address named no source; otherwise sent with both login and registration.
    cJson mSocialParams;                                // how the player came here
    // Null until the page has delivered the profile. What dereferences it may run only after that.
    std::shared_ptr<cFacebookPortalPlayer> mSelf;
    cPortalPlayers mAppFriends;
    cJson mAppFriendData;
    // RememberGifts fills it from a whole reply of the service, and RecentSentGiftFriends takes
    // out what has expired.
    std::map<std::string, std::int64_t> mRecentGifts;
    // Holds only types that were set; IsAllowWallposts takes a missing one as allowed.
    std::map<std::string, bool, std::less<>> mAllowedWallposts;
    // -1 until the first count arrives, which keeps "not asked yet" apart from an empty inbox.
    int mInboxCount = -1;
};
