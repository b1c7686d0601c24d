#include "cArenaQuestDef.h"
#include "cHeroStarDef.h"
#include "cRecordTest.h"
#include "cTournamentDef.h"

namespace {

using cGoalsAndPayouts = cRecordTest;

TEST_F(cGoalsAndPayouts, HeroStarsDescribeTheirChallenge) {
    cGlobals::EngLocData = {{"hero_achievements_2_1_desc", "[value] times: [paramValue], [paramValue1], [paramValue2]"},
                            {"cardtype_spell", "Spell"}};
    const auto star = [](int value, const char* params) {
        return cHeroStarDef({{"DefId", 1}, {"StatName", "WINS"}, {"Value", value}, {"Params", parseJson(params)}});
    };
    for (const auto& [params, text] : std::initializer_list<std::pair<const char*, const char*>>{
             {"null", "3 times: [paramValue], [paramValue1], [paramValue2]"},
             {R"({"LocToken": "cardtype_spell", "Value": "SPELL"})", "3 times: Spell, [paramValue1], [paramValue2]"},
             {R"({"Value": 7})", "3 times: 7, [paramValue1], [paramValue2]"},
             {R"({"Value1": 2, "Value2": 9})", "3 times: [paramValue], 2, 9"}})
        EXPECT_EQ(star(3, params).GetDescriptionLocalized(2), text);
    EXPECT_NO_THROW(star(1, R"({"Type": "creatureStateCheck"})"));
    EXPECT_EQ(errorOf([&] { star(2, R"({"Type": "creatureStateCheck"})"); }),
              "Error with hero star. creatureStateCheck can only support a Value of 1 for the star");
}

TEST_F(cGoalsAndPayouts, ArenaQuestsPayMoreWhenTheyAreHarder) {
    struct cCase {
        int Gold, Percent, Difficulty, Total;
    };
    for (const cCase& c : std::initializer_list<cCase>{{100, 25, 0, 100}, {100, 25, 2, 150}, {30, 5, 1, 32}, {30, 5, 3, 36}}) {
        cGlobals::GameData->ArenaQuestCoinsMultiplierPercent = c.Percent;
        const cArenaQuestDef quest({{"QuestId", 1}, {"QuestGroup", 1}, {"QuestType", 1}, {"BaseValue", 1}, {"Param", nullptr},
                                    {"TotalGold", c.Gold}});
        EXPECT_EQ(quest.GetTotalGoldAtDifficulty(c.Difficulty), c.Total);
    }
}

TEST_F(cGoalsAndPayouts, TournamentsPayByRoundsAndRank) {
    const cJson winner{{"Rank", 1}, {"PayoutType", "PACKS"}, {"PayoutData", {0, 0}}};
    const cJson second{{"Rank", 2}, {"PayoutType", "TOURNAMENT_CREDITS"}, {"PayoutData", 50}};
    const auto payout = [](const cJson& first, const cJson& other, int otherRounds) {
        return cTournamentPayoutDef({{"DefId", 1}, {"RoundPayouts", {{{"NumberOfRounds", 2}, {"RankPayouts", {first, other}}},
                                                                    {{"NumberOfRounds", otherRounds}, {"RankPayouts", {first}}}}}});
    };
    const cTournamentPayoutDef table = payout(winner, second, 3);
    EXPECT_EQ(table.GetPayoutForNumberOFRound(2)->GetPayoutForRank(1)->PackDefIds.size(), 2u);
    EXPECT_EQ(table.GetPayoutForNumberOFRound(2)->GetPayoutForRank(2)->TournamentCreditAmount, 50);
    EXPECT_EQ(table.GetPayoutForNumberOFRound(3)->GetPayoutForRank(2), nullptr);
    EXPECT_EQ(table.GetPayoutForNumberOFRound(4), nullptr);

    EXPECT_EQ(errorOf([&] { payout(winner, second, 2); }), "Payout def already has a payout for number of rounds 2");
    EXPECT_EQ(errorOf([&] { payout(winner, winner, 3); }), "Round payout def already has a payout for rank 1");
    cJson gems = winner;
    gems["PayoutType"] = "GEMS";
    EXPECT_EQ(errorOf([&] { payout(gems, second, 3); }), "Invalid Tournament Rank Payout type: GEMS");
}

} // namespace
