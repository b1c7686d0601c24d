#include "cFacebookJsBridge.h"
#include "cDefDataMgr.h"
#include "cFreeGiftInst.h"
#include "cPortalMgr.h"
#include "cWebPage.h"
#include "iOnlineScreen.h"
#include "texts.h"

cFacebookPortalPlayer::cFacebookPortalPlayer(const cJson& profile, bool isAppUser, std::string accessToken)
    : FBID(asText(member(profile, "id"))), FbLocale(asText(member(profile, "locale"))), FbGender(asText(member(profile, "gender"))),
      FbAccessToken(std::move(accessToken)) {
    UserName = asText(member(profile, "name"));
    ImageUrl = asText(member(member(member(profile, "picture"), "data"), "url"));
    IsAppUser = isAppUser;
}

std::string cFacebookPortalPlayer::QuorvansLocalizationName() const {
    static const std::map<std::string_view, std::string> LANGUAGES{{"fr_FR", "fra"}, {"fr_CA", "fra"}, {"es_ES", "spa"}, {"es_LA", "spa"},
        {"pt_BR", "por"}, {"pt_PT", "por"}, {"it_IT", "ita"}, {"de_DE", "ger"}};
    const auto language = LANGUAGES.find(FbLocale);
    const auto& known = cGlobals::GameData->Languages;
    return language == LANGUAGES.end() || std::ranges::find(known, language->second) == known.end() ? "eng" : language->second;
}

// ---- what the page tells

static void checkForErrors(const cJson& payload) {
    if (has(payload, "error")) throw cGameError("Portal API returned error: " + asText(member(member(payload, "error"), "message")), member(payload, "error"));
}

static cPortalPlayers friendsFrom(const cJson& payload) {
    cPortalPlayers friends;
    if (const cJson& list = member(payload, "data"); list.is_array())
        for (const cJson& each : list) friends.push_back(std::make_shared<cFacebookPortalPlayer>(each, asFlag(member(each, "installed"))));
    return friends;
}

static std::string giftDescription(const cJson& request) {
    const cJson& data = member(request, "data");
    const std::string gift = cFreeGiftInst(asText(member(data, "type")), asInt(member(data, "defId")), asInt(member(data, "quantity"))).Description();
    const std::string message = asText(member(request, "message"));
    if (has(data, "messageLocToken")) return replaceFirst(L(asText(member(data, "messageLocToken"))), "[gift]", gift);
    return Lexists(message) ? replaceFirst(L(message), "[gift]", gift) : message;
}

// A copy is called: it may put another one in its place.
template <class CB, class... Values> static void call(const CB& callback, const Values&... values) {
    if (const CB run = callback) run(values...);
}

static cJson ask(const char* function, const cJson& arguments = cJson::array()) {
    return cWebPage::Page ? cWebPage::Page->Call(function, arguments) : nullptr;
}

cFacebookJsBridge::cFacebookJsBridge(cMessagesCB wallPostProcessedReward) : mWallPostProcessedReward(std::move(wallPostProcessedReward)) {
    if (!cWebPage::Page) return;
    HearAnswers();
    HearWishes();
    ask("QFBJSB.setSWFObjectID", cJson::array({cWebPage::Page->ObjectId}));
}

std::string cFacebookJsBridge::PageAddress() {
    const std::string address = asText(ask("window.location.href.toString"));
    return address.empty() ? cWebPage::Address : address;
}

void cFacebookJsBridge::HearAnswers() {
    auto& answers = cWebPage::Page->Callbacks;
    answers["getSelfDataCB"] = [this](const cJson& arguments) {
        checkForErrors(member(arguments, 0));
        if (const auto callback = std::exchange(mSelfDataCB, nullptr))
            callback(std::make_shared<cFacebookPortalPlayer>(member(arguments, 0), true, asText(member(arguments, 1))));
    };
    answers["getFriendsCB"] = [this](const cJson& arguments) {
        checkForErrors(member(arguments, 0));
        call(mFriendsCB, friendsFrom(member(arguments, 0)));
    };
    answers["getPurchaseCB"] = [this](const cJson& arguments) {
        const cJson& payment = member(arguments, 0);
        if (const auto callback = std::exchange(mPurchaseCB, nullptr)) callback(member(payment, "status") == "completed", payment);
    };
    answers["sendRequestCB"] = [this](const cJson& arguments) { call(mSendRequestCB, member(arguments, 0)); };
    answers["wallPostProcessedReward"] = [this](const cJson& arguments) { call(mWallPostProcessedReward, member(arguments, 0)); };
    answers["processWallPostRewardCB"] = [this](const cJson& arguments) { call(mWallPostCB, asFlag(member(arguments, 0)), member(arguments, 1)); };
    answers["getInboxMessageCountCB"] = [this](const cJson& arguments) { call(mInboxCountCB, asInt(member(arguments, 0))); };
    answers["apiIsReady"] = [this](const cJson& arguments) { if (asFlag(member(arguments, 0))) ApiIsReady(); };
    for (const char* ignored : {"postToStreamCB", "callbackThanksCB", "callbackSleepCB", "callbackWakeCB"}) answers[ignored] = [](const cJson&) {};

    auto& questions = cWebPage::Page->Questions;
    questions["inboxOpenedMessageCB"] = [this](const cJson& arguments) -> cJson {
        const auto callback = mInboxCB;
        return callback && callback(member(arguments, 0));
    };
    questions["L"] = [](const cJson& arguments) -> cJson { return cGlobals::LocData->empty() ? "" : L(asText(member(arguments, 0))); };
    questions["GetGiftDescription"] = [](const cJson& arguments) -> cJson { return giftDescription(member(arguments, 0)); };
    questions["GetStaticURL"] = [](const cJson&) -> cJson { return cWebPage::SwfUrl; };
}

// ---- what the player has tapped on the page around the game

static bool isBusy() { return onlineScreen().IsTutorialInProgress() || onlineScreen().IsShowingPopup(); }

static bool mayOpenPopup() {
    const std::string scene = onlineScreen().CurrentScene();
    return scene != "null" && scene != "sceneRegisterFacebook" && !isBusy();
}

void cFacebookJsBridge::HearWishes() {
    auto& wishes = cWebPage::Page->Callbacks;
    const auto popup = [&wishes](const char* name, auto show) { wishes[name] = [show](const cJson&) { if (mayOpenPopup()) show(); }; };
    popup("showLanguageSelectorPopup", [] { onlineScreen().ShowOptions(); });
    popup("showInviteFriendsPopup", [] { portal().ShowInviteFriendsPopup(false); });
    popup("showSendGiftsPopup", [] { portal().ShowSendGiftsPopup(); });
    popup("showGemsPopup", [] { onlineScreen().ShowGemPurchase(); });
    wishes["showMailPopup"] = [](const cJson&) {
        if (cGlobals::TutorialSequenceMgr && !onlineScreen().IsTutorialInProgress()) portal().SocialViewInbox();
    };
    wishes["showMainMenu"] = [](const cJson&) {
        static constexpr std::string_view STAYS[]{"null", "sceneRegisterFacebook", "sceneMainMenu", "sceneBattle", "sceneStore"};
        if (cGlobals::TutorialSequenceMgr && !isBusy() && std::ranges::find(STAYS, onlineScreen().CurrentScene()) == std::end(STAYS)) onlineScreen().ShowMainMenu();
    };
    wishes["resendGiftToPlayers"] = [](const cJson& arguments) {
        std::vector<std::string> ids;
        for (const cJson& id : member(arguments, 1)) ids.push_back(asText(id));
        portal().SocialResendGiftToFriends(member(arguments, 0), ids);
    };
}

// ---- what the game asks of the page

void cFacebookJsBridge::ApiIsReady() {
    mIsApiReady = true;
    ask("QFBJSB.registerApiCallbacks");
    call(mApiReadyCB);
}

void cFacebookJsBridge::WaitForApiReady(std::function<void()> callback) {
    if (mIsApiReady) callback();
    else mApiReadyCB = std::move(callback);
}

void cFacebookJsBridge::GetSelfData(cSelfCB callback) {
    mSelfDataCB = std::move(callback);
    ask("QFBJSB.getSelfData");
}

void cFacebookJsBridge::GetInvitableFriends(cFriendsCB callback) {
    mFriendsCB = std::move(callback);
    ask("QFBJSB.getInvitableFriends");
}

void cFacebookJsBridge::GetGameFriends(cFriendsCB callback) {
    mFriendsCB = std::move(callback);
    ask("QFBJSB.getGameFriends");
}

void cFacebookJsBridge::Purchase(const std::string& identifier, cResultCB callback) {
    mPurchaseCB = std::move(callback);
    ask("QFBJSB.purchase", cJson::array({identifier}));
}

void cFacebookJsBridge::ProcessWallPostReward(const std::string& pageAddress, const std::string& action, cResultCB callback) {
    mWallPostCB = std::move(callback);
    ask("QFBJSB.processWallPostReward", cJson::array({pageAddress, action}));
}

void cFacebookJsBridge::GetInboxMessageCount(std::function<void(int)> callback) {
    mInboxCountCB = std::move(callback);
    ask("QFBJSB.getInboxMessageCount");
}

void cFacebookJsBridge::SendRequest(const std::string& title, const std::string& message, const std::string& type, const cJson& options, cMessagesCB callback) {
    mSendRequestCB = std::move(callback);
    cJson request{{"title", title}, {"message", message}, {"type", type}};
    for (const char* key : {"data", "excludeList", "image", "maxRecipients", "prompt", "fbids"})
        if (isGiven(options, key)) request[key] = member(options, key);
    ask("QFBJSB.sendRequest", cJson::array({request}));
}

void cFacebookJsBridge::ShowInbox(std::function<bool(const cJson&)> callback) {
    mInboxCB = std::move(callback);
    ask("QFBJSB.inbox");
}

void cFacebookJsBridge::UpdateLanguage() { ask("QFBJSB.updateLanguage", cJson::array({cGlobals::Language})); }
void cFacebookJsBridge::CheckMail() { ask("QFBJSB.checkMail"); }
