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
        {errorOf([&] { data.GetBundleDef("x"); }), R"(Missing bundle def | {"identifier":"x","functionName":"cDefDataMgr.GetBundleDef"})"},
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
