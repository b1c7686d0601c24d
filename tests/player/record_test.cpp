// The record as it is stored, and records that are not as they should be.
#include "cConstants.h"
#include "cPlayerScene.h"
#include "cUpdateScripts.h"
#include <gtest/gtest.h>

namespace {
constexpr std::int64_t NOW = cPlayerScene::NOW, DAY = 86400;

struct RecordTest : ::testing::Test {
    cPlayerScene mScene;
    cJson New() { return cPlayerData::ConstructInitialPlayer("Mira", {.LoginTime = NOW}).CreateSerializedObject(); }
    static cPlayerData Read(const cJson& saved, int flags = 0) { return cPlayerData("Mira", saved, {.PlayerFlags = flags}); }
};

TEST_F(RecordTest, ANewPlayerHasDecksCardsAndAHero) {
    cPlayerData player = cPlayerData::ConstructInitialPlayer("Mira", {.LoginTime = NOW});
    ASSERT_EQ(player.DeckData.DeckList.size(), 20u);
    EXPECT_EQ(player.DeckData.GetDeckByIndex(0)->Deck, std::vector<int>({25, 25, 23, 23, 26}));
    EXPECT_TRUE(player.DeckData.GetDeckByIndex(19)->Deck.empty());
    EXPECT_TRUE(player.HeroData.GetHero(0).Unlocked());
    EXPECT_FALSE(player.HeroData.GetHero(1).Unlocked());
    EXPECT_EQ(player.DailyLoginTimestamps, std::vector<std::int64_t>{NOW});

    const cJson saved = player.CreateSerializedObject();
    ASSERT_EQ(saved.size(), 23u);
    EXPECT_EQ(saved[3], cJson::parse("[[[1, [26]], [2, [23, 25]]]]"));
    EXPECT_EQ(saved[4][0].size(), 87u);
    EXPECT_EQ(saved[4][0][0], cJson::parse("[0, -1, 0, [], 0, false]"));
    EXPECT_EQ(saved[6], cUpdateScripts::VERSION_NUMBER);
    EXPECT_EQ(saved[8], cJson::parse("[0, 0, 0, 0]"));
    EXPECT_EQ(saved[9].size(), 18u);
    EXPECT_EQ(Read(saved).CreateSerializedObject(), saved);
}

TEST_F(RecordTest, ComesBackAsItWasStored) {
    cJson saved = New();
    saved[3] = cJson::parse("[[[0, [[40, 1]]], [2, [[23, 1], 25]], [7, [[30, 3]]]]]");
    saved[4][0][3] = {3, NOW + 5, 5, cJson::array(), 0, true};
    saved[5] = cJson::parse("[[[\"A\", [25, 25], 3, [23], 6, -1]], 0, [[\"A\", [25], 3, [], 6, -1]]]");
    saved[7] = {4, 2};
    saved[8] = {2049, -2147483647, 256, 9};
    saved[10] = {NOW, -DAY, -3 * DAY};
    saved[11] = cJson::parse("[[0, 5], [46, 2]]");
    saved[13] = {"bundle_starter_pack"};
    saved[15] = cJson::parse("[[1], [], [2, 3]]");
    saved[16] = cJson::parse("[4, 1530, [1480, 1555], 1]");
    EXPECT_EQ(Read(saved).CreateSerializedObject(), saved);
}

TEST_F(RecordTest, LosesNothingThatItDoesNotKnow) {
    cJson newer = New();
    newer[3][0].push_back(cJson::parse("[3, [5000, [5001, 1]]]"));              // cards and a hero without a definition
    newer[4][0].push_back(cJson::parse("[600, -1, 0, [], 0, false]"));
    newer[5][0][2][1] = {25, 5000};
    newer[6] = 65;
    newer[8] = {1 << 20, 0, 0, 0, 17};
    newer[9].push_back({90, 3});
    newer[11] = cJson::parse("[[0, 5], [60, 7]]");
    newer[14] = {{"cards", {1, 2}}};                                            // a slot that has changed its form
    newer.push_back("more");
    newer.push_back(nullptr);

    cPlayerDataMgr& player = mScene.SignIn(Read(newer));
    EXPECT_EQ(player.GetPlayerStatistic("WINS"), 5);
    EXPECT_EQ(player.GetDeckByIndex(2)->Deck, std::vector<int>({25}));          // nobody can play what does not exist
    cJson saved = player.PlayerData().CreateSerializedObject();
    for (std::size_t slot : {6, 8, 11, 14, 23, 24}) EXPECT_EQ(saved[slot], newer[slot]) << slot;
    EXPECT_EQ(saved.size(), newer.size());
    for (const char* group : {"[3,[5000]]", "[3,[[5001,1]]]"}) EXPECT_NE(saved[3].dump().find(group), std::string::npos) << group;
    EXPECT_EQ(saved[4][0].back(), newer[4][0].back());
    EXPECT_EQ(player.GetFeatureFlag(90), 3);

    player.UnlockCards({7});                                                    // what is written anew has our form
    EXPECT_EQ(player.PlayerData().CreateSerializedObject()[14], cJson({7}));
}

TEST_F(RecordTest, DamageLocksNobodyOut) {
    const cJson whole = New();
    const std::vector<cJson> wrong{nullptr,
                                   "text",
                                   -5,
                                   1e300,
                                   cJson::array(),
                                   {{"a", 1}},
                                   {nullptr, "x", {nullptr}},
                                   {{{{{1}}}}},
                                   {{-1, -1}, {1 << 30, 1 << 30}}};
    for (std::size_t slot = 0; slot < whole.size(); ++slot)
        for (const cJson& value : wrong) {
            cJson damaged = whole;
            damaged[slot] = value;
            cPlayerDataMgr* player = nullptr;
            ASSERT_NO_THROW(player = &mScene.SignIn(Read(damaged))) << slot << value;
            EXPECT_TRUE(player->IsHeroUnlocked(0) || slot == 4) << slot << value;
            EXPECT_NO_THROW(player->SavePlayerData());
        }
    for (std::size_t size = 0; size < whole.size(); ++size) {
        cJson cut = whole;
        cut.erase(cut.begin() + std::ptrdiff_t(size), cut.end());
        ASSERT_NO_THROW(mScene.SignIn(Read(cut))) << size;
    }
}

TEST_F(RecordTest, AccountsWithRightsGetCardsAndHeroes) {
    const cJson saved = New();
    const auto cards = [&](int flags) {
        const cPlayerData player = Read(saved, flags);
        return std::vector{player.CardData.NumberOwned(25), player.CardData.NumberOwned(30),
                           int(player.HeroData.GetHero(5).Unlocked())};
    };
    EXPECT_EQ(cards(ePlayerFlags::GRANT_ALL_CARDS), std::vector({20, 20, 1}));
    EXPECT_EQ(cards(ePlayerFlags::BETA_FLAG), std::vector({20, 0, 1}));         // its set is not for testers
    EXPECT_EQ(cards(ePlayerFlags::ADMIN), std::vector({2, 0, 0}));
    cJson withOpponent = saved;
    withOpponent[4][0].push_back({100, 0, 0, cJson::array(), 0, false});
    const cPlayerData admin = Read(withOpponent, ePlayerFlags::ADMIN);
    EXPECT_TRUE(admin.HeroData.GetHero(100).Unlocked());
    EXPECT_EQ(admin.CreateSerializedObject()[4], saved[4]);                     // opponents are never saved
}

TEST_F(RecordTest, LoginsCountByTheDay) {
    cJson saved = New();
    const auto after = [&](std::int64_t time) { return cPlayerData("Mira", saved, {.LoginTime = time}); };
    EXPECT_EQ(after(NOW + 3 * 3600).DailyLoginTimestamps.size(), 1u);
    EXPECT_EQ(after(NOW + 30 * 3600).DailyLoginTimestamps, std::vector({NOW + 30 * 3600, NOW}));
    for (int day = 1; day < 20; ++day) saved = after(NOW + day * 2 * DAY).CreateSerializedObject();
    EXPECT_EQ(after(0).DailyLoginTimestamps.size(), 14u);
    EXPECT_TRUE(after(0).LoggedInXDaysAgo(26) && !after(0).LoggedInXDaysAgo(27) && !after(0).LoggedInXDaysAgo(28));
}

TEST_F(RecordTest, CurrenciesKnowTheirForms) {
    EXPECT_EQ(cCurrencyData({500, 20}).CurrencyTwo, 20);
    EXPECT_EQ(cCurrencyData({500, 20}).EnergyMax, 0);
    const cCurrencyData current({500, 20, {3, 10, 1000}, 2, 4});
    EXPECT_EQ(std::tuple(current.EnergyCurrent, current.EnergyMax, current.EnergyTimestamp, current.TournamentCredits),
              std::tuple(3, 10, 1000, 4));
    EXPECT_EQ(errorOf([] {
                  cCurrencyData({500, 20, {3, 10, 1000}, 3, 4});
              }),
              "Currency version mismatch. | {\"expected\":2,\"version\":3}");
}
}
