/*
 * Runs the game's session on a Facebook page: it signs the player in, then sells items, sends
 * gifts, invitations and wall posts, and reads the inbox. Dialogs and player data come through
 * mBridge, and their results go on to the game's service through mService. Nearly all of it is
 * asynchronous, with lambdas that hold this and the caller's callback. SignIn has to finish before
 * the social calls, because logins, posts and logs dereference mSelf. Gift times from the
 * service's replies are held in mRecentGifts, which decides who can be offered or resent a gift.
 */
#include "cFacebookPortalInst.h"
#include "WebAddress.h"
#include "cFreeGiftInst.h"
#include "cPlayerDataMgr.h"
#include "cSocialDefs.h"
#include "cTimeMgr.h"
#include "cWebPage.h"
#include "iOnlineScreen.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneCraftingClient.h"
#include "texts.h"

void cFacebookSyncService::Login(const cFacebookPortalPlayer& player, const cJson& socialParams, cAnswered done) {
    // A login carries the client version, while Register sends the registration data in its place.
    // Neither has a player id and token to put in front yet.
    ExecuteSyncCommand("Login", {player.FBID, player.FbAccessToken, socialParams, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
}
void cFacebookSyncService::Register(const std::string& displayName, const cFacebookPortalPlayer& player, const cJson& socialParams, cAnswered done) {
    ExecuteSyncCommand("Register", {displayName, player.FBID, player.FbAccessToken, player.FbGender, socialParams, cGlobals::GetRegisterData()}, std::move(done));
}
void cFacebookSyncService::Send(const char* command, cJson arguments, cAnswered done) {
    // The id and the token go in as two separate elements at the front, so [ids] becomes [player
    // id, token, ids]. Callers pass only their own arguments.
    arguments.insert(arguments.begin(), {cGlobals::AuthPlayerId, cGlobals::AuthToken});
    ExecuteSyncCommand(command, std::move(arguments), std::move(done), {.CanRetry = true});
}

// Used both by the bridge, which gets it in the constructor, and by SocialViewInbox. Messages that
// come before there is player data are dropped.
static void takeMessages(const cJson& messages) {
    if (!cGlobals::PlayerDataMgr) return;               // nobody has logged in yet
    cGlobals::PlayerDataMgr->ProcessMailbox(messages, nullptr);
    cGlobals::ConnectionMgr->ZoneCraftingClient.SendUpdateCraftingData();
}

cFacebookPortalInst::cFacebookPortalInst(const cJson&) : cVouchedPortalInst("portal_facebook_price", "Facebook authentication failed"), mBridge(takeMessages) {
    ReadPageVariables();
}

// ---- accounts

void cFacebookPortalInst::ReadPageVariables() {
    static constexpr std::string_view BOOKMARKS[]{"canvasbookmark", "canvasbookmark_more", "canvasbookmark_recommended", "bookmark_apps", "bookmark_favorites", "bookmark_seeall"};
    const std::string address = cFacebookJsBridge::PageAddress();
    // Without a '?' the minimum is size - 1 and substr starts at size, which gives an empty query.
    // For an empty address size - 1 wraps around to npos, and the added 1 brings it back to 0,
    // still a valid start. With the '?' at 20 the query starts at 21.
    mPageVariables = ui::FormFields(std::string_view(address).substr(std::min(address.find('?'), address.size() - 1) + 1));
    const auto source = mPageVariables.find("fb_source"), advertisement = mPageVariables.find("src"), count = mPageVariables.find("count");
    // fb_source wins over src when the address has both. With fb_source=bookmark_apps and count=3
    // the category is "fb_source:bookmark_apps" and the subCategory "3"; for a source outside
    // BOOKMARKS the count is not used as subCategory.
    if (source != mPageVariables.end()) {
        mSocialParams = {{"category", "fb_source:" + source->second}};
        if (count != mPageVariables.end() && std::ranges::find(BOOKMARKS, source->second) != std::end(BOOKMARKS)) mSocialParams["subCategory"] = count->second;
    } else if (advertisement != mPageVariables.end()) {
        mSocialParams = {{"category", "src:" + advertisement->second}};
    } else {
        // No known origin: mSocialParams stays null and goes to the service like that.
        return;
    }
    cJson& params = mSocialParams["params"] = cJson::object();
    for (const auto& [name, value] : mPageVariables)
        if (name != "code" && name != "state" && name != "facebook") params[name] = value;      // they log in to Facebook itself
}

// The base class may log in only once mSelf is set, since SendLogin and SendRegister dereference
// it. So the page's API comes first, then the player's profile, then the common sign-in.
void cFacebookPortalInst::SignIn() {
    mBridge.WaitForApiReady([this] {
        mBridge.GetSelfData([this](std::shared_ptr<cFacebookPortalPlayer> self) {
            mSelf = std::move(self);
            cVouchedPortalInst::SignIn();
        });
    });
}

void cFacebookPortalInst::Accepted(const cServiceResult& result) {
    cVouchedPortalInst::Accepted(result);
    // A reply without appFriendData leaves the friend data and the gift times as they were. The
    // language is updated either way.
    if (has(result.data, "appFriendData")) {
        mAppFriendData = member(result.data, "appFriendData");
        RememberGifts(member(result.data, "recentSentGiftFiends"));
    }
    UpdateLanguage();
}

cJson cFacebookPortalInst::GetPortalUserData() const {
    // Before SignIn has loaded the profile there is nothing to tell.
    if (!mSelf) return cJson::object();
    // A missing first or last name leaves a stray space, which trimmed takes away: "Ann" and ""
    // give "Ann". If both are missing nothing is left, and UserName stands in.
    const std::string name(trimmed(mSelf->FirstName + " " + mSelf->LastName));
    return {{"userId", mSelf->FBID}, {"userName", name.empty() ? mSelf->UserName : name}, {"gender", mSelf->FbGender}};
}

// On a page with a till the page takes the payment first, and then the service is asked for the
// mailbox with the purchase. AnswerPurchase gets that reply.
void cFacebookPortalInst::PurchasePremiumItem(const std::string& identifier, cResultCB callback) {
    if (!HasTill()) return cVouchedPortalInst::PurchasePremiumItem(identifier, std::move(callback));
    mPurchaseCB = std::move(callback);
    mBridge.Purchase(identifier, [this](bool isPaid, cJson payment) {
        if (!isPaid) return onlineScreen().ShowMessage({.TitleKey = "facebook_purchase_error_title", .MessageKey = "facebook_purchase_error_message", .IsQueued = true});
        // The id goes to the service as text, whatever type the page gave it.
        payment["payment_id"] = asText(member(payment, "payment_id"));
        mService.CheckMailboxForPurchases(payment, [this](const cServiceResult& result) {
            onlineScreen().HideProcessingOverlay();
            // The overlay is already hidden here, so the exception does not leave it on the
            // screen.
            if (result.result == cServiceResult::FAILED)
                throw cGameError("Sync AMF failure", {{"call", "cQuorvansFacebookSyncService::CheckMailboxForPurchases"}, {"message", result.message}, {"data", result.data}});
            AnswerPurchase(result);
        });
        onlineScreen().ShowProcessingOverlay();
    });
}

// ---- friends

static cJson idsOf(const cPortalPlayers& players) {
    cJson ids = cJson::array();
    for (const auto& each : players) ids.push_back(each->GetPortalId());
    return ids;
}

// The cast gives null for a player of another portal's class. Gifts and friend posts then stop
// with an exception before anything is sent.
static void checkIsFromFacebook(const cPortalPlayer& player) {
    if (!dynamic_cast<const cFacebookPortalPlayer*>(&player)) throw cGameError("Facebook portal requires cFacebookPortalPlayer instances!");
}

// Invitable friends go straight to the caller. The other kinds replace mAppFriends, so
// CachedAppFriends gives the list of the latest such request; for FRIEND_LIST_GIFTS that is the
// shortened one.
void cFacebookPortalInst::SocialGetFriends(eFriendList kind, std::function<void(const cPortalPlayers&)> callback) {
    if (kind == FRIEND_LIST_INVITABLE) return mBridge.GetInvitableFriends(std::move(callback));
    mBridge.GetGameFriends([this, kind, callback = std::move(callback)](const cPortalPlayers& friends) {
        mAppFriends = friends;
        if (kind == FRIEND_LIST_GIFTS) {
            // This call drops expired entries first, so a friend whose waiting time is over is in
            // the list again.
            const auto& recent = RecentSentGiftFriends();
            std::erase_if(mAppFriends, [&](const auto& each) { return recent.contains(each->GetPortalId()); });
        }
        callback(mAppFriends);
    });
}

void cFacebookPortalInst::ShowInviteFriendsPopup(bool shouldQueuePopup) { onlineScreen().ShowInviteFriends(shouldQueuePopup); }

void cFacebookPortalInst::SocialInviteFriends(const cSocialRequest& request, std::function<void(bool)> callback) {
    // Friends marked as IsAppUser have the game already, so they are taken out of a copy and the
    // request itself stays as it is.
    cPortalPlayers newcomers = request.Friends;
    std::erase_if(newcomers, [](const auto& each) { return each->IsAppUser; });
    const cJson ids = idsOf(newcomers);
    mBridge.SendRequest(request.Title, request.Message, "invite", {{"fbids", ids}}, [this, ids, callback = std::move(callback)](const cJson& pageResult) {
        // A null result means that no invitation went out, so there is nothing to log.
        if (pageResult.is_null()) return callback(false);
        // The invitations are out by now, so the caller hears true even when logging them fails.
        mService.LogSentInvitationsToFriends(mSelf->FBID, ids, [callback](const cServiceResult&) { callback(true); });
    });
}

void cFacebookPortalInst::SocialRequestHelp(const cSocialRequest& request, const std::string& image, int itemId, int amount, std::function<void()> callback) {
    cJson options{{"image", image}, {"data", {{"fromPlayerId", cGlobals::AuthPlayerId}, {"itemId", itemId}, {"amount", amount}}}};
    // Optional settings are copied only if the caller gave them; an absent one does not reach the
    // page as null.
    for (const char* key : {"excludeList", "maxRecipients", "prompt"})
        if (has(request.Params, key)) options[key] = member(request.Params, key);
    // The callback runs whatever the page answers, a null result included.
    mBridge.SendRequest(request.Title, request.Message, "help", options, [callback = std::move(callback)](const cJson&) { callback(); });
}

// ---- gifts

void cFacebookPortalInst::ShowSendGiftsPopup() { onlineScreen().ShowSendGifts(false); }

void cFacebookPortalInst::RememberGifts(const cJson& times) {
    // The service's table replaces the old one as a whole. Nothing is merged, so an empty reply
    // forgets all gifts.
    mRecentGifts.clear();
    if (times.is_object())                              // an empty table arrives as an empty list
        for (const auto& [id, time] : times.items()) mRecentGifts[id] = asTime(time);
}

const std::map<std::string, std::int64_t>& cFacebookPortalInst::RecentSentGiftFriends() {
    // Expired gifts go when the table is read, so no timer is needed. A gift sent at 1000 holds
    // its friend back up to and including 87400 and is dropped at 87401.
    std::erase_if(mRecentGifts, [](const auto& gift) { return cGlobals::TimeMgr->CurrentTime() > gift.second + FACEBOOK_FRIEND_GIFT_TIME; });
    return mRecentGifts;
}

void cFacebookPortalInst::SocialSendGiftToFriends(const cSocialRequest& request, const cFreeGiftInst& gift, std::function<void()> callback) {
    // All recipients are checked before the first call goes out, so one wrong player stops the
    // whole gift.
    for (const auto& each : request.Friends) checkIsFromFacebook(*each);
    const cJson ids = idsOf(request.Friends);
    // A gift without a GiftDef goes out with an empty image name.
    cJson options{{"fbids", ids}, {"data", {{"fromPlayerId", cGlobals::AuthPlayerId}, {"giftDefId", gift.GiftDefId}, {"type", gift.Type}, {"defId", gift.DefId},
        {"quantity", gift.Quantity}, {"image", gift.GiftDef ? gift.GiftDef->Image : ""}, {"messageLocToken", request.MessageLocToken}}}};
    if (has(request.Params, "prompt")) options["prompt"] = member(request.Params, "prompt");
    // The service decides whether the gift may go out, and its reply also refreshes the gift
    // times. Request and options are captured by value, since the answer can come after this
    // method has returned.
    mService.CanSendGiftsToFriends(ids, [this, request, options, callback = std::move(callback)](const cServiceResult& result) {
        // On a refusal no dialog opens, but the caller still hears that it is over.
        if (result.result != cServiceResult::OK) return callback();
        RememberGifts(member(result.data, "recentGiftFriends"));
        SendGift(request, "gift", options, callback);
    });
}

void cFacebookPortalInst::SocialResendGiftToFriends(const cJson& gift, const std::vector<std::string>& userIds) {
    cJson ids = cJson::array(), data{{"fromPlayerId", cGlobals::AuthPlayerId}};
    // Friends who are still within their waiting time are left out. If that leaves nobody, no
    // dialog opens.
    for (const std::string& id : userIds)
        if (!RecentSentGiftFriends().contains(id)) ids.push_back(id);
    if (ids.empty()) return;
    // Only these four values come from the gift received. The sender set above is this player, not
    // the one who sent the old gift.
    for (const char* key : {"type", "defId", "quantity", "image"}) data[key] = member(member(gift, "data"), key);
    SendGift({.Title = asText(member(gift, "title")), .Message = asText(member(gift, "message"))}, "thank_you_gift", {{"data", data}, {"fbids", ids}}, [] {});
}

void cFacebookPortalInst::SendGift(const cSocialRequest& request, const char* type, const cJson& options, std::function<void()> callback) {
    // The last step for new gifts and thank-you gifts alike. The data is copied out of options,
    // which is only a reference and may be gone when the page answers. The callback runs whether
    // the dialog gave no result, the gift was logged or the log was refused.
    mBridge.SendRequest(request.Title, request.Message, type, options, [this, data = member(options, "data"), callback = std::move(callback)](const cJson& pageResult) {
        if (pageResult.is_null()) return callback();
        mService.LogSentGiftsToFriends(mSelf->FBID, data, pageResult, [this, callback](const cServiceResult& result) {
            // Any other result leaves the known gift times in place.
            if (result.result == cServiceResult::OK) RememberGifts(member(result.data, "recentGiftFriends"));
            callback();
        });
    });
}

// ---- walls

bool cFacebookPortalInst::IsAllowWallposts(std::string_view type) const {
    // A type that was never set is allowed; only an entry with false forbids it.
    const auto allowed = mAllowedWallposts.find(type);
    return allowed == mAllowedWallposts.end() || allowed->second;
}

static cJson postData(const cPortalInst::cSocialPost& post) {
    return {{"title", post.Title}, {"message", post.Message}, {"image", cWebPage::SwfUrl + "social/" + post.Image}, {"actionText", post.ActionText}};
}

static cBaseAmfService::cAnswered onSuccess(std::function<void()> callback) {
    // The caller hears of success only. Other results end here, and the callback may be empty.
    return [callback = std::move(callback)](const cServiceResult& result) { if (result.result == cServiceResult::OK && callback) callback(); };
}

void cFacebookPortalInst::SocialPostToFeed(const cSocialPost& post, std::function<void()> callback) {
    mService.PostToMyWall(*mSelf, post.Reward, postData(post), onSuccess(std::move(callback)));
}

void cFacebookPortalInst::SocialPostToFriendFeed(const cPortalPlayer& player, const cSocialPost& post, std::function<void()> callback) {
    checkIsFromFacebook(player);
    mService.PostToFriendWall(*mSelf, player.GetPortalId(), post.Reward, postData(post), onSuccess(std::move(callback)));
}

// ---- inbox

void cFacebookPortalInst::SocialGetInboxMessageCount(std::function<void(int)> callback) {
    mBridge.GetInboxMessageCount([this, callback = std::move(callback)](int count) {
        // Stored before the callback runs, so the cached count is already the new one there.
        // ShowSocialPopups decides by it as well.
        mInboxCount = count;
        if (callback) callback(count);
    });
}

void cFacebookPortalInst::SocialViewInbox() {
    mBridge.ShowInbox([](const cJson& messages) {
        takeMessages(messages);
        return false;
    });
}

// Who comes by a post on a friend's wall gets the reward that it promised.
void cFacebookPortalInst::SocialProcessSocialItemsOnStart() {
    // Both values have to be in the address. Otherwise there is no reward to ask for, and the
    // popups follow at once.
    if (!mPageVariables.contains("id") || !mPageVariables.contains("fromFbid")) return ShowSocialPopups();
    mBridge.ProcessWallPostReward(cFacebookJsBridge::PageAddress(), "click", [this](bool isAnswered, const cJson& result) {
        static const std::map<int, const char*> REASONS{{1, "error"}, {2, "not_eligible"}, {3, "expired"}, {4, "exhausted"}};
        if (isAnswered && asFlag(member(result, "success"))) return;
        // No answer counts as code 1, "error". Code 3 gives the message key that ends in
        // "_expired", and a code outside the map, such as 9, leaves the key empty, so that only
        // the title is set.
        const auto reason = REASONS.find(isAnswered ? asInt(member(result, "errorCode")) : 1);
        onlineScreen().ShowMessage({.TitleKey = "facebook_wall_post_clicked_result_title",
            .MessageKey = reason == REASONS.end() ? "" : "facebook_wall_post_clicked_result_message_" + std::string(reason->second), .IsQueued = true});
        ShowSocialPopups();
    });
}

void cFacebookPortalInst::ShowSocialPopups() {
    // Inbox and gifts do not interrupt the tutorial, while ShowNextPopup runs in either case.
    if (!onlineScreen().IsTutorialInProgress()) {
        // The count is -1 until SocialGetInboxMessageCount has been answered, which leads to the
        // gift screen just as 0 does.
        if (mInboxCount > 0) SocialViewInbox();
        else onlineScreen().ShowSendGifts(true);
    }
    onlineScreen().ShowNextPopup();
}
