// What waits at the places of the map, beside plain battles.
#include "cMapTest.h"
#include "cBattleMgr.h"
#include "frame/cPopupMgr.h"
#include "frame/cQuorvansSounds.h"
#include "popups/cmpDailyChest.h"
#include "popups/cmpDeckSelectorPopup.h"
#include "portal/cPortalMgr.h"
#include "screens/battle/campaignRewards.h"
#include "screens/worldmap/cmpBattleButton.h"
#include "screens/worldmap/cmpChallengeCompletePopup.h"
#include "screens/worldmap/cmpChallengePopup.h"
#include "screens/worldmap/cmpChestPopup.h"
#include "screens/worldmap/cmpDrop.h"
#include "screens/worldmap/cmpGatePopup.h"
#include "screens/worldmap/cmpMerchantPopupNew.h"
#include "screens/worldmap/cmpSearchItemFoundPopup.h"
#include "screens/worldmap/cmpSearchPopup.h"
#include "screens/worldmap/cmpSearchingPopup.h"
#include "screens/worldmap/cmpSurvivalPopup.h"

class Places : public cMapTest {
protected:
    enum { MERCHANT = 41, SEARCH, CHESTS, GATE, SURVIVAL, CHALLENGE };
    static cPopupMgr& popups() { return cPopupMgr::GetInstance(); }
    const cWorldMapNode& Def(int node) const { return *mMap.GetNode(node); }
    // The answer of a place: its state, and what it has given.
    cSfsObject Reply(int node, const cJson& state, const cJson& currency = {250, 15, {18, 20, NOW}, 2, 0}) {
        cSfsObject reply;
        reply.PutInt("a", 1).PutInt("b", node).PutText("m", state.dump()).PutText("g", currency.dump()).PutText("j", "[]").PutText("l", "[[],[],1,0]");
        return reply;
    }
    void Enter(const cJson& progress, int items = 0, const cJson& nodes = cJson::array()) {
        Open();
        Progress(progress, items, nodes);
        Pass(1);
    }
    void TapOn(const char* name) { Tap(*popups().CurrentPopup()->Find(name)); }
    bool Says(const std::string& text) {
        for (const auto& label : All<cKivoLabel>(*popups().CurrentPopup()))
            if (label->visible && label->Text().find(text) != std::string::npos) return true;
        return false;
    }
    std::string_view Popup() { return popups().IsShowingPopup() ? popups().CurrentPopup()->ClassName() : ""; }
    void Show(ui::Ref<cKivoComponent> popup, const char* picture) {
        popups().ShowGenericKivoComponentPopup(popup);
        Pass(1.5);
        ExpectPicture(picture);
    }
};

TEST_F(Places, LookRight) {
    player().UpdateCurrencyData({1250, 65, {20, 20, NOW}, 2, 0});
    Enter({{1, SEARCH, 0b01011, false}}, 0, {{1, SURVIVAL, 2, {7, 9, 0, 6}}, {1, MERCHANT, 1, {NOW + 5000, 3, 0}}});
    cSceneMgr::GetInstance().PopStack();
    Show(ui::New<cmpSearchPopup>(mMap, Def(SEARCH)), "search_popup");
    popups().ShowGenericKivoComponentPopup(ui::New<cmpChestPopup>(mMap, Def(CHESTS)));
    Pass(1);
    TapOn("chest_1");
    Answer(Reply(CHESTS, {1, CHESTS, 0, {NOW + 24 * 3600}}, {1250, 65, {20, 20, NOW}, 2, 0}).PutText("c", "[[1,43,0,true]]").PutText("p", "[[0,0,60],[1,0,5],[4,2,3]]"));
    Pass(2);
    ExpectPicture("chest_popup");
    Show(ui::New<cmpMerchantPopupNew>(mMap, Def(MERCHANT), *recordOf(mMap, Def(MERCHANT)).NodeData), "merchant_popup");
    recordOf(mMap, Def(MERCHANT)).NodeData->Data = {NOW + 5000, 0, 1};
    Show(ui::New<cmpMerchantPopupNew>(mMap, Def(MERCHANT), *recordOf(mMap, Def(MERCHANT)).NodeData), "merchant_sold_popup");
    campaign().MapItemsMask = 1;
    Show(ui::New<cmpGatePopup>(mMap, Def(GATE)), "gate_key_popup");
    Show(ui::New<cmpChallengePopup>(mMap, Def(CHALLENGE), nullptr), "challenge_popup");
    Sent.clear();
    const auto survival = ui::New<cmpSurvivalPopup>(mMap, Def(SURVIVAL), nullptr, nullptr);
    cGlobals::AuthPlayerId = 3;
    Answer(cSfsObject().PutText("v", "[[9,\"Fennimore\",1,134],[5,\"Otto_the_Lesser\",11,28],[3,\"Rowan\",1,7]]"));
    Show(survival, "survival_popup");
    cGlobals::AuthPlayerId = -1;
    Show(ui::New<cmpSearchItemFoundPopup>(mMap, Def(SEARCH), cBattleReward(cBattleReward::TYPE_CARD, 120, 1), cBattleReward(cBattleReward::TYPE_CARD, 139, 1)), "found_popup");
    Show(ui::New<cmpChallengeCompletePopup>(mMap, Def(CHALLENGE), cBattleReward(cBattleReward::TYPE_GEMS, 0, 10), cBattleReward(cBattleReward::TYPE_COINS, 0, 250)), "challenge_complete_popup");
}

TEST_F(Places, ASearchIsFourPopupsAndTheNewThingAppearsInTheLast) {
    Enter({{1, SEARCH, 0b11011, false}});
    Tap(Node(SEARCH));
    Pass(1);
    EXPECT_TRUE(Says("Found: 4 of 5"));
    TapOn("search");
    TapOn("search");                                    // once is enough
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent[0].Text, "H.f");
    cSfsObject found = Reply(SEARCH, {1, SEARCH, 0, {NOW + 4 * 3600}});
    Answer(found.PutText("c", "[[1,42,31,true]]").PutInt("d", 1).PutText("k", "[0,0,75]").PutInt("u", 3).PutText("t", "[2,139,1]").PutText("C", "[20,0,0,0,0,0,0]"));
    Pass(.5);
    EXPECT_EQ(Popup(), "cmpSearchingPopup");
    Pass(3);                                            // there is no clip for it here, and it ends all the same
    ASSERT_EQ(Popup(), "cmpSearchItemFoundPopup");
    EXPECT_TRUE(Says("Everything found!"));
    EXPECT_TRUE(All<cmpDrop>(Map()).empty());
    Pass(1);
    TapOn("okay");
    Pass(.6);
    ASSERT_EQ(Popup(), "cmpSearchPopup");
    const auto missing = [] {
        const auto mark = app().assets->getBitmapAsset("question_mark");
        return std::ranges::count_if(All<cKivoImage>(*popups().CurrentPopup()), [&](const auto& image) { return image->GetBitmap() == mark; });
    };
    EXPECT_EQ(missing(), 1);
    Pass(2);
    EXPECT_EQ(missing(), 0);
    TapOn("okay");
    Pass(1);
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(All<cmpDrop>(Map()).size(), 1u);          // what lies on the map for it
    EXPECT_EQ(Header->DisplayEnergyInWorldMap, 18);
}

TEST_F(Places, ASearchWaitsForWhatStandsInFrontOfIt) {
    popups().CreateSimplePopup("", "", "popup_icon_error", L("okay"));
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSearchingPopup>(1));
    Pass(3);
    EXPECT_EQ(Popup(), "cmpSmallMessagePopup");
    popups().CloseGenericKivoComponentPopup();
    popups().ShowNextPopup();
    EXPECT_EQ(Popup(), "cmpSearchingPopup");
    Pass(2);
    EXPECT_EQ(Popup(), "");
}

TEST_F(Places, ASearchMayHaveToRestOrCostTooMuch) {
    SignIn({250, 15, {1, 20, NOW}, 2, 0});
    Enter({{1, SEARCH, 1, false}}, 0, {{1, SEARCH, 0, {NOW + 3700}}});
    popups().ShowGenericKivoComponentPopup(ui::New<cmpSearchPopup>(mMap, Def(SEARCH)));
    Pass(1);
    EXPECT_TRUE(Says("01:01"));
    EXPECT_EQ(popups().CurrentPopup()->Find("close"), nullptr);
    TapOn("okay");
    Pass(1);
    EXPECT_EQ(Popup(), "");
    recordOf(mMap, Def(SEARCH)).NodeData.reset();
    popups().ShowGenericKivoComponentPopup(ui::New<cmpSearchPopup>(mMap, Def(SEARCH)));
    Pass(1);
    TapOn("search");
    EXPECT_TRUE(Sent.empty());
    EXPECT_THROW(cmpSearchPopup(mMap, Def(GATE)), cGameError);
}

TEST_F(Places, OneChestOpensAndAllShowWhatTheyHeld) {
    Enter({{1, CHESTS, 0, false}});
    Tap(Node(CHESTS));
    Pass(1);
    TapOn("chest_1");
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent[0].Data.GetInt("o"), 1);
    Sounds.clear();
    cSfsObject opened = Reply(CHESTS, {1, CHESTS, 0, {NOW + 24 * 3600}});
    Answer(opened.PutText("c", "[[1,43,0,true]]").PutText("p", "[[0,0,60],[1,0,5],[2,443,1]]"));
    EXPECT_EQ(All<cmpDailyChest>(*popups().CurrentPopup()).size(), 3u);
    EXPECT_EQ(std::ranges::count(Sounds, cQuorvansSounds::CHEST_OPENED_MAGICAL), 1);        // gems; the others are silent
    EXPECT_EQ(std::ranges::count(Sounds, cQuorvansSounds::CHEST_OPENED), 0);
    EXPECT_TRUE(Says("x60"));
    EXPECT_TRUE(Says("New chests in 23:59"));
    Pass(2);
    TapOn("okay");
    Pass(1);
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(Header->DisplayEnergyInWorldMap, 18);
    Tap(Node(CHESTS));                                  // they have to be filled first
    EXPECT_EQ(Popup(), "");
}

TEST_F(Places, APlaceThatIsNotReadySaysSo) {
    Enter({{1, CHESTS, 0, false}});
    for (int time = 0; time < 2; ++time) {              // the answer to an error does not use up who listens for errors
        Tap(Node(CHESTS));
        Pass(1);
        TapOn("chest_0");
        Answer(cSfsObject().PutInt("!", 6149));
        EXPECT_EQ(Popup(), "cmpSmallMessagePopup");
        popups().CloseGenericKivoComponentPopup();
    }
}

TEST_F(Places, AMerchantSellsOneThingAndLeavesWhenItsTimeIsOver) {
    Enter({{1, MERCHANT, 0, false}});
    const auto visit = [this](const cJson& offer) {
        for (int tap = 0; tap < 2; ++tap) Tap(Node(MERCHANT));
        const cSfsObject answer = cSfsObject().PutText("m", cJson{1, MERCHANT, 1, offer}.dump());
        Answer(answer);
        const auto merchant = Popups().CurrentPopup();
        Answer(answer);
        EXPECT_EQ(Popups().CurrentPopup(), merchant) << "he comes once";
        Pass(1);
    };
    visit({NOW + 100, 4, 0});
    EXPECT_TRUE(Says("Buy it for"));
    TapOn("buy_gems");                                  // 30 would be too many
    EXPECT_TRUE(Sent.empty());
    TapOn("buy_coins");
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent[0].Data.GetInt("q"), 4);
    EXPECT_EQ(Sent[0].Data.GetInt("z"), 1);
    Answer(Reply(MERCHANT, {1, MERCHANT, 1, {NOW + 100, 4, 1}}, {130, 15, {20, 20, NOW}, 2, 0}));
    EXPECT_EQ(player().CurrencyOne(), 130);
    EXPECT_TRUE(Says("New goods in"));
    EXPECT_FALSE(popups().CurrentPopup()->Find("buy_coins")->Parent()->visible);
    Pass(101);
    EXPECT_EQ(Popup(), "");

    visit({NOW + 110, 4, 0});
    TapOn("buy_coins");
    Pass(20);                                           // he leaves while the player waits for the answer
    EXPECT_EQ(Popup(), "");
    Answer(Reply(MERCHANT, {1, MERCHANT, 1, {NOW + 110, 4, 1}}, {10, 15, {20, 20, NOW}, 2, 0}));
    EXPECT_EQ(player().CurrencyOne(), 10);
}

TEST_F(Places, AGateAsksForItsKeyAndOpensTheWay) {
    Enter({{1, GATE, 0, false}});
    Tap(Node(GATE));
    Pass(1);
    EXPECT_TRUE(Says("You need a key"));
    EXPECT_EQ(popups().CurrentPopup()->Find("use_key"), nullptr);
    TapOn("okay");
    Pass(1);

    campaign().MapItemsMask = 1;
    Tap(Node(GATE));
    Pass(1);
    TapOn("use_key");
    ASSERT_EQ(Sent.size(), 1u);
    EXPECT_EQ(Sent[0].Text, "H.b");
    cSfsObject open = Reply(GATE, {1, GATE, 0, {0}});
    Answer(open.PutText("c", "[[1,44,0,true],[1,45,0,false]]").PutInt("d", 1).PutBool("y", true));
    Pass(1);
    EXPECT_TRUE(Says("The way is free"));
    EXPECT_TRUE(player().IsCardDefIdUnlocked(1059));
    TapOn("okay");
    Pass(1);
    EXPECT_TRUE(recordOf(mMap, Def(SURVIVAL)).Unlocked);
    Tap(Node(GATE));                                    // it stays open
    EXPECT_EQ(Popup(), "");
}

TEST_F(Places, ASurvivalRunHasItsOwnDeckRulesAndABoardOfTwoLists) {
    Faces.CreateCachedDynamicCards();
    Enter({{1, SURVIVAL, 0, false}});
    Tap(Node(SURVIVAL));
    Pass(1);
    const auto names = [] {
        std::string names;
        for (const auto& row : All<rdrKivoBase>(*popups().CurrentPopup()))
            if (row->visible) names += row->name + " ";
        return names;
    };
    EXPECT_EQ(Sent.at(0).Text, "H.j");
    Answer(cSfsObject().PutText("v", R"([[4,"A",1,7],[9,"B",1,20],[8,"C",1,20]])"));
    EXPECT_EQ(names(), "row_9 row_8 row_4 ");
    TapOn("tab_friends");
    EXPECT_EQ(names(), "");
    EXPECT_EQ(Sent.at(0).Text, "H.k");
    EXPECT_EQ(Sent[0].Data.GetText("w"), "[]");
    Answer(cSfsObject().PutText("x", "[[4,7]]"));       // nobody's friend
    TapOn("tab_all");
    EXPECT_EQ(names(), "row_9 row_8 row_4 ");
    EXPECT_TRUE(Sent.empty());

    player().GetDeckByIndex(1)->Deck = {120};
    TapOn("edit_deck");
    ASSERT_EQ(Popup(), "cmpDeckSelectorPopup");
    Pass(1);
    Tap(*All<cmpDeckSelectorPopupItem>(*app().stage)[1]);
    ASSERT_EQ(Popup(), "cmpSurvivalPopup");             // the choice brings it back
    EXPECT_EQ(player().GetFeatureFlag(eFeatureFlags::CAMPAIGN_DECK_INDEX), 1);
    Sent.clear();
    Pass(1);
    TapOn("fight_button");                              // one card is no deck
    EXPECT_TRUE(Sent.empty());
}

TEST_F(Places, NewsOfABattleComeOneAfterTheOther) {
    struct cInvitingPortal : cPortalInst {
        bool CanInviteFriends() const override { return true; }
        void ShowInviteFriendsPopup(bool) override { ++Invitations; }
        int Invitations = 0;
    };
    auto made = std::make_unique<cInvitingPortal>();
    const auto& portal = *made;
    cPortalMgr::GetInstance().Initialize("another", std::move(made));
    Enter({{1, SURVIVAL, 0, false}});
    Tap(Node(SURVIVAL));
    Answer(cSfsObject().PutText("v", "[]"));
    Pass(1);
    TapOn("fight_button");
    Answer(cSfsObject().PutInt("a", 1).PutInt("b", SURVIVAL).PutInt("f", 202).PutInt("r", 7).PutInt("D", 0).PutText("g", cJson{250, 15, {17, 20, NOW}, 2, 0}.dump()));
    auto& battle = const_cast<cCardBattle&>(manager().OriginalBattle());
    battle.GameWinner = cCardBattle::PLAYER_WON;
    const auto end = [&] {
        queueCampaignPopups(battle, {.Coins = 30, .Currency = nullptr, .Mailbox = nullptr, .ActionReward = cBattleReward(cBattleReward::TYPE_COINS, 0, 100),
                                     .JustCompleted = false, .BeatPreviousBest = true});
    };
    end(), end();
    popups().CloseGenericKivoComponentPopup();          // who begins
    cSceneMgr::GetInstance().PopStack();
    std::string seen;
    while (popups().IsShowingPopup()) {
        Pass(1);
        seen += std::string(Popup()) + " ";
        const auto buttons = All<cKivoImage>(*popups().CurrentPopup());
        const auto okay = std::ranges::find_if(buttons, [](const auto& button) { return button->IsButton() && button->name != "close"; });
        ASSERT_NE(okay, buttons.end()) << seen;
        Tap(**okay);
        Pass(.6);
    }
    const std::string news = "cmpEndCampaignBattlePopup cmpSurvivalRewardPopup cmpSmallMessagePopup ";
    EXPECT_EQ(seen, news + news);
    EXPECT_EQ(portal.Invitations, 1);
    cPortalMgr::End();
}

TEST_F(Places, AChallengeLeadsToTheEditorUnderItsRules) {
    Faces.CreateCachedDynamicCards();
    Enter({{1, CHALLENGE, 0, false}});
    Tap(Node(CHALLENGE));
    Pass(1);
    TapOn("fight_button");                              // this deck has copies
    EXPECT_TRUE(Sent.empty());
    player().GetCampaignDeck()->EnrolledLadderId = 6;
    TapOn("edit_deck");
    Pass(1);
    EXPECT_EQ(Popup(), "cmpSmallMessagePopup");         // it fights in an arena
    popups().CloseGenericKivoComponentPopup();
    player().GetCampaignDeck()->EnrolledLadderId = -1;
    Tap(Node(CHALLENGE));
    Pass(1);
    TapOn("edit_deck");
    EXPECT_EQ(cSceneMgr::GetInstance().CurrentScene()->ClassName(), "sceneDeckManager");
    EXPECT_THROW(cmpChallengePopup(mMap, Def(1), nullptr), cGameError);
}
