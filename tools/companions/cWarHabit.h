// He attacks a few times in each war of his guild. The computer opponent plays both sides, and the result takes as long to come
// as if a person had played.
#pragma once
#include "cCompanion.h"
#include "smartfox/clients/cWarClient.h"
#include <map>
#include <random>

class cWarHabit {
public:
    cWarHabit(cCompanion& companion, std::size_t number, int hurry);

private:
    void Look();
    void FightAfter(double seconds, const cWarClient::cDefender& defender);
    void Fight(const cWarClient::cDefender& defender);
    void ComeHome(int attacksMade);
    double Between(double shortest, double longest) { return std::uniform_real_distribution(shortest, longest)(mChance) / mHurry; }
    int& AttacksIn(const cGuildWar& war) { return mAttacks[{war.InitiatedTimestamp, war.InitiatorGuildId, war.OpponentGuildId}]; }

    cCompanion& mCompanion;
    const int mHurry;
    std::minstd_rand mChance;
    std::map<std::array<std::int64_t, 3>, int> mAttacks;
    std::optional<cGuildWar> mWar;                      // to which he has gone
    double mNextAttack;                                 // of the display's clock
    ui::Timer mBattle;
};
