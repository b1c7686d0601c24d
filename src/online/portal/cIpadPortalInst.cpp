/*
 * Runs the iPad portal with accounts by e-mail, by Facebook or as a guest. A Facebook or guest
 * login goes to the operator through QuorvansExtension first, the user id and access token from
 * there go to the game's service, and Judge ends both kinds. Callbacks wait in members that are
 * emptied before they run. Both logins share mAwaitsOperator, mIsGuestAccount steers purchases and
 * logout, and invitations and app requests need mFacebookUser. Initialize has to come before a
 * purchase, because it creates the payment page.
 */
#include "cIpadPortalInst.h"
#include "LocalStore.h"
#include "QuorvansExtension.h"
#include "WebAddress.h"
#include "cConstants.h"
#include "cDeploymentConfig.h"
#include "cPlayerDataMgr.h"
#include "cPortalMgr.h"
#include "cUtils.h"
#include "iOnlineScreen.h"
#include "services/cLogServices.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneSocialClient.h"

// ---- the account service

static std::string guestDigest(const std::string& guestToken) { return sha256Hex(cPortalSyncService::PASSWORD_SALT + guestToken); }
constexpr auto VERSION = cConstants::QUORVANS_CLIENT_VERSION;

void cIpadSyncService::LoginEmail(const std::string& email, const std::string& password, cAnswered done) {
    // The service gets a digest in place of the password.
    ExecuteSyncCommand("LoginEmail", {toLower(email), PasswordDigest(email, password), VERSION}, std::move(done));
}
void cIpadSyncService::RegisterEmail(const std::string& email, const std::string& password, cAnswered done) {
    ExecuteSyncCommand("RegisterEmail", {toLower(email), PasswordDigest(email, password), cGlobals::GetRegisterData()}, std::move(done));
}
void cIpadSyncService::LoginZETUValidSession(const cOperatorUser& user, cAnswered done) {
    ExecuteSyncCommand("LoginZETUValidSession", {user.Id, user.AccessToken, VERSION}, std::move(done));
}
void cIpadSyncService::LoginZETUEmail(const std::string& email, const cOperatorUser& user, cAnswered done) {
    ExecuteSyncCommand("LoginZETUEmail", {email, user.Id, user.AccessToken, cGlobals::GetRegisterData()}, std::move(done));
}
void cIpadSyncService::RegisterZETUEmail(const std::string& email, const cOperatorUser& user, cAnswered done) {
    ExecuteSyncCommand("RegisterZETUEmail", {email, user.Id, user.AccessToken, cGlobals::GetRegisterData()}, std::move(done));
}
void cIpadSyncService::LoginZETUFacebook(const std::string& facebookId, const cOperatorUser& user, cAnswered done) {
    ExecuteSyncCommand("LoginZETUFacebook", {facebookId, user.Id, user.AccessToken, VERSION}, std::move(done));
}
void cIpadSyncService::RegisterZETUFacebook(const cFacebookPortalPlayer& player, const cOperatorUser& user, cAnswered done) {
    ExecuteSyncCommand("RegisterZETUFacebook", {player.FBID, player.FbAccessToken, player.FbGender, user.Id, user.AccessToken,
                                                cGlobals::GetRegisterData()}, std::move(done));
}
void cIpadSyncService::LoginZETUGuest(const std::string& guestToken, const cOperatorUser& user, cAnswered done) {
    // The guest's secret is not sent itself, only its salted digest. The same secret gives the
    // same digest, so a returning guest sends the same value as before.
    ExecuteSyncCommand("LoginZETUGuest", {guestDigest(guestToken), user.Id, user.AccessToken, cGlobals::GetRegisterData()}, std::move(done));
}
void cIpadSyncService::UpdateZETUGuestAccountWithEmail(const std::string& guestToken, const cOperatorUser& user, const std::string& email,
                                                       cAnswered done) {
    // The guest is logged in already, so player id and token go along with the digest and the
    // operator's user.
    ExecuteSyncCommand("UpdateZETUGuestAccountWithEmail", {cGlobals::AuthPlayerId, cGlobals::AuthToken, guestDigest(guestToken), user.Id,
                                                           user.AccessToken, email}, std::move(done));
}
void cIpadSyncService::PurchaseInAppItem(const std::string& item, const std::string& receipt, bool flag, cAnswered done) {
    // The only one of these commands that allows a retry.
    ExecuteSyncCommand("PurchaseInAppItem", {cGlobals::AuthPlayerId, cGlobals::AuthToken, item, receipt, flag}, std::move(done), {.CanRetry = true});
}

// ---- the portal

cIpadPortalInst& cIpadPortalInst::Current() { return dynamic_cast<cIpadPortalInst&>(portal()); }

void cIpadPortalInst::cWaiting::Succeed() {
    // Both callbacks are taken out and cleared before one of them runs. So a callback can start a
    // new login that fills this object again, and a second answer finds nothing to call.
    const cDoneCB success = std::move(Success);
    *this = {};
    if (success) success();
}
void cIpadPortalInst::cWaiting::Fail(const std::string& error) {
    const cErrorCB callback = std::move(Error);
    *this = {};
    // Without a text of its own a failure shows the general login error.
    if (callback) callback(error.empty() ? L("facebook_zetu_login_error") : error);
}

cIpadPortalInst::cIpadPortalInst(const cJson& options) : cIOSPortalInst(options, std::make_unique<cIpadSyncService>(), "portal_ipad_price") {
    cGlobals::IsIpad = true;
    cConstants::CHAT_ENABLED = true;
    cGlobals::UseChatSlideout = true;
}

void cIpadPortalInst::Initialize() {
    cIOSPortalInst::Initialize();
    // Purchase dereferences the payment page, so it relies on this line having run.
    mPaymentPage.emplace(*mService);
    // Without the extension there is no device language to ask for, and the language set before
    // stays.
    if (!QuorvansExtension::isSupported()) return;
    QuorvansExtension::ZETUInitialize(true);
    cGlobals::Language = GetDeviceLanguage();
}

std::string cIpadPortalInst::GetDeviceLanguage() {
    static const std::map<std::string, std::string, std::less<>> LANGUAGES{{"de", "ger"}, {"es", "spa"}, {"fr", "fra"}, {"it", "ita"}, {"pt", "por"}};
    // Turns the device's code into the game's own: "de" gives "ger", and a language that is not in
    // the table, such as "nl", gives "eng".
    const auto language = LANGUAGES.find(QuorvansExtension::GetDeviceLanguage());
    return language == LANGUAGES.end() ? "eng" : language->second;
}

cJson cIpadPortalInst::GetPortalUserData() const {
    // A source that was never set and an empty one count alike: both give an empty object.
    return mAdSource.value_or("").empty() ? cJson::object() : cJson{{"src_ad", *mAdSource}};
}

std::string cIpadPortalInst::PlayerNameRestrictString() const {
    if (cGlobals::DeploymentConfig->IsChinese) return std::string(cConstants::NO_WHITESPACE_OR_QUOTES_RESTRICT_STRING);
    return cIOSPortalInst::PlayerNameRestrictString();
}

// ---- accounts by e-mail

void cIpadPortalInst::Login(cLoginCB callback) {
    // This only opens the screen. The callback is kept for Judge, which hands it to
    // SuccessfulLogin when a Facebook or guest login succeeds.
    mLoginCB = std::move(callback);
    mIsGuestAccount = false;
    ShowLoginScreen();
}

// Two accounts are made one after the other: the operator's first, then the game's with the user
// id and token that came from it. Without the extension the base class does the registration
// alone.
void cIpadPortalInst::Register(const std::string& email, const std::string& password, cResultCB callback) {
    if (!QuorvansExtension::isSupported()) return cIOSPortalInst::Register(email, password, std::move(callback));
    mRegisterCB = std::move(callback);
    QuorvansExtension::ZETURegister(email, password,
        [this, email](int userId, const std::string& accessToken) {
            Accounts().RegisterZETUEmail(email, {userId, accessToken}, [this](const cServiceResult& result) {
                // Emptied as it is read, so a second answer does not call it again.
                if (const auto registered = std::exchange(mRegisterCB, nullptr)) registered(result);
            });
        },
        [this](const std::string& error) {
            // Parsed with exceptions off, since the error text need not be valid JSON.
            const cJson details = cJson::parse(error, nullptr, false);
            const std::string message = asText(member(details, "message"));
            // The operator's "User already exists" becomes EMAIL_ALREADY_REGISTERED; other
            // messages are passed on as they are.
            if (const auto refused = std::exchange(mRegisterCB, nullptr))
                refused({.result = std::string(cServiceResult::FAILED), .message = message == "User already exists" ? "EMAIL_ALREADY_REGISTERED" : message});
        });
}

void cIpadPortalInst::ReportRegistration() {
    cIOSPortalInst::ReportRegistration();
    QuorvansExtension::ZETURegisterEvent();
}

void cIpadPortalInst::IpadLoginSuccess(const cServiceResult& result, cLoginCB callback) {
    QuorvansExtension::ZETULoginEvent();
    // The Facebook step is only for accounts with a facebook_id, outside the Chinese deployment
    // and where the extension exists. The others finish at once.
    const bool isOnFacebook = isGiven(result.data, "facebook_id") && !cGlobals::DeploymentConfig->IsChinese && iFacebookExtension::Extension;
    if (!isOnFacebook) return SuccessfulLogin(result, std::move(callback));
    // Loads the profile, so that mFacebookUser is there for invitations. Both flags are ignored:
    // the player is logged in to the game already, and a failure at Facebook does not stop
    // SuccessfulLogin.
    OpenFacebook([this, result, callback = std::move(callback)](bool) {
        GetFacebookProfile("id,name,picture,locale,gender,currency", [this, result, callback](bool) { SuccessfulLogin(result, callback); });
    });
}

// ---- Facebook

void cIpadPortalInst::OpenFacebook(std::function<void(bool)> then) {
    // Callers test that the extension exists before they come here.
    iFacebookExtension& facebook = *iFacebookExtension::Extension;
    facebook.Initialize(IPAD_FACEBOOK_APP_IP);
    // An open session is used again, and then runs before this method returns. Otherwise it runs
    // when the session request is answered.
    if (facebook.IsSessionOpen()) return then(true);
    facebook.OpenSessionWithReadPermissions("email", std::move(then));
}

void cIpadPortalInst::GetFacebookProfile(const char* fields, std::function<void(bool)> then) {
    iFacebookExtension::Extension->RequestWithGraphPath("/me", {{"fields", fields}}, "GET", [this, then = std::move(then)](const cJson& reply) {
        // A reply without an id counts as a failure and leaves mFacebookUser as it was.
        if (!has(reply, "id")) return then(false);
        mFacebookUser = std::make_shared<cFacebookPortalPlayer>(reply, true, asText(member(reply, "accessToken")));
        then(true);
    });
}

void cIpadPortalInst::LoginFacebook(cDoneCB success, cErrorCB error) {
    // The way leads over the Facebook session, the profile and the operator's login to the game's
    // service. A failure before the service is reached ends in mFacebookLogin.Fail.
    mFacebookLogin = {std::move(success), std::move(error)};
    if (!iFacebookExtension::Extension || cGlobals::DeploymentConfig->IsChinese) return mFacebookLogin.Fail();
    mAwaitsOperator = true;
    OpenFacebook([this](bool isOpen) {
        if (!isOpen) return mFacebookLogin.Fail();
        GetFacebookProfile("id,first_name,last_name,picture,locale,gender,currency", [this](bool isKnown) {
            if (!isKnown || !QuorvansExtension::isSupported()) return mFacebookLogin.Fail();
            QuorvansExtension::ZETULoginFacebook(mFacebookUser->FBID, mFacebookUser->FbAccessToken,
                [this](int userId, const std::string& accessToken) {
                    // Only the first success after the start goes on; a repeated one finds the
                    // flag false. LoginAsGuest uses the same flag, so if both logins are under
                    // way, the first success uses it up for the other too.
                    if (!std::exchange(mAwaitsOperator, false)) return;
                    const cOperatorUser user{userId, accessToken};
                    Accounts().LoginZETUFacebook(mFacebookUser->FBID, user, [this, user](const cServiceResult& result) { FacebookAnswered(result, user, false); });
                },
                [this](const std::string&) { mFacebookLogin.Fail(); });
        });
    });
}

void cIpadPortalInst::FacebookAnswered(const cServiceResult& result, const cOperatorUser& user, bool isRegistration) {
    // isRegistration ends the recursion. A player unknown to the service is registered once with
    // the same operator user, and if the answer is NOT_REGISTERED again, it goes to Judge instead
    // of a second attempt.
    if (result.result != cServiceResult::NOT_REGISTERED || isRegistration) return Judge(result, mFacebookLogin, false);
    cDataLogAmfMgr::GetInstance().LogSessionData(cDataLogAmfMgr::TYPE_REGISTER_STARTED);
    Accounts().RegisterZETUFacebook(*mFacebookUser, user, [this, user](const cServiceResult& registered) {
        if (registered.result == cServiceResult::OK) cDataLogAmfMgr::GetInstance().LogSessionData(cDataLogAmfMgr::TYPE_REGISTER_SUCCESS);
        FacebookAnswered(registered, user, true);
    });
}

void cIpadPortalInst::Judge(const cServiceResult& result, cWaiting& waiting, bool isGuest) {
    if (result.result == cServiceResult::OK) {
        // The waiting callback hears of the success before SuccessfulLogin goes on with the one
        // from Login.
        waiting.Succeed();
        // Set for both kinds of login, so a Facebook login after a guest session clears it.
        mIsGuestAccount = isGuest;
        return SuccessfulLogin(result, mLoginCB);
    }
    // A ban is recognised by the message and tested first, so the player sees that screen even if
    // the result is AUTH_FAILED, which would throw.
    if (result.message == cServiceResult::BANNED) return onlineScreen().ShowBanned();
    if (result.result == cServiceResult::AUTH_FAILED) throw cGameError("AUTH_FAILED");
    waiting.Fail();
}

// ---- guests. Their credentials stay on the device when they log out, so that they can come back.

static const char *const USER_ID = "userId", *const ACCESS_TOKEN = "accessToken", *const TOKEN = "token";
static ui::LocalStore guestStore() { return ui::LocalStore(cConstants::SHARED_OBJECT_IPAD_GUEST_INFO, ui::LocalStore::Sealed); }

bool cIpadPortalInst::DoesGuestAccountExist() {
    const ui::LocalStore store = guestStore();
    // An entry that was saved only in part does not count as an account.
    return store.Get(USER_ID) && store.Get(ACCESS_TOKEN) && store.Get(TOKEN);
}
// After this the next guest login starts without a user id and makes a new secret, so it no longer
// refers to the old guest.
void cIpadPortalInst::ClearGuestInfo() { guestStore().Clear(); }

void cIpadPortalInst::LoginAsGuest(cDoneCB success, cErrorCB error) {
    mGuestLogin = {std::move(success), std::move(error)};
    if (!QuorvansExtension::isSupported()) return mGuestLogin.Fail();
    const ui::LocalStore store = guestStore();
    const auto userId = store.Get(USER_ID), accessToken = store.Get(ACCESS_TOKEN);
    const bool isKnown = userId && accessToken;
    mAwaitsOperator = true;
    // The operator gets the stored token and user id or, if either is missing, an empty token and
    // 0.
    QuorvansExtension::ZETUGuestLogin(isKnown ? *accessToken : "", isKnown ? parseInt(*userId) : 0, 0,
        [this](int id, const std::string& newToken) {
            if (!std::exchange(mAwaitsOperator, false)) return;
            // Opened again, because the answer can come after LoginAsGuest has returned and its
            // own store object is gone.
            ui::LocalStore guest = guestStore();
            std::string secret = guest.Get(TOKEN).value_or("");
            // A stored secret is used again and nothing is rewritten. Its digest is what the
            // service gets, and a new secret would give another digest than the account began
            // with.
            if (secret.empty()) {
                secret = QuorvansExtension::GenerateGuestSecret();
                guest.Set(USER_ID, std::to_string(id));
                guest.Set(ACCESS_TOKEN, newToken);
                guest.Set(TOKEN, secret);               // the last one: with it the account exists
            }
            Accounts().LoginZETUGuest(secret, {id, newToken}, [this](const cServiceResult& result) { Judge(result, mGuestLogin, true); });
        },
        [this](const std::string&) { mGuestLogin.Fail(); });
}

void cIpadPortalInst::ShowUpdateGuestAccountPopup() {
    // Only a guest has an account to turn into one with an e-mail; for others nothing opens.
    if (mIsGuestAccount) onlineScreen().ShowRegisterGuest();
}

void cIpadPortalInst::UpdateGuestAccountWithEmail(const std::string& email, const std::string& password, cDoneCB success, cErrorCB error) {
    mUpdateGuest = {std::move(success), std::move(error)};
    if (!QuorvansExtension::isSupported()) return mUpdateGuest.Fail();
    // The operator's user gets the e-mail first. Only after that is the game's account told, with
    // the digest of the secret that is still in the store.
    QuorvansExtension::ZETUUserUpdate(email, password,
        [this, email](int userId, const std::string& accessToken) {
            Accounts().UpdateZETUGuestAccountWithEmail(guestStore().Get(TOKEN).value_or(""), {userId, accessToken}, email, [this](const cServiceResult& result) {
                if (result.result != cServiceResult::OK) return mUpdateGuest.Fail();
                cGlobals::PlayerDataMgr->UpdateCurrencyData(member(result.data, "currencyData"));
                // The guest state ends only after the service has agreed. Until then a failure
                // leaves the stored credentials in place, and the player can still come back as a
                // guest.
                mIsGuestAccount = false;
                ClearGuestInfo();
                mUpdateGuest.Succeed();
            });
        },
        [this](const std::string& why) { mUpdateGuest.Fail(why); });
}

void cIpadPortalInst::UpdateGuestWithEmailSuccess() {
    onlineScreen().ShowMessage({.TitleKey = "ipad_guest_update_with_email_success_title", .MessageKey = "ipad_guest_update_with_email_success_message",
                                .IconName = "popup_icon_ladder_rules", .CloseButton = true});
}

// ---- logout

bool cIpadPortalInst::CanLogout() const { return QuorvansExtension::isSupported(); }

void cIpadPortalInst::Logout(cDoneCB callback) {
    if (!CanLogout()) return;
    mLogoutCB = std::move(callback);
    // The Facebook session is closed as well. Otherwise OpenFacebook would find it open at the
    // next login and go on with this player's session.
    if (iFacebookExtension::Extension) iFacebookExtension::Extension->CloseSessionAndClearTokenInformation();
    mFacebookUser = nullptr;
    if (mIsGuestAccount) return LoggedOut();
    // Success and error lead to the same step, so the player leaves the game even when the
    // operator's logout fails.
    QuorvansExtension::ZETULogout([this] { LoggedOut(); }, [this](const std::string&) { LoggedOut(); });
}

void cIpadPortalInst::LoggedOut() {
    // The callback runs first, while AuthPlayerId and AuthToken still belong to the player who
    // leaves.
    if (const auto callback = std::exchange(mLogoutCB, nullptr)) callback();
    mIsGuestAccount = false;
    // Cleared before the login screen opens, so the next login does not start with the old
    // player's id and token.
    cGlobals::AuthPlayerId = -1;
    cGlobals::AuthToken.clear();
    if (cGlobals::ConnectionMgr) cGlobals::ConnectionMgr->CleanUp();
    onlineScreen().LoggedOut();
    ShowLoginScreen();
}

// ---- real money

void cIpadPortalInst::PurchasePremiumItem(const std::string& identifier, cResultCB callback) {
    // A guest is warned first, and the purchase goes on only with "yes". The lambda keeps its own
    // copy of the identifier and the callback until then.
    if (!mIsGuestAccount) return Purchase(identifier, std::move(callback));
    const auto purchase = [this, identifier, callback = std::move(callback)] { Purchase(identifier, callback); };
    onlineScreen().ShowMessage({.TitleKey = "ipad_guest_purchase_warning_title", .MessageKey = "ipad_guest_purchase_warning_message",
                                .CloseButton = true, .Buttons = {{"yes", purchase}, {"no", nullptr}}});
}

void cIpadPortalInst::Purchase(const std::string& identifier, cResultCB callback) {
    // A payment page takes precedence; the device's store is used only where there is none.
    if (!cPaymentPage::IsThere()) return cIOSPortalInst::PurchasePremiumItem(identifier, std::move(callback));
    onlineScreen().ShowProcessingOverlay();
    mPaymentPage->Purchase(identifier, std::move(callback));
}

// ---- friends on Facebook

void cIpadPortalInst::ShowInviteFriendsPopup(bool) {
    // GetFacebookProfile sets mFacebookUser through the extension, so having a user also means
    // that the extension for the dialog is there.
    if (!mFacebookUser) return;
    const auto invited = [this](const cJson& reply) {
        // Tested again, because a logout while the dialog is open sets mFacebookUser to null.
        if (!has(reply, "params") || !mFacebookUser) return;
        const auto fields = ui::FormFields(asText(member(reply, "params")));
        std::vector<std::string> ids;
        // Recipients are numbered from 0, and the number of ids found so far is the next index.
        // With to[0]=11, to[1]=12 and request=7 the ids are 11 and 12, and the loop ends at to[2],
        // which is missing.
        for (auto id = fields.find("to[0]"); id != fields.end(); id = fields.find("to[" + std::to_string(ids.size()) + "]")) ids.push_back(id->second);
        if (ids.empty()) return;
        const auto request = fields.find("request");
        // A reply without a request id still counts; an empty text goes out in its place.
        cGlobals::ConnectionMgr->ZoneSocialClient.SendCacheIpadFacebookInvite(mFacebookUser->FBID, request == fields.end() ? "" : request->second, ids);
    };
    iFacebookExtension::Extension->Dialog("apprequests", {{"message", L("ipad_facebook_invite_friends_message")}}, invited);
}

void cIpadPortalInst::SocialQueueAppRequest(const std::vector<std::string>& requestIds) {
    // New ids go behind those that wait already, in the order given and with duplicates kept.
    mQueuedAppFriendRequestIds.insert(mQueuedAppFriendRequestIds.end(), requestIds.begin(), requestIds.end());
}

void cIpadPortalInst::SocialProcessQueuedAppRequests() {
    // Without a Facebook user the queue stays as it is, and a later call can still process it.
    if (!mFacebookUser || mQueuedAppFriendRequestIds.empty()) return;
    // The queue is emptied before anything is sent, so a second call does not process the same ids
    // again.
    const std::vector<std::string> ids = std::exchange(mQueuedAppFriendRequestIds, {});
    cGlobals::ConnectionMgr->ZoneSocialClient.SendProcessIpadFacebookFriendInvites(mFacebookUser->FBID, ids);
    // Facebook is asked to delete each request after the ids were handed to the zone client. The
    // outcome is not looked at.
    for (const std::string& id : ids) iFacebookExtension::Extension->RequestWithGraphPath("/" + id, nullptr, "DELETE", [](const cJson&) {});
}
