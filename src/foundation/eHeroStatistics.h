// What the player's record counts for each hero. Keys are texts: many are put together from a prefix and a faction,
// and the data names them.
#pragma once
#include <algorithm>
#include <array>
#include <string_view>

namespace eHeroStatistics {

#define EACH_FACTION(X, family) \
    X(family##_LIGHT) X(family##_DARK) X(family##_ELEMENTAL) X(family##_MYSTICAL) X(family##_ANCIENT) X(family##_ALCHEMY) \
    X(family##_NONE)
#define EACH_FACTION_ALCHEMY_FIRST(X, family) \
    X(family##_LIGHT) X(family##_DARK) X(family##_ELEMENTAL) X(family##_MYSTICAL) X(family##_ALCHEMY) X(family##_ANCIENT) \
    X(family##_NONE)
// The order is that of saved records.
#define RECORDED_STATS(X) \
    X(WINS) X(LOSSES) X(TIES) X(DAMAGE_TAKEN) X(MANA_GAINED) X(CARDS_DRAWN) X(AMOUNT_HEALED) X(LIFE_GAINED) X(CORPSES_REMOVED) \
    X(ABILITY_USED_1) X(ABILITY_USED_2) X(ABILITY_USED_3) \
    EACH_FACTION(X, CREATURE_KILLED) EACH_FACTION_ALCHEMY_FIRST(X, CREATURES_PLAYED) EACH_FACTION(X, SPELLS_PLAYED) \
    EACH_FACTION_ALCHEMY_FIRST(X, GEAR_PLAYED) EACH_FACTION(X, RUNES_PLAYED) EACH_FACTION(X, TOTAL_WINS) \
    X(EARLIEST_TURN_WON_BY) X(DAMAGE_DEALT_BY_CREATURES) X(HERO_DAMAGE_DEALT_BY_CREATURES) X(MAX_SPELLS_CAST_IN_SINGLE_TURN) \
    X(HERO_SPECIFIC_1) X(HERO_SPECIFIC_2) X(HERO_SPECIFIC_3) X(HERO_SPECIFIC_4) X(HERO_SPECIFIC_5)
// Sums of recorded ones, never saved.
#define CALCULATED_STATS(X) \
    X(CARDS_PLAYED_TOTAL) X(GEAR_PLAYED_TOTAL) X(CREATURES_PLAYED_TOTAL) X(RUNES_PLAYED_TOTAL) X(SPELLS_PLAYED_TOTAL) \
    EACH_FACTION_ALCHEMY_FIRST(X, CARDS_PLAYED) \
    X(TOTAL_WINS) X(TOTAL_WINS_LIGHT_ALLIANCE) X(TOTAL_WINS_DARK_ALLIANCE) X(CREATURE_KILLED_TOTAL) X(TOTAL_BATTLES)

#define X(name) inline constexpr std::string_view name = #name;
RECORDED_STATS(X)
CALCULATED_STATS(X)
#undef X
#define X(name) name,
inline constexpr std::array ALL_RECORDED_STATS{RECORDED_STATS(X)};
inline constexpr std::array ALL_CALCULATED_STATS{CALCULATED_STATS(X)};
#undef X
#undef CALCULATED_STATS
#undef RECORDED_STATS
#undef EACH_FACTION_ALCHEMY_FIRST
#undef EACH_FACTION
static_assert(ALL_RECORDED_STATS.size() == 63 && ALL_CALCULATED_STATS.size() == 17);

// Completed with an ability's number from 1 to 3, or with a faction.
inline constexpr std::string_view ABILITY_USED_PREFIX = "ABILITY_USED_", CREATURE_KILLED_PREFIX = "CREATURE_KILLED_",
                                  CREATURES_PLAYED_PREFIX = "CREATURES_PLAYED_", SPELLS_PLAYED_PREFIX = "SPELLS_PLAYED_",
                                  GEAR_PLAYED_PREFIX = "GEAR_PLAYED_", RUNES_PLAYED_PREFIX = "RUNES_PLAYED_",
                                  TOTAL_WINS_PREFIX = "TOTAL_WINS_";

// Challenges of hero stars, the "Type" of a star's parameters. Some are judged when the battle ends,
inline constexpr std::string_view HERO_SPECIFIC_TYPE_WINS_WITH_CARD_TYPE = "winsWithOnlyCards",
                                  HERO_SPECIFIC_TYPE_WIN_IN_TURNS = "winInTurns",
                                  HERO_SPECIFIC_TYPE_HAVE_LIFE_AT_END_OF_BATTLE = "haveLifeAtEndOfBattle",
                                  HERO_SPECIFIC_TYPE_HAVE_MANA_AT_END_OF_BATTLE = "haveManaAtEndOfBattle",
                                  HERO_SPECIFIC_TYPE_MIN_CREATURES_DYING = "winWithLessCreaturesDying",
                                  HERO_SPECIFIC_TYPE_WIN_WITH_EXACTLY_HEALTH = "winWithExactlyHealth";
inline constexpr std::array END_OF_BATTLE_STATS{
    HERO_SPECIFIC_TYPE_WINS_WITH_CARD_TYPE,       HERO_SPECIFIC_TYPE_WIN_IN_TURNS,
    HERO_SPECIFIC_TYPE_HAVE_LIFE_AT_END_OF_BATTLE, HERO_SPECIFIC_TYPE_HAVE_MANA_AT_END_OF_BATTLE,
    HERO_SPECIFIC_TYPE_MIN_CREATURES_DYING,       HERO_SPECIFIC_TYPE_WIN_WITH_EXACTLY_HEALTH};
// some when a turn ends,
inline constexpr std::string_view HERO_SPECIFIC_TYPE_KILL_CREATURES_IN_A_TURN = "killCreaturesInATurn",
                                  HERO_SPECIFIC_TYPE_GAIN_MANA_IN_A_TURN = "gainManaInATurn",
                                  HERO_SPECIFIC_TYPE_GAIN_LIFE_IN_A_TURN = "gainLifeInATurn",
                                  HERO_SPECIFIC_TYPE_DAMAGE_IN_A_TURN = "damageInATurn",
                                  HERO_SPECIFIC_TYPE_HEAL_CREATURES_IN_A_TURN = "healCreaturesForAmountInATurn",
                                  HERO_SPECIFIC_TYPE_DRAW_CARDS_IN_A_TURN = "drawCardsInATurn";
inline constexpr std::array END_TURN_BATTLE_STATS{
    HERO_SPECIFIC_TYPE_KILL_CREATURES_IN_A_TURN, HERO_SPECIFIC_TYPE_GAIN_MANA_IN_A_TURN,
    HERO_SPECIFIC_TYPE_GAIN_LIFE_IN_A_TURN,      HERO_SPECIFIC_TYPE_DAMAGE_IN_A_TURN,
    HERO_SPECIFIC_TYPE_HEAL_CREATURES_IN_A_TURN, HERO_SPECIFIC_TYPE_DRAW_CARDS_IN_A_TURN};
// and the others as soon as they happen.
inline constexpr std::string_view HERO_SPECIFIC_TYPE_KILL_HERO_WITH_ABILITY = "killHeroWithAbility",
                                  HERO_SPECIFIC_TYPE_KILL_ENEMY_CREATURE_HAVING_ABILITY = "killEnemyCreatureHavingAbility",
                                  HERO_SPECIFIC_TYPE_KILL_HERO_WITH_SUBTYPE = "killHeroWithCreatureSubtype",
                                  HERO_SPECIFIC_TYPE_KILL_HERO_BY_CREATURE_WITH_ABILITY = "killHeroByCreatureWithAbility",
                                  HERO_SPECIFIC_TYPE_KILL_HERO_BY_USING_ABILITY_ON_CREATURE = "killHeroByUsingAbilityOnCreature",
                                  HERO_SPECIFIC_TYPE_CREATURE_STATE_CHECK = "creatureStateCheck";

} // namespace eHeroStatistics
