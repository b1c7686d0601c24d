// Two players' machines must draw the same numbers, so these values may never change.
#include "cMersenneTwister.h"
#include <gtest/gtest.h>
#include <numeric>

TEST(Generator, DrawsTheSequenceThatPeersRelyOn) {
    cMersenneTwister twister(1);
    std::vector<std::int32_t> drawn;
    for (int i = 0; i < 625; ++i) drawn.push_back(twister.generateRandomNum());
    EXPECT_EQ(drawn[0], 4194449);
    EXPECT_EQ(drawn[1], cMersenneTwister::BattleStep(1));
    EXPECT_EQ(drawn[623], 1772979695);
    EXPECT_EQ(drawn[624], 1135994778) << "the first number after the state was renewed";
}

TEST(Generator, StepsTheSeedOfABattle) {
    std::int32_t seed = 1;
    for (const std::int32_t next : {1383903247, 2109406205, 1670352109, 722957548, 1736284238})
        EXPECT_EQ(seed = cMersenneTwister::BattleStep(seed), next);
    EXPECT_GE(cMersenneTwister::BattleStep(-2147483647 - 1), 0);
}

TEST(Generator, ShufflesADeckBySeed) {
    std::vector<int> deck(10);
    std::iota(deck.begin(), deck.end(), 1);
    EXPECT_EQ(ShuffleArrayWithSeed(deck, 1), (std::vector<int>{8, 9, 5, 7, 6, 1, 4, 3, 2, 10}));
    EXPECT_TRUE(ShuffleArrayWithSeed({}, 1).empty());
}
