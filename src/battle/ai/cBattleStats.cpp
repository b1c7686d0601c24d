#include "ai/cBattleStats.h"
#include "cBattleMgr.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "json.h"

namespace {

constexpr std::array<std::string_view, std::size_t(eBattleStatistic::Count)> NAMES{
#define X(name) #name,
    BATTLE_STATISTICS(X)
#undef X
};

struct cSide {
    int Attack = 0, Abilities = 0, HitPoints = 0, DamageTaken = 0, Corpses = 0;
    int GearCharges = 0, Charges = 0, FullAbilities = 0;
};

cSide look(const cCardBattle& battle, eTeam team) {
    cSide side;
    for (const cCreatureSlotInst& slot : battle.CreatureSlotMgr.GetTeamSlots(team)) {
        if (slot.HasCorpse()) ++side.Corpses;
        if (!slot.HasLiving()) continue;
        const cCreatureInst& creature = *slot.Creature();
        side.Attack += creature.Attack();
        side.HitPoints += creature.MaxHealth();
        side.DamageTaken += creature.MaxHealth() - creature.Health;
        for (int value : creature.AbilityValues()) side.Abilities += std::max(0, value);
    }
    for (const cGearInst* gear : battle.GearMgr.GetAllGearForTeam(team)) side.GearCharges += gear->ChargeCounters;
    for (const cHeroAbility* ability : battle.Hero(team).Abilities) {
        const cHeroAbilityCharge* const charged = ability->AsCharge();
        if (!charged) continue;
        side.Charges += charged->Charges;
        if (charged->Charges == charged->MaxCharges) ++side.FullAbilities;
    }
    return side;
}

} // namespace

cBattleStats::cWeights cBattleStats::ReadWeights(const cJson& weights) {
    cWeights values{};
    for (const auto& [name, weight] : weights.items()) {
        const auto place = std::find(NAMES.begin(), NAMES.end(), name);
        if (place != NAMES.end()) values[std::size_t(place - NAMES.begin())] = asNumber(weight);
        else if (cGlobals::QuorvansLog) cGlobals::QuorvansLog->LogMessage("The computer opponent knows no statistic " + name, cQuorvansLog::FILTER_ERROR);
    }
    return values;
}

cBattleStats::cBattleStats(const cCardBattle& battle, eTeam team) {
    using enum eBattleStatistic;
    const eTeam enemy = otherTeam(team);
    const cSide own = look(battle, team), other = look(battle, enemy);
    const cPlayer &player = battle.Player(team), &opponent = battle.Player(enemy);
    const cHeroInst &hero = battle.Hero(team), &enemyHero = battle.Hero(enemy);
    Set(AttackPointsTotal, own.Attack);
    Set(EnemyAttackPointsTotal, other.Attack);
    Set(CreatureAbilityPointsTotal, own.Abilities);
    Set(EnemyCreatureAbilityPointsTotal, other.Abilities);
    Set(HealthPointsTotal, hero.Health);
    Set(EnemyHealthPointsTotal, enemyHero.Health);
    Set(ManaTotal, hero.Mana);
    Set(EnemyManaTotal, enemyHero.Mana);
    Set(CreatureHitPointsTotal, own.HitPoints);
    Set(CreatureTotalDamageTaken, own.DamageTaken);
    Set(EnemyCreatureHitPointsTotal, other.HitPoints);
    Set(EnemyCreatureTotalDamageTaken, other.DamageTaken);
    Set(CorpseTotal, own.Corpses);
    Set(EnemyCorpseTotal, other.Corpses);
    Set(GameLost, player.IsDead());
    Set(GameWon, opponent.IsDead());
    Set(CardsInHandTotal, int(player.Hand.size()));
    Set(PlayableCardsInHandTotal, int(std::count_if(player.Hand.begin(), player.Hand.end(), [&](int id) {
            return manager().GetModifiedCardCost(cGlobals::GameData->GetCardDef(id), team) <= hero.Mana;
        })));
    Set(TooManyCards, int(player.Hand.size()) == cConstants::MAX_HAND_SIZE);
    Set(EnemyTooManyCards, int(opponent.Hand.size()) == cConstants::MAX_HAND_SIZE);
    Set(EnemyDeckCardsLeft, opponent.CardsLeftInDeck());
    Set(EnemyCardsInHandTotal, int(opponent.Hand.size()));
    Set(GearTotal, int(battle.GearMgr.GetAllGearForTeam(team).size()));
    Set(GearChargeTotal, own.GearCharges);
    Set(EnemyGearTotal, int(battle.GearMgr.GetAllGearForTeam(enemy).size()));
    Set(EnemyGearChargeTotal, other.GearCharges);
    Set(AbilityChargeTotal, own.Charges);
    Set(FullChargeAbilities, own.FullAbilities);
    Set(EnemyAbilityChargeTotal, other.Charges);
    Set(EnemyFullChargeAbilities, other.FullAbilities);
    Set(WorldCardAvailable, battle.World() != nullptr);
}

double cBattleStats::CalculateScore(const cWeights& weights) const {
    double score = 0;
    for (std::size_t i = 0; i < weights.size(); ++i) score += mStats[i] * weights[i];
    return score;
}
