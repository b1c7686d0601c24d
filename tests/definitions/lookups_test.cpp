#include "cCardStoreDef.h"
#include "cExpansionDef.h"
#include "cPackDef.h"
#include "cPlayerIconDef.h"
#include "cSmallGame.h"
#include "cTimeMgr.h"
#include <gtest/gtest.h>

TEST(LookUps, NameWhatIsMissing) {
    cSmallGame game;
    game.AddHero({{"DefId", 0}});
    game.AddHero({{"DefId", 90}, {"IsMob", true}, {"Ability4Parameters", cJson::object()}});
    game.Load();
    const cDefDataMgr& data = *cGlobals::GameData;
    const std::pair<std::string, const char*> cases[] = {
        {errorOf([&] { data.GetHeroDef(5); }), R"(Missing hero def | {"defId":5,"functionName":"cDefDataMgr.GetHeroDef"})"},
        {errorOf([&] { data.GetBundleDef("x"); }),
         R"(Missing bundle def | {"identifier":"x","functionName":"cDefDataMgr.GetBundleDef"})"},
        {errorOf([&] { data.GetPackByOldId(2, 1); }),
         R"(Missing pack def old way | {"expansionId":2,"packIndex":1,"functionName":"cDefDataMgr.GetPackByOldId"})"},
        {errorOf([&] { data.GetCardFoilCostForRarity(eRarities::TOKEN); }),
         R"(Missing rarity | {"rarity":"TOKEN","functionName":"cDefDataMgr.GetCardCostForRarity"})"},
        {errorOf([&] { data.GetHeroStarsForHero(0); }), "Missing hero stars for hero 0"},
        {errorOf([&] { data.GetHeroStarForHero(90, 1); }), "Missing hero star def id 1 for hero 90"},
        {errorOf([&] { data.GetTutorialSequence("x"); }), "Invalid tutorial sequence requested: x"},
        {errorOf([&] { data.GetDeckSlotStarsRequired(3); }),
         R"(Trying to access invalid deck slot index for unlock data | {"DeckSlot":3,"dataLength":3})"}};
    for (const auto& [error, expected] : cases) EXPECT_EQ(error, expected);

    EXPECT_EQ(data.GetTotalStarsForHero(90), 0) << "opponents have no stars";
    EXPECT_EQ(data.GetMobDef(1), nullptr);
    EXPECT_EQ(data.GetWorldMapBattleBackground(1), "");
    EXPECT_EQ(data.GetPreviousCampaignId(1), -1);
    EXPECT_EQ(data.GetEssenceRarityAmount(eRarities::RARE), 3);
    EXPECT_EQ(data.GetEssenceRarityAmount(eRarities::TOKEN), 0);
}

TEST(LookUps, ComputeFromTheDocuments) {
    cSmallGame game;
    game.Load();
    const cDefDataMgr& data = *cGlobals::GameData;
    EXPECT_EQ(data.GuildWarDurationSeconds, 5400);
    EXPECT_EQ(data.WeeklyArenaRotateTime(), 7 * 24 * 3600);
    EXPECT_EQ(data.AdRotateTime, 45);
    EXPECT_EQ(data.MaxDeckSlots(), 20);
    EXPECT_EQ(data.GetDeckSlotStarsRequired(2), 5);
    EXPECT_EQ(data.GetSurvivalNodeMobHealthOffset(1), 5);
    EXPECT_EQ(data.GetSurvivalNodeMobHealthOffset(2), 0);
    EXPECT_EQ(data.DisplayArenas, (std::vector<int>{3, 1}));
}

TEST(LookUps, PriceThePacksOfTheNewestSetHigher) {
    cSmallGame game;
    game["expansionDefs"]["Expansions"] = {expansionNamed(0, "alpha"), expansionNamed(2, "eve"), expansionNamed(3, "rise")};
    game["expansionDefs"]["Expansions"][1]["LaunchDateUtc"] = "2013-05-01 10:00";
    game["expansionDefs"]["Expansions"][2].update(
        {{"PresaleDateUtc", "2013-06-01 10:00"}, {"LaunchDateUtc", "2013-07-01 10:00"}});
    for (const int set : {0, 2, 3})
        game["packDefs"]["PackDefs"].push_back({{"DefId", 10 + set},
                                                {"Image", ""},
                                                {"Price1", 0},
                                                {"Price2", 0},
                                                {"PredefinedCards", cJson::array()},
                                                {"CardChances", cJson::array()},
                                                {"DisplayRows", 1},
                                                {"DisplayCols", 1},
                                                {"BannerColour", 0},
                                                {"ExpansionId", set},
                                                {"PackIndex", 0},
                                                {"ExpansionsToPullFrom", nullptr},
                                                {"Quorvans", nullptr},
                                                {"UseFixedPrice", false}});
    game.Load();
    cDefDataMgr& data = *cGlobals::GameData;
    cPumpedScheduler scheduler;
    cTimeMgr clock(scheduler);
    cGlobals::TimeMgr = &clock;
    const auto pricesAt = [&](const char* date) {
        clock.InitializeWithServerTime(cTimeMgr::ParseDate(date));
        std::vector<int> prices;
        for (const int set : {0, 2, 3}) prices.push_back(data.GetPackPriceDef(data.GetPackDef(10 + set)).PackPrice1);
        return prices;
    };
    data.RecalculateTimes();
    EXPECT_EQ(pricesAt("2013-04-01 10:00"), (std::vector<int>{200, 100, 100}));
    EXPECT_EQ(pricesAt("2013-06-30 10:00"), (std::vector<int>{100, 200, 100})) << "a set on presale is not the newest yet";
    EXPECT_EQ(pricesAt("2013-07-01 10:00"), (std::vector<int>{100, 100, 200}));
    const auto released = data.GetReleasedExpansionDefsSortedByNewest();
    ASSERT_EQ(released.size(), 2u) << "sets without a launch date are left out";
    EXPECT_EQ(released[0]->DefId, 3);
    cGlobals::TimeMgr = nullptr;
}
