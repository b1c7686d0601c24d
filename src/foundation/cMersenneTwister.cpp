#include "cMersenneTwister.h"
#include "json.h"

namespace {

constexpr std::size_t OFFSET = 397;
constexpr std::int32_t bits(std::uint32_t pattern) { return static_cast<std::int32_t>(pattern); }

// Right shifts keep the sign here and below. That is what makes every output a number of 31 bits.
std::int32_t temper(std::int32_t y) {
    y ^= y >> 11;
    y ^= (y << 7) & bits(0x9D2C5680);
    y ^= (y << 15) & bits(0xEFC60000);
    return y ^ (y >> 18);
}

std::int32_t nextWord(std::int32_t word) { return (69069 * word + 1) & 0x7FFFFFFF; }

} // namespace

void cMersenneTwister::initGenerator(double seed) {
    mState[0] = toInt32(seed);
    mState[1] = toInt32(69069 * seed + 1) & 0x7FFFFFFF;     // rounded as a double for seeds beyond 32 bits
    mSeeded = 2;
    mNext = 0;
}

// The seeding words themselves come out first, and most generators end long before the last of them. The state is renewed
// only once all are used.
std::int32_t cMersenneTwister::generateRandomNum() {
    if (mNext == mSeeded && mSeeded < mState.size()) {
        mState[mSeeded] = nextWord(mState[mSeeded - 1]);
        ++mSeeded;
    } else if (mNext == mState.size()) {
        for (std::size_t i = 0; i < mState.size(); ++i) {
            const std::int32_t next = mState[(i + 1) % mState.size()];
            const std::int32_t y = (mState[i] & bits(0x80000000)) | (next & 0x7FFFFFFF);
            mState[i] = mState[(i + OFFSET) % mState.size()] ^ (y >> 1) ^ (y % 2 ? bits(0x9908B0DF) : 0);
        }
        mNext = 0;
    }
    return temper(mState[mNext++]);
}

std::int32_t cMersenneTwister::BattleStep(std::int32_t seed) { return temper(nextWord(seed)); }

std::vector<int> ShuffleArrayWithSeed(std::vector<int> list, std::int32_t seed) {
    cMersenneTwister twister(seed);
    twister.generateRandomNum();
    return ShuffleArrayWithTwister(std::move(list), twister);
}

std::vector<int> ShuffleArrayWithTwister(std::vector<int> list, cMersenneTwister& twister) {
    std::vector<int> shuffled;
    shuffled.reserve(list.size());
    while (!list.empty()) {
        const auto picked = list.begin() + twister.generateRandomNum() % static_cast<std::int32_t>(list.size());
        shuffled.push_back(*picked);
        list.erase(picked);
    }
    return shuffled;
}
