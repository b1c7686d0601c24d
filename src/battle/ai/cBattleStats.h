// What the computer opponent thinks of a position: 31 numbers of one side's view, and what each is worth.
#pragma once
#include "cJson.h"
#include "cCardBattle.h"

// The names are those of the weights in the game's data.
#define BATTLE_STATISTICS(X) \
    X(AttackPointsTotal) X(EnemyAttackPointsTotal) X(CreatureAbilityPointsTotal) X(EnemyCreatureAbilityPointsTotal) \
    X(HealthPointsTotal) X(EnemyHealthPointsTotal) X(ManaTotal) X(EnemyManaTotal) \
    X(CreatureHitPointsTotal) X(CreatureTotalDamageTaken) X(EnemyCreatureHitPointsTotal) X(EnemyCreatureTotalDamageTaken) \
    X(CorpseTotal) X(EnemyCorpseTotal) X(GameLost) X(GameWon) \
    X(CardsInHandTotal) X(PlayableCardsInHandTotal) X(TooManyCards) X(EnemyTooManyCards) X(EnemyDeckCardsLeft) X(EnemyCardsInHandTotal) \
    X(GearTotal) X(GearChargeTotal) X(EnemyGearTotal) X(EnemyGearChargeTotal) \
    X(AbilityChargeTotal) X(FullChargeAbilities) X(EnemyAbilityChargeTotal) X(EnemyFullChargeAbilities) X(WorldCardAvailable)

enum class eBattleStatistic : std::uint8_t {
#define X(name) name,
    BATTLE_STATISTICS(X)
#undef X
    Count
};

class cBattleStats {
public:
    using cWeights = std::array<double, std::size_t(eBattleStatistic::Count)>;
    // A name that is no statistic counts for nothing, and is reported to the log of errors.
    static cWeights ReadWeights(const cJson& weights);

    cBattleStats(const cCardBattle& battle, eTeam team);
    double GetStat(eBattleStatistic name) const { return mStats[std::size_t(name)]; }
    double CalculateScore(const cWeights& weights) const;

private:
    void Set(eBattleStatistic name, int value) { mStats[std::size_t(name)] = value; }
    std::array<double, std::size_t(eBattleStatistic::Count)> mStats{};
};
