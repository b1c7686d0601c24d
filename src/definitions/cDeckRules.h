// The limits that a deck must keep in one mode of the game, and what battles under them change.
#pragma once
#include "cCardDef.h"
#include "json.h"
#include <array>
#include <vector>

struct cDeckDef;
struct cHeroDef;

struct cDeckValidationResult {
    enum eResult {
        ERROR,                                          // the card has no rarity that decks may hold
        VALID,
        INVALID_HERO,
        INVALID_CARD_RARITY,
        INVALID_CARD_TOO_MANY_COPIES,
        INVALID_CARD_TOO_MANY_AT_RARITY,
        INVALID_CARD_WRONG_QUORVAN,
        INVALID_DECK_NOT_ENOUGH_CARDS,
        INVALID_DECK_TOO_MANY_CARDS,
        INVALID_CARD_MANA_COST,
        INVALID_CARD_ALLIANCE_ONLY,
        INVALID_CARD_TOO_MANY_UNALIGNED,
        INVALID_SPECIFIC_HERO,
        INVALID_CARD_TOO_MANY_CREATURES,
        INVALID_CARD_TOO_MANY_SPELLS,
        INVALID_CARD_TOO_MANY_GEAR,
        INVALID_CARD_TOO_MANY_RUNES,
        INVALID_CARD_WRONG_SET,
        INVALID_BANNED_CARD,
        INVALID_TOO_MANY_QUORVANS
    };
    eResult Result = VALID;
    cJson Data = cJson::object();                       // what the message for the player names
    bool IsValid() const { return Result == VALID; }
};

class cDeckRules {
public:
    static constexpr std::string_view BROKEN_RULE_TEXT_COLOR = "FF0000", RULE_TEXT_COLOR = "000000";
    using cCards = std::vector<int>;                    // card ids, one entry a copy

    cDeckRules() = default;                             // no limits but the deck's size: tests set their own
    explicit cDeckRules(const cJson& object);

    // An administrator passes every check.
    cDeckValidationResult IsDeckValid(const cDeckDef& deck) const;
    // One card of a list of cards, or one that is about to be added to it.
    cDeckValidationResult IsCardValid(int cardId, const cCards& cards, int heroId, bool adding = false) const;
    bool IsHeroValid(int heroId) const;

    static int CountCardsInDeckWithDefId(const cCards& cards, int id);
    static int CountCardsInDeckWithRarity(const cCards& cards, eRarities rarity);
    static int CountCardsInDeckWithType(const cCards& cards, eCardType kind);
    static int CountUnaligned(const cCards& cards);
    static int CountQuorvansinDeck(const cCards& cards, int heroId);            // NONE is no faction
    static std::vector<std::string> getDeckQuorvans(const cDeckDef* deck);      // in lower case
    // The limits as rich text, those that the deck breaks in red.
    std::string GetFormattedRules(const cDeckDef* deck = nullptr) const;

    // Limits are -1 for none, except the deck's size: a largest size of -1 refuses every deck.
    int DefId = -1;
    std::string Comment;
    int MinDeckSize = 0, MaxDeckSize = 60;
    int MinManaCardCost = -1, MaxManaCardCost = -1;
    int MaxCreatureCards = -1, MaxSpellCards = -1, MaxGearCards = -1, MaxRuneCards = -1;
    int MaxNumUnalignedCards = -1, MaxCopiesOfSingleCard = -1, MaxQuorvans = -1;
    std::array<int, RARITY_TEXTS.size()> MaxRarities{-1, -1, -1, -1, -1};       // 0 forbids the rarity
    bool AllianceOnlyCards = false, QuorvanOnlyCards = false;
    int SpecificHero = -1;
    eQuorvans HeroQuorvan = NO_QUORVAN;                 // the faction that the hero must have
    int MaxHeroStars = 99;
    cCards BannedCards;
    std::vector<int> AllowedSetDefIds;                  // empty for all

    // Both heroes of a battle under the rule.
    bool HeroAbilitiesEnabled = true;
    int HeroHPOverride = -1, HeroManaOverride = -1;
    int HeroHealthOffset = 0, HeroManaOffset = 0;

private:
    struct cKindLimit {
        eCardType Kind;
        int Limit;
        cDeckValidationResult::eResult Code;
        std::string_view TextKey;
    };
    std::array<cKindLimit, 4> KindLimits() const;
    bool IsQuorvanAllowed(const cCardDef& card, const cHeroDef& hero) const;
    bool IsAllianceAllowed(const cCardDef& card, const cHeroDef& hero) const;
    bool IsManaCostAllowed(const cCardDef& card) const;
    bool IsSetAllowed(const cCardDef& card) const;
    bool IsBanned(int cardId) const;
    std::string RaritiesText() const;
    std::string ManaCostText() const;
};

// One sentence on the decks of guild wars.
struct cWarDeckRules {
    cWarDeckRules();
    std::string RulesDescription;
};
