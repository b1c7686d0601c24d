// What the player has achieved with a hero.
#include "cGameError.h"
#include "cHeroStatistics.h"
#include <gtest/gtest.h>

using namespace eHeroStatistics;

namespace {
cJson savedWith(std::size_t place, int value) {
    cJson saved(std::vector<int>(63));
    saved[place] = value;
    return saved;
}

TEST(HeroStatistics, AreSavedByPlaceAndOnlyWhenThereAreAny) {
    cHeroStatistics statistics(1);
    EXPECT_EQ(statistics.Serialize(), cJson::array());
    statistics.UpdateStat(WINS, 1);
    statistics.UpdateStat(CREATURE_KILLED_TOTAL, 5);                            // a sum is nobody's to change
    statistics.UpdateStat("NONSENSE", 5);
    EXPECT_EQ(statistics.Serialize(), savedWith(0, 1));
    statistics.UpdateStat(WINS, -1);
    EXPECT_EQ(statistics.Serialize(), cJson::array());

    EXPECT_EQ(cHeroStatistics(1, savedWith(23, 5)).GetStat(CREATURES_PLAYED_ALCHEMY), 5);
    EXPECT_EQ(cHeroStatistics(1, savedWith(44, 5)).GetStat(RUNES_PLAYED_ANCIENT), 5);
    EXPECT_EQ(cHeroStatistics(1, {1, 2}).GetStat(HERO_SPECIFIC_5), 0);          // from before there were so many
}

TEST(HeroStatistics, SumsTakeWhatTheyName) {
    cHeroStatistics statistics(1);
    int value = 1;
    for (auto name :
         {WINS, LOSSES, TIES, CREATURES_PLAYED_LIGHT, GEAR_PLAYED_LIGHT, SPELLS_PLAYED_LIGHT, RUNES_PLAYED_LIGHT,
          SPELLS_PLAYED_DARK, TOTAL_WINS_LIGHT, TOTAL_WINS_MYSTICAL, TOTAL_WINS_ALCHEMY, TOTAL_WINS_NONE, CREATURE_KILLED_NONE}) {
        statistics.SetStat(name, value);
        value *= 2;
    }
    const std::pair<std::string_view, int> sums[]{{TOTAL_BATTLES, 1 + 2},
                                                  {CARDS_PLAYED_LIGHT, 8 + 16 + 32 + 64},
                                                  {CARDS_PLAYED_DARK, 128},
                                                  {CARDS_PLAYED_TOTAL, 8 + 16 + 32 + 64 + 128},
                                                  {SPELLS_PLAYED_TOTAL, 32 + 128},
                                                  {GEAR_PLAYED_TOTAL, 16},
                                                  {TOTAL_WINS, 256 + 512 + 1024 + 2048},
                                                  {TOTAL_WINS_LIGHT_ALLIANCE, 256 + 512},
                                                  {TOTAL_WINS_DARK_ALLIANCE, 1024},
                                                  {CREATURE_KILLED_TOTAL, 4096},
                                                  {CARDS_PLAYED_NONE, 0}};
    for (const auto& [name, sum] : sums) EXPECT_EQ(statistics.GetStat(name), sum) << name;
    for (auto name : ALL_CALCULATED_STATS) EXPECT_TRUE(cHeroStatistics::StatExists(name));
    EXPECT_FALSE(cHeroStatistics::StatExists("ABILITY_USED_4"));
    EXPECT_THROW(statistics.GetStat("ABILITY_USED_4"), cGameError);
}

TEST(HeroStatistics, SomeHeroesCountKinds) {
    const int kinds = std::int32_t(1u << 31 | 1 << 4 | 1);
    for (const auto& [hero, name, progress] : {std::tuple(3, HERO_SPECIFIC_3, 3),
                                               {3, HERO_SPECIFIC_2, kinds},
                                               {4, HERO_SPECIFIC_3, kinds},
                                               {18, HERO_SPECIFIC_1, 3}}) {
        cHeroStatistics statistics(hero);
        statistics.SetStat(name, kinds);
        EXPECT_EQ(statistics.GetStatProgress(name), progress) << hero << name;
        EXPECT_EQ(statistics.GetStat(name), kinds);
    }
}
}
