// The closed vocabularies of the game: numbers inside, texts only in data, logs, state text and messages.
#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <string_view>

// A set of values of one vocabulary, a bit each.
template<class E> constexpr std::uint64_t setOf(std::initializer_list<E> names) {
    std::uint64_t bits = 0;
    for (E n : names) bits |= std::uint64_t{1} << int(n);
    return bits;
}
template<class E> constexpr bool contains(std::uint64_t bits, E name) { return bits >> int(name) & 1; }

// The text of a value, and the value of a text; `missing` for a text that no value has.
template<class E, std::size_t N> constexpr std::string_view textOf(const std::array<std::string_view, N>& texts, E value) {
    return std::size_t(value) < N ? texts[std::size_t(value)] : std::string_view{};
}
template<class E, std::size_t N>
constexpr E valueOf(const std::array<std::string_view, N>& texts, std::string_view text, E missing) {
    for (std::size_t i = 0; i < N; ++i)
        if (texts[i] == text) return E(i);
    return missing;
}

// ------------------------------------------------------------------ sides and slots
enum class eTeam : std::int8_t { None = -1, T0, T1 };   // None: both, any or no team, as the command says
inline constexpr std::array TEAMS{eTeam::T0, eTeam::T1};
constexpr eTeam otherTeam(eTeam t) { return t == eTeam::T0 ? eTeam::T1 : t == eTeam::T1 ? eTeam::T0 : eTeam::None; }
inline constexpr int CREATURE_SLOTS = 3;

struct cSlotPos {                       // one argument instead of two integers that can change places
    eTeam Team = eTeam::None;
    int Slot = -1;
    friend constexpr bool operator==(const cSlotPos&, const cSlotPos&) = default;
};

// ------------------------------------------------------------------ creature abilities, status effects and stats
// The 36 names of ALL_ABILITIES in their order, then the three stats: hooks and parameters mix them.
#define ABILITY_NAMES(X) \
    X(HASTE) X(FLYING) X(PIERCE) X(DUST) X(RANGED) X(TIMID) X(REASSEMBLE) X(UNBLOCKABLE) X(ARMOR) X(VOLATILE) \
    X(REGEN) X(RESIST) X(SPLASH) X(INTIMIDATE) X(SLOW) X(POISONED) X(WEAKENED) X(TRAMPLE) X(TRIBUTE) \
    X(CORPSECRAFT) X(BLESSED) X(CURSED) X(PACIFIED) X(ATTACKUP) X(SUPPORT) X(IMMOBILE) X(ALLEGIANT) X(PURESOUL) \
    X(MANACYCLE) X(INVOKED) X(BURN) X(RECYCLE) X(IMMOLATE) X(POLYMORPHED) X(INDESTRUCTIBLE) X(DOOMED) \
    X(HEALTH) X(ATTACK) X(MANACOST)
enum class eAbilities : std::uint8_t {
#define X(name) name,
    ABILITY_NAMES(X)
#undef X
    NO_ABILITY                          // a text that matches nothing
};
inline constexpr std::array<std::string_view, 39> ABILITY_TEXTS{
#define X(name) #name,
    ABILITY_NAMES(X)
#undef X
};
inline constexpr int ALL_ABILITIES = 36;                // eAbilities 0 to 35
constexpr eAbilities abilityFromText(std::string_view text) { return valueOf(ABILITY_TEXTS, text, eAbilities::NO_ABILITY); }
constexpr std::string_view textOf(eAbilities name) { return textOf(ABILITY_TEXTS, name); }

using enum eAbilities;
// Random picks and saved bits depend on the order of these lists.
inline constexpr std::array ALL_POSITIVE_ABILITIES{
    HASTE, FLYING, PIERCE, DUST, RANGED, REASSEMBLE, UNBLOCKABLE, ARMOR, VOLATILE, REGEN, RESIST, SPLASH,
    INTIMIDATE, TRAMPLE, ALLEGIANT, PURESOUL, MANACYCLE, INVOKED, BURN, RECYCLE, INDESTRUCTIBLE, SUPPORT, CORPSECRAFT};
inline constexpr std::array ALL_STATUS_EFFECTS{
    POISONED, SLOW, WEAKENED, BLESSED, CURSED, PACIFIED, ATTACKUP, IMMOBILE, POLYMORPHED, TIMID, IMMOLATE, DOOMED};
inline constexpr std::array ALL_STATUS_EFFECTS_NEGATIVE{
    POISONED, SLOW, WEAKENED, CURSED, PACIFIED, IMMOBILE, POLYMORPHED, TIMID, IMMOLATE, DOOMED};
inline constexpr std::array ALL_STATUS_EFFECTS_POSITIVE{BLESSED, ATTACKUP};
inline constexpr auto STATUS_EFFECTS = setOf({POISONED, SLOW, WEAKENED, BLESSED, CURSED, PACIFIED, ATTACKUP, IMMOBILE,
                                             POLYMORPHED, TIMID, IMMOLATE, DOOMED});
inline constexpr auto NEGATIVE_EFFECTS = STATUS_EFFECTS & ~setOf({BLESSED, ATTACKUP});
inline constexpr auto BOOLEAN_ABILITIES = setOf({HASTE, FLYING, PIERCE, DUST, RANGED, TIMID, UNBLOCKABLE, TRAMPLE, CORPSECRAFT,
                                                PACIFIED, IMMOBILE, ALLEGIANT, PURESOUL, INVOKED, INDESTRUCTIBLE, DOOMED, SUPPORT});

// Bits that leave the process, by place in these lists: 0 for a name that has none.
template<std::size_t N> constexpr std::uint32_t bitIn(const std::array<eAbilities, N>& order, eAbilities name) {
    for (std::size_t i = 0; i < N; ++i)
        if (order[i] == name) return std::uint32_t{1} << i;
    return 0;
}
constexpr std::uint32_t abilityStatisticBit(eAbilities name) {      // keywords, in hero statistics
    return bitIn(std::array{HASTE, FLYING, PIERCE, DUST, RANGED, REASSEMBLE, UNBLOCKABLE, ARMOR, VOLATILE, REGEN, RESIST,
                            SPLASH, INTIMIDATE, TRAMPLE, TRIBUTE, CORPSECRAFT, ALLEGIANT, PURESOUL, MANACYCLE, INVOKED,
                            BURN, RECYCLE}, name);
}
constexpr std::uint32_t statusStatisticBit(eAbilities name) { return bitIn(ALL_STATUS_EFFECTS, name); }     // likewise
// Tips that the player has seen, in two words of the record.
inline constexpr std::array GAME_TIPS_ABILITIES_FLAGS_1{
    HASTE, FLYING, PIERCE, DUST, RANGED, PACIFIED, REASSEMBLE, UNBLOCKABLE, ARMOR, VOLATILE, REGEN, RESIST, SPLASH, INTIMIDATE,
    SLOW, POISONED, WEAKENED, TRAMPLE, TRIBUTE, CORPSECRAFT, BLESSED, CURSED, TIMID, ATTACKUP, IMMOBILE, POLYMORPHED, ALLEGIANT,
    PURESOUL, MANACYCLE, INVOKED, BURN, RECYCLE};
inline constexpr std::array GAME_TIPS_ABILITIES_FLAGS_2{IMMOLATE, INDESTRUCTIBLE, SUPPORT, DOOMED};

// ------------------------------------------------------------------ cards
enum class eQuorvans : std::uint8_t { ANCIENT, MYSTICAL, LIGHT, NONE, DARK, ELEMENTAL, ALCHEMY, NO_QUORVAN };   // display order
inline constexpr std::array<std::string_view, 7> QUORVAN_TEXTS{"ANCIENT", "MYSTICAL", "LIGHT", "NONE", "DARK", "ELEMENTAL", "ALCHEMY"};
constexpr eQuorvans quorvanFromText(std::string_view text) { return valueOf(QUORVAN_TEXTS, text, eQuorvans::NO_QUORVAN); }
constexpr std::string_view textOf(eQuorvans q) { return textOf(QUORVAN_TEXTS, q); }
using cQuorvans = std::uint64_t;                        // a set of factions; "ALL" is every bit
using enum eQuorvans;
inline constexpr cQuorvans ALL_QUORVANS = 0x7f;
inline constexpr cQuorvans GOOD_ALLIANCE = setOf({ANCIENT, MYSTICAL, LIGHT}), EVIL_ALLIANCE = setOf({DARK, ELEMENTAL, ALCHEMY});
constexpr eQuorvans opposingQuorvan(eQuorvans q) {      // NO_QUORVAN where there is none
    constexpr std::array opposing{ALCHEMY, ELEMENTAL, DARK, NO_QUORVAN, LIGHT, MYSTICAL, ANCIENT, NO_QUORVAN};
    return opposing[std::size_t(q)];
}

enum class eCardType : std::uint8_t { CREATURE, SPELL, GEAR, WORLD, UNKNOWN };
inline constexpr std::array<std::string_view, 4> CARD_TYPE_TEXTS{"CREATURE", "SPELL", "GEAR", "WORLD"};
constexpr eCardType cardTypeFromText(std::string_view text) { return valueOf(CARD_TYPE_TEXTS, text, eCardType::UNKNOWN); }
constexpr std::string_view textOf(eCardType type) { return textOf(CARD_TYPE_TEXTS, type); }
using cCardTypes = std::uint64_t;                       // a set of kinds
inline constexpr cCardTypes ALL_CARD_TYPES = 0xf;

enum class eRarities : std::int8_t { TOKEN = -1, COMMON, UNCOMMON, RARE, EPIC, LEGENDARY, UNKNOWN };
inline constexpr std::array<std::string_view, 5> RARITY_TEXTS{"COMMON", "UNCOMMON", "RARE", "EPIC", "LEGENDARY"};
constexpr eRarities rarityFromText(std::string_view text) {
    return text == "TOKEN" ? eRarities::TOKEN : valueOf(RARITY_TEXTS, text, eRarities::UNKNOWN);
}
constexpr std::string_view textOf(eRarities r) { return r == eRarities::TOKEN ? "TOKEN" : textOf(RARITY_TEXTS, r); }

// ------------------------------------------------------------------ battle rules
enum class eDamageTypes : std::uint8_t { PHYSICAL, MAGICAL, UNAVOIDABLE, DESTROY, SPECIAL_HALF, HEAL, NO_DAMAGE };
inline constexpr std::array<std::string_view, 6> DAMAGE_TYPE_TEXTS{"PHYSICAL", "MAGICAL", "UNAVOIDABLE", "DESTROY", "SPECIAL_HALF", "HEAL"};
constexpr std::string_view textOf(eDamageTypes type) { return textOf(DAMAGE_TYPE_TEXTS, type); }
constexpr eDamageTypes damageTypeFromText(std::string_view text) { return valueOf(DAMAGE_TYPE_TEXTS, text, eDamageTypes::NO_DAMAGE); }
using enum eDamageTypes;

enum class eAreaOfEffect : std::uint8_t {
    SINGLETARGET, OPPOSITE, CROSS, ADJACENT, RANDOMFROMTEAM, RANDOMSLOTFROMTEAM, RANDOMCREATUREORHEROFROMTEAM,
    RANDOMALL, RANDOMOTHERCREATURE, ALL, TEAM, ALLOTHER, OWN_OPPOSED_SLOTS
};
using enum eAreaOfEffect;

enum class eSpellTargets : std::uint8_t { HERO, CREATURE, CREATUREORHERO, CREATUREORGEAR, GEAR, CORPSE, CREATURE_SLOT, AOE_SLOT, HERO_ABILITY };
enum class eTargetTeam : std::uint8_t { FRIENDLY, ENEMY, EITHER, BOTH };
using enum eTargetTeam;

enum class ePhase : std::uint8_t { None, Start, Main, Cleanup, Attack, End };
inline constexpr std::array<std::string_view, 6> PHASE_TEXTS{"", "Start", "Main", "Cleanup", "Attack", "End"};
constexpr std::string_view textOf(ePhase phase) { return textOf(PHASE_TEXTS, phase); }

enum class eBattleCastingModes : std::uint8_t { BEGINNER = 1, ADVANCED = 2 };

// ------------------------------------------------------------------ economy
enum class eCurrencyType : std::uint8_t { CURRENCY_ONE, CURRENCY_TWO, CURRENCY_HONOR, CURRENCY_TOURNAMENT_CREDIT };  // coins, gems
enum class eCampaignBattleMode : std::uint8_t { NORMAL, HARD, INSANE };
enum class eTutorials : std::uint8_t { BUYING_PACKS };  // those that the server keeps track of

// Statistics that a portal is told of.
namespace ePortalAchievements {
inline constexpr std::string_view ACHIEVEMENTS_EARNED = "achievements_earned", FOIL_CARDS_COLLECTED = "number_of_foils",
                                  CARDS_COLLECTED = "total_cards_collected", UNIQUE_CARDS_COLLECTED = "total_unique_cards_collected",
                                  TOTAL_HERO_STARS_COLLECTED = "total_hero_stars", TOTAL_WINS = "total_wins";
}
// Events that the operator's log is sent.
namespace eLogDataTypes {
inline constexpr std::string_view ASSET_LOAD_BEGIN = "ASSET_LOAD_BEGIN", ASSET_LOAD_END = "ASSET_LOAD_END",
                                  REGISTER_STARTED = "REGISTER_STARTED";
}

// ------------------------------------------------------------------ display
// Percent of a card's full size.
enum eCardScale {
    CARD_SCALE_OPPONENT_DISCARD = 15, CARD_SCALE_TINY = 18, CARD_SCALE_DISCARD = 20, CARD_SCALE_STARTER = 38, CARD_SCALE_SMALL = 43,
    CARD_SCALE_HALF = 50, CARD_SCALE_MEDIUM = 54, CARD_SIZE_HAND = 54, CARD_SCALE_SINGLE = 75, CARD_SCALE_LARGE = 78,
    CARD_SCALE_FULLSIZE = 100
};
enum eHeroScale { HERO_SCALE_FULLSIZE = 100 };
