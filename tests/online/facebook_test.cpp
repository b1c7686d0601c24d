// The game on a Facebook page, whose script the test plays.
#include "cDefDataMgr.h"
#include "cFreeGiftInst.h"
#include "cPortalStandIns.h"
#include "cServicesTest.h"
#include "cSocialDefs.h"
#include "portal/cFacebookPortalInst.h"
#include "portal/cPortalMgr.h"

namespace {
using Services = cScriptedServices;

class Facebook : public cServicesTest {
protected:
    Facebook() { Open("https://apps.example/quorvans/"); }
    ~Facebook() override {
        cPortalMgr::End();
        cDataLogAmfMgr::End();
        cWebPage::Page = nullptr;
        cWebPage::Address.clear();
    }
    void Open(const std::string& address) {
        cPortalMgr::End();
        cWebPage::Address = address;
        auto page = std::make_unique<cTestFacebookPage>(mTold);
        Page = page.get();
        cWebPage::Page = std::move(page);
        cPortalMgr::GetInstance().Initialize("facebook");
        Portal = &dynamic_cast<cFacebookPortalInst&>(cPortalMgr::GetInstance().Portal());
        mTold.clear();
    }
    void LogIn() {                                      // our service refuses, but the portal knows the player
        mServices.Answer({Services::Result("FAILED")});
        Portal->Login([](const cPortalLogin&) {});
        Told(1);
    }
    void Ask(const char* callback, const cJson& arguments = cJson::array()) { Page->Callbacks.at(callback)(arguments); }
    static cPortalInst::cSocialRequest Request(cPortalPlayers friends) { return {.Title = "T", .Message = "M", .MessageLocToken = "key", .Friends = std::move(friends)}; }
    cPortalPlayers Friends(cPortalInst::eFriendList kind) {
        cPortalPlayers all;
        Portal->SocialGetFriends(kind, [&](const cPortalPlayers& friends) { all = friends; });
        return all;
    }
    std::string CurrentScene() const override { return mScene; }
    bool IsTutorialInProgress() const override { return mIsInLesson; }
    bool IsShowingPopup() const override { return mHasPopup; }
    void ShowInviteFriends(bool isQueued) override { mTold += isQueued ? "invites later " : "invites "; }
    void ShowSendGifts(bool isQueued) override { mTold += isQueued ? "gifts later " : "gifts "; }
    void ShowNextPopup() override { mTold += "next "; }
    void ShowOptions() override { mTold += "options "; }
    void ShowGemPurchase() override { mTold += "gems "; }
    void ShowMainMenu() override { mTold += "menu "; }
    void ShowMessage(const cMessage& message) override { mTold += (message.MessageKey.empty() ? "?" : message.MessageKey) + "; "; }
    void ShowProcessingOverlay() override { mTold += "busy "; }
    void HideProcessingOverlay() override { mTold += "free "; }

    cTestFacebookPage* Page = nullptr;
    cFacebookPortalInst* Portal = nullptr;
    std::string mScene = "sceneGuild";
    bool mIsInLesson = false, mHasPopup = false;
};

TEST_F(Facebook, TellsHowThePlayerHasComeHere) {
    struct { const char* Address; cJson Expected; } cases[]{
        {"https://apps.example/quorvans/", nullptr},
        {"https://a/?state=1&ref=x", nullptr},
        {"https://a/?fb_source=bookmark_apps&count=3&code=secret&r=a%20b",
         {{"category", "fb_source:bookmark_apps"}, {"subCategory", "3"}, {"params", {{"count", "3"}, {"fb_source", "bookmark_apps"}, {"r", "a b"}}}}},
        {"https://a/?fb_source=feed&count=3&src=ad", {{"category", "fb_source:feed"}, {"params", {{"count", "3"}, {"fb_source", "feed"}, {"src", "ad"}}}}},
        {"https://a/?src=ad&facebook=1", {{"category", "src:ad"}, {"params", {{"src", "ad"}}}}}};
    for (const auto& each : cases) {
        Open(each.Address);
        LogIn();
        EXPECT_EQ(mServices.Calls().front().second, (cJson{"f1", "t", each.Expected, 58})) << each.Address;
    }
    EXPECT_EQ(Portal->GetPortalUserData(), (cJson{{"userId", "f1"}, {"userName", "Ada Fox"}, {"gender", "female"}}));
}

TEST_F(Facebook, SendsAGiftToEachFriendOnceADay) {
    LogIn();
    const cFreeGiftDef coins({{"GiftDefId", 5}, {"Type", "COINS"}, {"Quantity", 100}, {"StarsRequired", 25}, {"Image", "gift_coin100"}});
    const cFreeGiftInst gift = cFreeGiftInst::GenerateFreeGiftInst(coins);
    const cPortalPlayers friends = Friends(cPortalInst::FRIEND_LIST_IN_GAME);
    const auto send = [&] { Portal->SocialSendGiftToFriends(Request(friends), gift, [this] { mTold += "done; "; }); };
    mTold.clear();
    mServices.Calls();

    mServices.Answer({Services::Result("FAILED")});
    send();
    EXPECT_EQ(Told(1), "done; ");                       // the popup must not wait
    Page->Answers["QFBJSB.sendRequest"] = [this](const cJson&) { Ask("sendRequestCB", {nullptr}); };
    send();
    EXPECT_TRUE(Told(1).ends_with("done; "));
    EXPECT_EQ(Calls(), "CanSendGiftsToFriends CanSendGiftsToFriends ");

    Page->Answers["QFBJSB.sendRequest"] = [this](const cJson&) { Ask("sendRequestCB", {{{"request", "r1"}}}); };
    mServices.Answer({Services::Result("OK", {{"recentGiftFriends", cJson::array()}}), Services::Result("OK", {{"recentGiftFriends", {{"f2", 1000}}}})});
    send();
    const cJson data{{"fromPlayerId", 12}, {"giftDefId", 5}, {"type", "COINS"}, {"defId", -1}, {"quantity", 100}, {"image", "gift_coin100"}, {"messageLocToken", "key"}};
    const cJson request{{"title", "T"}, {"message", "M"}, {"type", "gift"}, {"data", data}, {"fbids", {"f2", "f3"}}};
    EXPECT_EQ(Told(1), "QFBJSB.sendRequest" + cJson::array({request}).dump() + " done; ");
    EXPECT_EQ(mServices.Calls().at(1).second, (cJson{12, "secret", "f1", data, {{"request", "r1"}}}));

    const auto offered = [&](std::int64_t now) {
        mClock.InitializeWithServerTime(now);
        return Friends(cPortalInst::FRIEND_LIST_GIFTS).size();
    };
    EXPECT_EQ(offered(1000 + 86'400), 1u);
    EXPECT_EQ(Portal->CachedAppFriends().size(), 1u);
    EXPECT_EQ(offered(1000 + 86'401), 2u);
    EXPECT_THROW(Portal->SocialSendGiftToFriends(Request({std::make_shared<cPortalPlayer>()}), gift, nullptr), cGameError);
}

TEST_F(Facebook, InvitesThoseWhoDoNotPlay) {
    LogIn();
    const cPortalPlayers friends = Friends(cPortalInst::FRIEND_LIST_INVITABLE);
    for (const auto& [answer, told] : std::initializer_list<std::pair<cJson, std::string>>{{nullptr, "stay; "}, {{{"request", "r1"}}, "gone; "}}) {
        Page->Answers["QFBJSB.sendRequest"] = [&, result = answer](const cJson&) { Ask("sendRequestCB", cJson::array({result})); };
        mTold.clear();
        Portal->SocialInviteFriends(Request(friends), [this](bool wentOut) { mTold += wentOut ? "gone; " : "stay; "; });
        EXPECT_EQ(Told(1), R"(QFBJSB.sendRequest[{"title":"T","message":"M","type":"invite","fbids":["f3"]}] )" + told);
    }
    EXPECT_EQ(mServices.Calls().back().second, (cJson{12, "secret", "f1", {"f3"}}));
}

TEST_F(Facebook, SellsThroughItsPage) {
    const cJson paid{{{"status", "completed"}, {"payment_id", 77}}}, refused{{{"status", "failed"}}};
    struct { cJson Payment; const char* Result; std::string Told; } cases[]{
        {paid, "OK", "busy free gems OK; "}, {paid, "FAILED", "busy free Sync AMF failure; "}, {refused, "OK", "facebook_purchase_error_message; "},
        {cJson::array({nullptr}), "OK", "facebook_purchase_error_message; "}};
    for (const auto& each : cases) {
        mServices.Answer({Services::Result(each.Result)});
        Page->Answers["QFBJSB.purchase"] = [&](const cJson&) {
            Ask("getPurchaseCB", each.Payment);
            Ask("getPurchaseCB", each.Payment);         // nobody listens any more
        };
        Portal->PurchasePremiumItem("gems", Tell("gems"));
        EXPECT_EQ(Told(1), "QFBJSB.purchase[\"gems\"] " + each.Told);
    }
    EXPECT_EQ(mServices.Calls().front().second, (cJson{12, "secret", {{"status", "completed"}, {"payment_id", "77"}}}));
    cWebPage::Page = nullptr;
    Portal->PurchasePremiumItem("gems", Tell("gems"));
    EXPECT_EQ(Told(1), "gems FAILED; ");
    EXPECT_EQ(whatIsThrown([&] { Portal->Login(nullptr); }), "Facebook authentication failed");
}

TEST_F(Facebook, GreetsThePlayerWithHisInboxOrAGift) {
    const std::string click = "window.location.href.toString[] QFBJSB.processWallPostReward[\"https://a/?id=4&fromFbid=f2\",\"click\"] ";
    struct { const char* Query; cJson Answer; std::string Told; } cases[]{
        {"", nullptr, "gifts later next "},
        {"?id=4&fromFbid=f2", {true, {{"success", true}}}, click},
        {"?id=4&fromFbid=f2", {false, nullptr}, click + "facebook_wall_post_clicked_result_message_error; gifts later next "},
        {"?id=4&fromFbid=f2", {true, {{"success", false}, {"errorCode", 3}}}, click + "facebook_wall_post_clicked_result_message_expired; gifts later next "},
        {"?id=4&fromFbid=f2", {true, {{"success", false}, {"errorCode", 9}}}, click + "?; gifts later next "}};
    for (const auto& each : cases) {
        Open(std::string("https://a/") + each.Query);
        Page->Answers["QFBJSB.processWallPostReward"] = [&](const cJson&) { Ask("processWallPostRewardCB", each.Answer); };
        Portal->SocialProcessSocialItemsOnStart();
        EXPECT_EQ(Told(0), each.Told) << each.Query << each.Answer;
    }
    Portal->SocialGetInboxMessageCount(nullptr);
    Open("https://a/");
    Portal->SocialGetInboxMessageCount(nullptr);
    Portal->SocialProcessSocialItemsOnStart();
    mIsInLesson = true;
    Portal->SocialProcessSocialItemsOnStart();
    EXPECT_EQ(Told(0), "QFBJSB.getInboxMessageCount[] QFBJSB.inbox[] next next ");
}

// The buttons of the page around the game, in whatever the player is doing there.
TEST_F(Facebook, ListensToThePageUnlessThePlayerIsBusy) {
    cTutorialSequenceMgr* const lessons = std::exchange(cGlobals::TutorialSequenceMgr, reinterpret_cast<cTutorialSequenceMgr*>(this));      // nobody calls it
    const std::string all = "options invites gifts gems ";
    struct { const char* Scene; bool InLesson, HasPopup; std::string Told; } cases[]{
        {"sceneGuild", false, false, all + "QFBJSB.inbox[] menu "}, {"sceneBattle", false, false, all + "QFBJSB.inbox[] "},
        {"sceneGuild", false, true, "QFBJSB.inbox[] "}, {"sceneGuild", true, false, ""}, {"null", false, false, "QFBJSB.inbox[] "},
        {"sceneRegisterFacebook", false, false, "QFBJSB.inbox[] "}};
    for (const auto& each : cases) {
        mScene = each.Scene, mIsInLesson = each.InLesson, mHasPopup = each.HasPopup;
        for (const char* wish : {"showLanguageSelectorPopup", "showInviteFriendsPopup", "showSendGiftsPopup", "showGemsPopup", "showMailPopup", "showMainMenu"}) Ask(wish);
        EXPECT_EQ(Told(0), each.Told) << each.Scene;
    }
    cGlobals::TutorialSequenceMgr = lessons;
}

TEST_F(Facebook, AnswersThePage) {
    cTextTable texts{{"gift_description_gold", "[quantity] coins"}, {"key", "Take [gift]"}};
    cGlobals::LocData = &texts;
    const auto ask = [&](const char* question, const cJson& argument) { return Page->Questions.at(question)(cJson::array({argument})); };
    const auto gift = [](const cJson& message, cJson data) {
        data.update({{"type", "COINS"}, {"defId", -1}, {"quantity", 50}});
        return cJson{{"message", message}, {"data", data}};
    };
    EXPECT_EQ(ask("GetGiftDescription", gift("old", {{"messageLocToken", "key"}})), "Take 50 coins");
    EXPECT_EQ(ask("GetGiftDescription", gift("key", cJson::object())), "Take 50 coins");
    EXPECT_EQ(ask("GetGiftDescription", gift("Here you are", cJson::object())), "Here you are");
    EXPECT_EQ(ask("L", "key"), "Take [gift]");
    EXPECT_EQ(ask("inboxOpenedMessageCB", cJson::array()), false);
    texts.clear();
    EXPECT_EQ(ask("L", "key"), "");
    cGlobals::LocData = &cGlobals::EngLocData;
    EXPECT_EQ(whatIsThrown([&] { Ask("getFriendsCB", {{{"error", {{"message", "no"}}}}}); }), "Portal API returned error: no");
}

TEST(WebPage, CarriesTheRequestsOfFriends) {
    using cIds = std::vector<std::vector<std::string>>;
    for (const auto& [address, expected] : std::initializer_list<std::pair<const char*, cIds>>{
             {"https://a/?verifyToken=1", {}}, {"", {}}, {"https://a/?target_url=https%3A%2F%2Fb%2F%3Frequest_ids%3D1%2C2%26x%3D3", {{"1", "2"}}},
             {"target_url=https%3A%2F%2Fb%2F%3Frequest_ids%3D4%26app_request_ids%3D5", {{"5"}, {"4"}}}}) {
        cWebPage::Address = address;
        EXPECT_EQ(cWebPage::AppRequests(), expected) << address;
    }
    cWebPage::Address.clear();
}

}
