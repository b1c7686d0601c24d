// Records of older clients, brought up one step or all the way.
#include "cPlayerScene.h"
#include "cUpdateScripts.h"
#include <gtest/gtest.h>

namespace {
cJson campaign(int id, int hero, const cJson& battles, int unlocksCampaign, int unlocksHero) {
    return {{"DefId", id}, {"Quorvan", "LIGHT"}, {"Enabled", 1}, {"HeroId", hero}, {"RivalHeroId", 0}, {"ImageName", ""},
            {"Battles", {battles, cJson::array(), cJson::array()}}, {"UnlocksCampaign", unlocksCampaign},
            {"UnlocksHeroDefId", unlocksHero}, {"EndStoryModeDialogDefId", 0}};
}
cJson battle(int id, int gems) {
    return {{"DefId", id},
            {"CampaignId", 1},
            {"BattleBackground", ""},
            {"AiHpOffset", 0},
            {"AiManaOffset", 0},
            {"RivalHeroId", 0},
            {"FirstPlayer", 0},
            {"AIDifficulties", 0},
            {"AIAbilityLevels", 0},
            {"RivalDecks", 0},
            {"RewardCurrencyOne", 0},
            {"RewardCards", 0},
            {"RewardCurrencyTwo", gems}};
}

// Two campaigns: that of hero 16 with battles 10, 11 (for gems) and 12, which leads to that of hero 9.
struct MigrationTest : ::testing::Test {
    cPlayerScene mScene{[](cSmallGame& game) {
        game["campaigns"]["CampaignDefs"] = {campaign(1, 16, {10, 11, 12}, 2, 30), campaign(2, 9, {10}, -1, 31)};
        game["campaigns"]["CampaignBattleDefs"] = {battle(10, 0), battle(11, 3), battle(12, 0)};
        const cJson opponent{{"Id", 1},
                             {"Name", ""},
                             {"ProfileIconId", 0},
                             {"NumStars", 0},
                             {"Cards", cJson::array()},
                             {"HeroDefId", 0},
                             {"Abilities", cJson::array()}};
        game["beginnerLadderData"]["Opponents"] = {opponent, opponent};
    }};
};

// Slots with a value, the others null.
cJson record(const std::vector<std::pair<int, const char*>>& slots, std::size_t size = 23) {
    cJson all = cJson::array();
    for (std::size_t i = 0; i < size; ++i) all.push_back(nullptr);
    for (const auto& [slot, text] : slots) all[std::size_t(slot)] = cJson::parse(text);
    return all;
}

TEST_F(MigrationTest, EachStepDoesWhatItAlwaysDid) {
    struct cCase { int From, Slot; const char *Before, *After; };
    const cCase cases[]{
        {1, 9, "[[3, 1]]", "[[3, 1], [15, 0]]"},
        {2, 7, "[[[1, 2, [0, 0], [5]], [2, 1, [0, 1], [6]]]]", "[[[1, [3, 5, 0]], [2, [3, 6, 0]]]]"},
        {3, 7, "[[[1, [7, 2, 0]]]]", "[[[1, [5, 2, 0]]]]"},
        {17, 5, "[[[\"A\", [], 0, 0, 3], [\"B\", [], 0, 0]], 0]", "[[[\"A\", [], 0, 0, -1], [\"B\", [], 0, 0, -1]], 0, []]"},
        {19, 5, "[[], 0, []]", "[[[\"Deck13\", [], 0, 0, -1], [\"Deck14\", [], 0, 0, -1]], 0, []]"},
        {24, 5, "[[[\"A\", [], 0, 0, 6], [\"B\", [], 0, 0, 7]]]", "[[[\"A\", [], 0, 0, -1], [\"B\", [], 0, 0, 7]]]"},
        {26, 4, "[[[0, 0, 0, [], []]]]", "[[[0, 0, 0, [], [], false]]]"},
        {28, 5, "[[[\"A\", [4], 0, 0, 2], [\"B\", [], 0, 0, -1]], 0, []]",
         "[[[\"A\", [4], 0, 0, 2], [\"B\", [], 0, 0, -1]], 0, [[\"A\", [4], 0, 0, 2]]]"},
        {37, 9, "[[2, 5], [2, 9]]", "[[2, 0], [2, 9]]"},
        {37, 9, "[[1, 5]]", "[[1, 5], [2, 0]]"},
        {43, 5, "[[[\"A\", [], 0, 0, 6, -1]], 0, [[\"A\", [], 0, 0, 6, -1], [\"B\", [], 0, 0, 7, -1]]]",
         "[[[\"A\", [], 0, 0, -1, -1]], 0, [[\"B\", [], 0, 0, 7, -1]]]"},
        {44, 19, "[\"HeroUpgradeTutorial\"]", "[\"HeroUpgradeTutorial\"]"},
        {46, 13, "[\"deckslotupgrade\", \"other\", \"deckslotupgrade\"]",
         "[\"other\", \"deckslotupgrade_1\", \"deckslotupgrade_2\"]"},
        {47, 4, "[[[3, 5, 1, [9], [], true]]]", "[[[3, 0, 1, [], [], true]]]"},
        {48, 4, "[[[3, 0, 1, [], [], true]]]", "[[[3, -1, 1, [], 0, true]]]"},
        {51, 5, "[[[\"A\", [], 0, 0, 6, -1]], 0, []]", "[[[\"A\", [], 0, [], 6, -1]], 0, []]"},
        {58, 8, "[1, 2, 3]", "[1, 2, 3, 0]"},
        {59, 9, "[]", "[[30, 0], [31, 10]]"},
        {63, 9, "[]", "[[35, 0]]"},
    };
    for (const auto& [from, slot, before, after] : cases) {
        cJson changed = record({{slot, before}});
        cUpdateScripts::RunStep(changed, from);
        EXPECT_EQ(changed, record({{slot, after}})) << "from version " << from;
    }
}

TEST_F(MigrationTest, StepsThatJoinSeveralSlots) {
    // The starter cards of hero 15; hero 16 leads the campaign, 20 is of a higher tier and 70 has none.
    cJson cards = record({{3, "[[[1, [9]], [2, [[6, 1]]]]]"}, {4, "[[[15], [16], [20], [70]]]"}, {9, "[[3, 1]]"}});
    cUpdateScripts::RunStep(cards, 4);
    EXPECT_EQ(cards[3], cJson::parse("[[[1, [8, 7, 34, 92, 95]], [4, [[6, 1]]], [2, [9]]]]"));

    cJson bought = record({{9, "[[16, 1]]"}});
    cUpdateScripts::RunStep(bought, 5);
    EXPECT_EQ(bought[13], cJson({"bundle_starter_pack"}));

    cJson viewed = record({{15, "[]"}}, 16);
    cUpdateScripts::RunStep(viewed, 11);
    EXPECT_EQ(viewed.size(), 17u);
    EXPECT_EQ(viewed[15], cJson::parse("[[], [], []]"));
    EXPECT_EQ(viewed[16], viewed[15]);

    for (const auto& [id, deck] : {std::pair(1, 0), {2, 1}}) {
        cJson flags = record({{9, "[]"}});
        flags[9].push_back({3, id});
        cUpdateScripts::RunStep(flags, 12);
        EXPECT_EQ(flags[9][1], cJson({18, deck}));
    }

    cJson campaigns = record({{4, "[[[30, 0]]]"}, {7, "[[[1, [7, 0, 0]], [2, [0, 0, 0]]]]"}, {9, "[[1, 1]]"}});
    cUpdateScripts::RunStep(campaigns, 13);
    EXPECT_EQ(campaigns[4], cJson::parse("[[[30, 0], [0, 0, 0, [], []]]]"));
    EXPECT_EQ(campaigns[9], cJson::parse("[[1, 2]]"));

    cJson closed = record({{4, "[[]]"}, {7, "[[[99, [1, 0, 0]], [1, [7, 0, 0]]]]"}, {9, "[[1, 1]]"}});      // nobody knows campaign 99 any more
    cUpdateScripts::RunStep(closed, 13);
    EXPECT_EQ(closed[4], cJson::parse("[[[0, 0, 0, [], []], [30, 0, 0, [], []]]]"));

    cJson ladder = record({});
    cUpdateScripts::RunStep(ladder, 18);
    EXPECT_EQ(ladder[16][0], 2);
    EXPECT_EQ(ladder[16][2].size(), 2u);
    EXPECT_EQ(ladder[16][3], 1);
}

TEST_F(MigrationTest, ARecordOfTheFirstVersionComesAllTheWay) {
    cJson first = record({{0, "\"Old\""}, {1, "5"}, {2, "7"}, {3, "[[[2, [25, 26]]]]"}, {4, "[[[16, 0, 0, [], []]]]"},
                          {5, "[[[\"Mine\", [25, 25], 16, 0]], 0]"}}, 6);
    cJson version1 = first;
    for (const char* slot : {"1", "[[[1, 3, [0, 0], [0]], [2, 1, [0, 0], [0]]]]", "[1, 0]", "[[3, 1], [1, 1]]", "[1399999000]",
                             "[[0, 12]]", "null", "null", "null"})
        version1.push_back(cJson::parse(slot));
    cPlayerDataMgr& player = mScene.SignIn(cPlayerData("Old", version1, {.LoginTime = cPlayerScene::NOW}));
    EXPECT_EQ(player.PlayerData().VersionNumber, 64);
    EXPECT_EQ(player.GetPlayerStatistic("WINS"), 12);
    EXPECT_EQ(player.NumberOfCardOwned(25), 2);
    EXPECT_EQ(player.GetDeckByIndex(0)->Deck, std::vector<int>({25, 25}));
    EXPECT_EQ(player.GetAllDeckNames().size(), 13u);                            // three steps add decks
    EXPECT_TRUE(player.IsHeroUnlocked(16) && player.IsHeroUnlocked(31));
    EXPECT_FALSE(player.IsHeroUnlocked(30));                                    // one battle of that campaign was opened again
    EXPECT_TRUE(player.IsTutorialSequenceCompleted("NewPlayerTutorial"));
    EXPECT_EQ(player.GetFeatureFlag(eFeatureFlags::RATE_APP_POPUP_TRIGGER_AMOUNT), 10);
    EXPECT_EQ(player.GetFeatureFlag(eFeatureFlags::LAST_ACTIVE_CAMPAIGN_INDEX), 2);
}

TEST_F(MigrationTest, AStepThatFailsLeavesItsPartAlone) {
    cJson damaged = record({{5, "\"garbage\""}, {9, "[[3, 1]]"}});
    EXPECT_EQ(cUpdateScripts::UpdatePlayerData(damaged, 42), 64);
    EXPECT_EQ(damaged[5], "garbage");
    EXPECT_EQ(damaged[9].back(), cJson({35, 0}));

    cJson withoutCampaign = record({{3, "[[[2, [25]]]]"}, {4, "[[[15]]]"}, {9, "[[3, 70]]"}});
    EXPECT_EQ(errorOf([&] { cUpdateScripts::RunStep(withoutCampaign, 4); }).substr(0, 20), "Missing campaign def");
    mScene.Errors.clear();
    cUpdateScripts::UpdatePlayerData(withoutCampaign, 4);
    EXPECT_EQ(withoutCampaign[3], cJson::parse("[[[2, [25]]]]"));
    EXPECT_EQ(mScene.Errors[0], "Updating player: Missing campaign def");
    cJson none;
    EXPECT_EQ(errorOf([&] { cUpdateScripts::UpdatePlayerData(none, 4); }),
              "Error updating player.  playerDataFromServer is null!");
}
}
