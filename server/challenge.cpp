#include "challenge.h"
#include "cDefDataMgr.h"
#include <algorithm>

namespace {
// What the client counts in a battle, by its place in the list.
enum eStatistic : std::size_t {
    HERO, TURNS, MANA_USED, HERO_DAMAGE, HERO_HEALING, ABILITIES_USED, CARDS_DRAWN, BEST_DAMAGE_IN_A_TURN, OWN_DEATHS, ENEMY_DEATHS,
    CREATURE_HEALING, PLAYED_CARDS, ENEMY_DECKED_OUT, MOST_CARDS_IN_A_TURN, MOST_OWN_DEATHS_IN_A_TURN, MOST_ENEMY_DEATHS_IN_A_TURN
};
}

bool isMet(const cChallengeCondition& condition, const cJson& statistics) {
    using e = cChallengeCondition;
    const int wanted = condition.Parameter();
    const auto number = [&](eStatistic which) { return asInt(member(statistics, which)); };
    const auto allCards = [&](auto isRight) {
        return std::ranges::all_of(asInts(member(statistics, PLAYED_CARDS)), [&](int id) {
            return cGlobals::GameData->CheckCardDefExists(id) && isRight(cGlobals::GameData->GetCardDef(id));
        });
    };
    const auto isOfType = [=](const cCardDef& card) { return int(card.CardType) == wanted; };
    const auto isOfRarity = [=](const cCardDef& card) { return int(card.Rarity) == wanted; };
    const auto isOfQuorvan = [=](const cCardDef& card) { return int(card.Quorvan) == wanted; };
    const auto hero = [&]() -> const cHeroDef& { return cGlobals::GameData->GetHeroDef(number(HERO)); };
    const int allDeaths = number(OWN_DEATHS) + number(ENEMY_DEATHS);
    const int mostDeaths = number(MOST_OWN_DEATHS_IN_A_TURN) + number(MOST_ENEMY_DEATHS_IN_A_TURN);

    switch (condition.Condition()) {
    case e::CONDITION_NONE: return true;
    case e::CONDITION_QUORVAN_HERO: return int(hero().Quorvan) == wanted;
    case e::CONDITION_NOT_QUORVAN_HERO: return int(hero().Quorvan) != wanted;
    case e::CONDITION_SPECIFIC_HERO: return number(HERO) == wanted;
    case e::CONDITION_TIER_HERO: return hero().HeroTier == wanted;
    case e::CONDITION_LOW_TURNS: return number(TURNS) <= wanted;
    case e::CONDITION_HIGH_TURNS: return number(TURNS) >= wanted;
    case e::CONDITION_NOT_TYPE_CARD: return allCards(std::not_fn(isOfType));
    case e::CONDITION_ONLY_TYPE_CARD: return allCards(isOfType);
    case e::CONDITION_RARITY_CARD: return allCards(isOfRarity);
    case e::CONDITION_NOT_RARITY_CARD: return allCards(std::not_fn(isOfRarity));
    case e::CONDITION_ONLY_QUORVAN_CARD: return allCards(isOfQuorvan);
    case e::CONDITION_NOT_QUORVAN_CARD: return allCards(std::not_fn(isOfQuorvan));
    case e::CONDITION_HIGH_DAMAGE_TURN: return number(BEST_DAMAGE_IN_A_TURN) >= wanted;
    case e::CONDITION_HIGH_HEAL_CREATURES: return number(CREATURE_HEALING) >= wanted;
    case e::CONDITION_HIGH_HEAL_HERO: return number(HERO_HEALING) >= wanted;
    case e::CONDITION_LOW_HERO_DAMAGE: return number(HERO_DAMAGE) <= wanted;
    case e::CONDITION_DECK_OUT: return asFlag(member(statistics, ENEMY_DECKED_OUT));
    case e::CONDITION_LOW_MANA_USED: return number(MANA_USED) <= wanted;
    case e::CONDITION_HIGH_CAST_CARDS_TURN: return number(MOST_CARDS_IN_A_TURN) >= wanted;
    case e::CONDITION_HIGH_ALL_CREATURES_DEAD: return allDeaths >= wanted;
    case e::CONDITION_LOW_ALL_CREATURES_DEAD: return allDeaths <= wanted;
    case e::CONDITION_HIGH_SELF_CREATURES_DEAD: return number(OWN_DEATHS) >= wanted;
    case e::CONDITION_LOW_SELF_CREATURES_DEAD: return number(OWN_DEATHS) <= wanted;
    case e::CONDITION_HIGH_ENEMY_CREATURES_DEAD: return number(ENEMY_DEATHS) >= wanted;
    case e::CONDITION_LOW_ENEMY_CREATURES_DEAD: return number(ENEMY_DEATHS) <= wanted;
    case e::CONDITION_HIGH_SELF_CREATURES_DEAD_IN_A_TURN: return number(MOST_OWN_DEATHS_IN_A_TURN) >= wanted;
    case e::CONDITION_LOW_SELF_CREATURES_DEAD_IN_A_TURN: return number(MOST_OWN_DEATHS_IN_A_TURN) <= wanted;
    case e::CONDITION_HIGH_ENEMY_CREATURES_DEAD_IN_A_TURN: return number(MOST_ENEMY_DEATHS_IN_A_TURN) >= wanted;
    case e::CONDITION_LOW_ENEMY_CREATURES_DEAD_IN_A_TURN: return number(MOST_ENEMY_DEATHS_IN_A_TURN) <= wanted;
    // The two highest numbers may be of different turns: in doubt, for the player.
    case e::CONDITION_HIGH_ALL_CREATURES_DEAD_IN_A_TURN: return mostDeaths >= wanted;
    case e::CONDITION_LOW_ALL_CREATURES_DEAD_IN_A_TURN: return mostDeaths <= wanted;
    default: return false;
    }
}
