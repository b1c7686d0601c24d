// Messages with which the servers grant things.
#include "cPlayerScene.h"
#include <gtest/gtest.h>

namespace {
cJson pack(int id) {
    return {{"DefId", id},
            {"Image", ""},
            {"Price1", 0},
            {"Price2", 0},
            {"PredefinedCards", cJson::array()},
            {"CardChances", cJson::array()},
            {"DisplayRows", 1},
            {"DisplayCols", 1},
            {"BannerColour", "0"},
            {"ExpansionId", 0},
            {"PackIndex", 0},
            {"ExpansionsToPullFrom", cJson::array()},
            {"Quorvans", "ALL"},
            {"UseFixedPrice", 1}};
}

struct MailboxTest : ::testing::Test {
    cPlayerScene mScene{[](cSmallGame& game) {
        game["packDefs"]["PackDefs"] = {pack(3), pack(4)};
        game["socialData"]["FriendRewardDefs"] = {
            {{"DefId", 2}, {"ItemType", "coins"}, {"ItemQuantity", 5}, {"FriendsRequired", 1}}};
    }};
    cPlayerDataMgr& mPlayer = mScene.SignInNew();
    int mNextId = 1;

    // Every card that the player did not have before, as often as it came.
    std::vector<int> Gained() {
        std::vector<int> cards;
        for (const auto& [id, card] : mPlayer.PlayerData().CardData.OwnedCards())
            if (id > 26) cards.insert(cards.end(), std::size_t(card.NumOwned), id);
        return cards;
    }
    bool Confirms(int type, const cJson& parameters) {
        mPlayer.ProcessMailbox({{mNextId, type, parameters}}, {});
        return mScene.Answer().ProcessedMail == std::vector{mNextId++};
    }
    bool Buys(const char* item, const cJson& data = nullptr) { return Confirms(4, {0, 0, item, data}); }
};

TEST_F(MailboxTest, AppliesEachMessageOnceInOrder) {
    std::string done;
    mPlayer.ProcessMailbox(cJson::array(), [&] { done += "empty "; });
    EXPECT_EQ(done, "empty ");
    EXPECT_TRUE(mScene.Saves.empty());

    const cJson messages = cJson::parse("[[9, 3, [31]], [4, 3, [30, 2]], [6, 0, [1]], [4, 3, [32]], [0, 3, [33]]]");
    mPlayer.ProcessMailbox(messages, [&] { done += "first "; });
    mPlayer.ProcessMailbox(messages, [&] { done += "second "; });               // while the first save is under way
    EXPECT_EQ(Gained(), std::vector({30, 30, 31}));
    EXPECT_EQ(mScene.Answer().ProcessedMail, std::vector({4, 9}));
    EXPECT_EQ(done, "empty first ");
    EXPECT_EQ(mScene.Answer().ProcessedMail, std::vector<int>());
    EXPECT_EQ(done, "empty first second ");
}

TEST_F(MailboxTest, AMessageThatFailsHarmsNoOther) {
    std::string done;
    mPlayer.ProcessMailbox(
        cJson::parse(R"([[1, 3, [30]], [2, 23, [0, 0, 0, {"cards": [31, 9999]}]], [3, 4, [0, 0, "tradehero_3"]], [4, 18, [600]],
                                            [5, 17, ["heroes", []]], [6, 3, [40, 2000000000]], [7, "x", 5], 8, [9, 3, [32]]])"),
        [&] { done = "saved"; });
    EXPECT_EQ(Gained(), std::vector({30, 32}));                                 // of a message all or nothing
    EXPECT_EQ(mScene.Saves[0].ProcessedMail, std::vector({1, 9}));
    EXPECT_EQ(mScene.Saves[0].Record[3].dump(), mPlayer.PlayerData().CreateSerializedObject()[3].dump());
    const std::vector<std::string> errors{
        "Mailbox: Missing card def", "Mailbox: Don't know how to accept store item of type tradehero",
        "Mailbox: Missing hero inst", "Mailbox: Error With granting tutorial reward type heroes",
        "Mailbox: A message names an impossible number of cards"};
    EXPECT_EQ(mScene.Errors, errors);
    EXPECT_THROW(mScene.Answer(), cGameError) << "whoever waits for his goods must not be told that all is well";
    EXPECT_EQ(done, "");
    EXPECT_EQ(mPlayer.PlayerData().Mailbox.Messages().size(), 7u);
}

TEST_F(MailboxTest, Purchases) {
    struct cCase { const char *Item, *Data; std::vector<int> Cards; };
    const cCase cases[]{
        {"cpack_3", "[30, 30, 31]", {30, 30, 31}},      {"pmultipack_1", "[[32], [33, 34]]", {32, 33, 34}},
        {"csinglecard_35", "null", {35}},               {"harsenalcard_36_1", "null", {36}},
        {"fcard_1", "[37]", {37}},                      {"starterpack_2", R"({"Cards": [38]})", {38}},
        {"bundle_x", R"({"ExclusiveCard": 39, "CardsFromPacks": [[40], [41]], "SingleCards": [42]})", {39, 40, 41, 42}},
        {"cspecial_x", R"({"ExclusiveCard": -1, "CardsFromPacks": null, "SingleCards": [43]})", {43}},
        {"campaignBattleReward_1", R"({"cards": [44]})", {44}}, {"missingcards", "[[[45, 2], [46, 1]]]", {45, 45, 46}},
        {"energy_5", "null", {}},
    };
    std::vector<int> all;
    for (const auto& [item, data, cards] : cases) {
        EXPECT_TRUE(Buys(item, cJson::parse(data))) << item;
        all.insert(all.end(), cards.begin(), cards.end());
        EXPECT_EQ(Gained(), all) << item;
    }
    EXPECT_TRUE(Buys("chero_12") && Buys("foil_30") && Buys("gempack_2") && Buys("gempack_2") && Buys("deckslotupgrade_1") &&
                Buys("deckslotupgrade_1"));
    EXPECT_EQ(mPlayer.GetHeroUnlockedExpireTime(12), -1);
    EXPECT_TRUE(mPlayer.IsFoilCard(30));
    EXPECT_EQ(mPlayer.GetNumberOfGemPurchases(), 2);
    EXPECT_EQ(mPlayer.GetNumPurchasedDeckSlots(), 1);
    EXPECT_EQ(mPlayer.SinglesStorePurchaseList(), std::vector{35}) << "sold out now";

    EXPECT_FALSE(Buys("challenge_corepack", {50}));                             // the tutorial will start the record anew
    mPlayer.MarkTutorialSequenceCompleted("NewPlayerTutorial");
    EXPECT_TRUE(Buys("challenge_corepack", {50}));
    EXPECT_EQ(mPlayer.NumberOfCardOwned(50), 1);
    EXPECT_TRUE(mPlayer.GetNextZeraChallengeReward() && mPlayer.GetNextZeraChallengeReward() &&
                !mPlayer.GetNextZeraChallengeReward());
}

TEST_F(MailboxTest, OtherKinds) {
    struct cCase { int Type; const char* Parameters; bool IsConfirmed; std::vector<int> Cards; const char* Shown; };
    const cCase cases[]{
        {0, "[5]", false, {}, ""},
        {1, "[500]", true, {}, ""},
        {5, "[0, 50]", true, {}, ""},
        {5, "[2, 30]", true, {30}, ""},
        {5, "[3, 31]", false, {}, ""},
        {11, "[0, [[1, 2, 3, 4], [5, 6, 7, 8]]]", false, {}, ""},
        {13, "[2]", true, {}, "friendsnull "},
        {13, "[7]", false, {}, ""},
        {14, "[\"coins\"]", true, {}, ""},
        {15, "[\"STONE\"]", false, {}, ""},
        {17, "[\"cards\", [31, 31]]", true, {31, 31}, ""},
        {20, "[\"PACKS\", 3, [[32], [33]]]", true, {32, 33}, ""},
        {20, "[\"HERO\", 3]", false, {}, ""},
        {21, R"([0, 0, 0, {"playerRank": 1, "tournamentDefId": 8, "cardsFromPacks": [[34], [35]], "packDefIds": [3, 4]}])",
         true, {34, 35}, "tournament[8,1,2] "},
        {21, R"([0, 0, 0, {"playerRank": 2}])", true, {}, "tournament[-1,2,0] "},
        {25, "[\"CARD\", 0, 36, 4]", true, {36}, ""},
        {26, R"([0, 0, 0, {"packDefId": 3, "cards": [37]}])", true, {37}, "lesson[3,[37]] "},
        {28, "[\"CARD\", 38, 3]", true, {38, 38, 38}, "login[\"CARD\",38,3] "},
        {28, "[\"SONG\", 1, 1]", true, {}, ""},
        {29, R"([0, 0, 0, {"singles": [39]}])", true, {39}, "single39 "},
        {29, R"([0, 0, 0, {"packs": 1, "packDefIds": [4], "cardsFromPacks": [[40]]}])", true, {40}, "pack[4,[40]] "},
        {29, R"([0, 0, 0, {"multipacks": [{"cardsFromPacks": [[41]], "multipackNode": {"DefId": 1, "Enabled": 1, "Image": "",
                 "PackDefIds": [3], "ExpansionId": 0, "Price1": 0, "Price2": 0, "UseFixedPrice": 1, "IsBox": 0}}]}])",
         true, {41}, "reveal[[41]] "},
        {30, R"([0, 0, 0, {"PackDefIds": [3], "CardsFromPacks": [[42]], "SingleCards": [43]}])",
         true, {42, 43}, "pack[3,[42]] single43 "},
        {77, "[1]", false, {}, ""},
    };
    std::vector<int> all;
    for (const auto& [type, parameters, isConfirmed, cards, shown] : cases) {
        mScene.Shown.clear();
        EXPECT_EQ(Confirms(type, cJson::parse(parameters)), isConfirmed) << type << parameters;
        EXPECT_EQ(mScene.Shown, std::string(shown) + "next ") << type << parameters;
        all.insert(all.end(), cards.begin(), cards.end());
        EXPECT_EQ(Gained(), all) << type << parameters;
    }
    EXPECT_EQ(mPlayer.GetNextPackDrops()->EssenceAmount, 4);
    EXPECT_EQ(mPlayer.GetNextPackDrops()->StoneDefId, 5);
    EXPECT_FALSE(mPlayer.GetNextPackDrops());
    EXPECT_EQ(mPlayer.GetAndClearQueuedVipRewards().size(), 1u);
    EXPECT_EQ(mPlayer.GetPlayerStatistic("TOURNAMENT_FIRST_PLACE_VICTORIES"), 1);
}

TEST_F(MailboxTest, TakesAndMarks) {
    EXPECT_TRUE(Confirms(3, {30, 3}) && Confirms(12, {30, 2}) && Confirms(7, {30}));
    EXPECT_EQ(mPlayer.NumberOfCardOwned(30), 0);
    EXPECT_TRUE(Confirms(10, {25, 1}) && Confirms(10, {25, 2}) && Confirms(10, {25, 0}));
    EXPECT_TRUE(mPlayer.IsFoilCard(25) && mPlayer.IsLimitedEditionCard(25));
    EXPECT_TRUE(Confirms(18, {9}));
    EXPECT_TRUE(mPlayer.IsHeroUnlocked(9));
    EXPECT_TRUE(Confirms(19, {9}));
    EXPECT_FALSE(mPlayer.IsHeroUnlocked(9));
    EXPECT_TRUE(Confirms(9, {"thing"}) && Confirms(9, {"thing"}) && Confirms(8, {"thing"}));
    EXPECT_FALSE(mPlayer.HasPurchasedItem("thing"));
}
}
