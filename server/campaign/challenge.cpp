#include "challenge.h"
#include "cDefDataMgr.h"
#include <algorithm>

bool isMet(const cChallengeCondition& condition, const smartfox::cBattleStats& battle) {
    using e = cChallengeCondition;
    const int wanted = condition.Parameter();
    const auto allCards = [&](auto isRight) {
        return std::ranges::all_of(battle.PlayedCards, [&](int id) {
            return cGlobals::GameData->CheckCardDefExists(id) && isRight(cGlobals::GameData->GetCardDef(id));
        });
    };
    const auto isOfType = [=](const cCardDef& card) { return int(card.CardType) == wanted; };
    const auto isOfRarity = [=](const cCardDef& card) { return int(card.Rarity) == wanted; };
    const auto isOfQuorvan = [=](const cCardDef& card) { return int(card.Quorvan) == wanted; };
    const auto hero = [&]() -> const cHeroDef& { return cGlobals::GameData->GetHeroDef(battle.HeroId); };
    const int allDeaths = battle.FriendlyCreaturesKilled + battle.EnemyCreaturesKilled;
    const int mostDeaths = battle.MaxFriendlyCreaturesKilledInATurn + battle.MaxEnemyCreaturesKilledInATurn;

    switch (condition.Condition()) {
    case e::CONDITION_NONE: return true;
    case e::CONDITION_QUORVAN_HERO: return int(hero().Quorvan) == wanted;
    case e::CONDITION_NOT_QUORVAN_HERO: return int(hero().Quorvan) != wanted;
    case e::CONDITION_SPECIFIC_HERO: return battle.HeroId == wanted;
    case e::CONDITION_TIER_HERO: return hero().HeroTier == wanted;
    case e::CONDITION_LOW_TURNS: return battle.Turns <= wanted;
    case e::CONDITION_HIGH_TURNS: return battle.Turns >= wanted;
    case e::CONDITION_NOT_TYPE_CARD: return allCards(std::not_fn(isOfType));
    case e::CONDITION_ONLY_TYPE_CARD: return allCards(isOfType);
    case e::CONDITION_RARITY_CARD: return allCards(isOfRarity);
    case e::CONDITION_NOT_RARITY_CARD: return allCards(std::not_fn(isOfRarity));
    case e::CONDITION_ONLY_QUORVAN_CARD: return allCards(isOfQuorvan);
    case e::CONDITION_NOT_QUORVAN_CARD: return allCards(std::not_fn(isOfQuorvan));
    case e::CONDITION_HIGH_DAMAGE_TURN: return battle.MaxAiDamageTakenInATurn >= wanted;
    case e::CONDITION_HIGH_HEAL_CREATURES: return battle.CreatureHealedAmount >= wanted;
    case e::CONDITION_HIGH_HEAL_HERO: return battle.HealingTaken >= wanted;
    case e::CONDITION_LOW_HERO_DAMAGE: return battle.DamageTaken <= wanted;
    case e::CONDITION_DECK_OUT: return battle.EnemyDeckedOut;
    case e::CONDITION_LOW_MANA_USED: return battle.ManaUsed <= wanted;
    case e::CONDITION_HIGH_CAST_CARDS_TURN: return battle.MaxCardsCastInATurn >= wanted;
    case e::CONDITION_HIGH_ALL_CREATURES_DEAD: return allDeaths >= wanted;
    case e::CONDITION_LOW_ALL_CREATURES_DEAD: return allDeaths <= wanted;
    case e::CONDITION_HIGH_SELF_CREATURES_DEAD: return battle.FriendlyCreaturesKilled >= wanted;
    case e::CONDITION_LOW_SELF_CREATURES_DEAD: return battle.FriendlyCreaturesKilled <= wanted;
    case e::CONDITION_HIGH_ENEMY_CREATURES_DEAD: return battle.EnemyCreaturesKilled >= wanted;
    case e::CONDITION_LOW_ENEMY_CREATURES_DEAD: return battle.EnemyCreaturesKilled <= wanted;
    case e::CONDITION_HIGH_SELF_CREATURES_DEAD_IN_A_TURN: return battle.MaxFriendlyCreaturesKilledInATurn >= wanted;
    case e::CONDITION_LOW_SELF_CREATURES_DEAD_IN_A_TURN: return battle.MaxFriendlyCreaturesKilledInATurn <= wanted;
    case e::CONDITION_HIGH_ENEMY_CREATURES_DEAD_IN_A_TURN: return battle.MaxEnemyCreaturesKilledInATurn >= wanted;
    case e::CONDITION_LOW_ENEMY_CREATURES_DEAD_IN_A_TURN: return battle.MaxEnemyCreaturesKilledInATurn <= wanted;
    // The two highest numbers may be of different turns: in doubt, for the player.
    case e::CONDITION_HIGH_ALL_CREATURES_DEAD_IN_A_TURN: return mostDeaths >= wanted;
    case e::CONDITION_LOW_ALL_CREATURES_DEAD_IN_A_TURN: return mostDeaths <= wanted;
    default: return false;
    }
}
