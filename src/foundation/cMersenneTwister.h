// The generator behind every random number of the game. Two players' machines depend on its exact sequence.
#pragma once
#include <array>
#include <cstdint>
#include <vector>

class cMersenneTwister {
public:
    explicit cMersenneTwister(double seed) { initGenerator(seed); }
    void initGenerator(double seed);
    std::int32_t generateRandomNum();                   // 0 to 2^31 - 1

    // The next seed of a battle: the second output after seeding, without the other 622 words.
    static std::int32_t BattleStep(std::int32_t seed);

private:
    std::array<std::int32_t, 624> mState{};
    std::size_t mNext = 0, mSeeded = 0;
};

std::vector<int> ShuffleArrayWithSeed(std::vector<int> list, std::int32_t seed);
std::vector<int> ShuffleArrayWithTwister(std::vector<int> list, cMersenneTwister& twister);
