#include "cDeckRules.h"
#include "cGameError.h"
#include "cConstants.h"
#include "cDeckDef.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cRecordReader.h"
#include "iPlayerFacts.h"
#include "json.h"
#include "texts.h"
#include <algorithm>
#include <bit>

namespace {

constexpr int SECOND_FORMS = 5000; // ids above are second forms of the card with an id that much lower

const cCardDef& cardOf(int id) { return cGlobals::GameData->GetCardDef(id); }

template<class Test> int countCards(const cDeckRules::cCards& cards, Test isCounted) {
    return int(std::ranges::count_if(cards, isCounted, cardOf));
}

} // namespace

cDeckRules::cDeckRules(const cJson& object) {
    std::string heroQuorvan;
    std::vector<int> rarities;
    cRecordReader(object, "cDeckRules")
        .Need("DefId", DefId)
        .Need("Comment", Comment)
        .Need("MinDeckSize", MinDeckSize)
        .Need("MaxDeckSize", MaxDeckSize)
        .Need("MinManaCardCost", MinManaCardCost)
        .Need("MaxManaCardCost", MaxManaCardCost)
        .Need("MaxCreatureCards", MaxCreatureCards)
        .Need("MaxSpellCards", MaxSpellCards)
        .Need("MaxGearCards", MaxGearCards)
        .Need("MaxRuneCards", MaxRuneCards)
        .Need("MaxNumUnalignedCards", MaxNumUnalignedCards)
        .Need("MaxCopiesOfSingleCard", MaxCopiesOfSingleCard)
        .Need("AllianceOnlyCards", AllianceOnlyCards)
        .Need("QuorvanOnlyCards", QuorvanOnlyCards)
        .Need("SpecificHero", SpecificHero)
        .Need("HeroQuorvan", heroQuorvan)
        .Need("HeroAbilitiesEnabled", HeroAbilitiesEnabled)
        .Need("HeroHPOverride", HeroHPOverride)
        .Need("LifeOffset", HeroHealthOffset)
        .Need("HeroManaOverride", HeroManaOverride)
        .Need("ManaOffset", HeroManaOffset)
        .Need("MaxRarities", rarities)
        .Need("BannedCards", BannedCards)
        .Need("MaxQuorvans", MaxQuorvans)
        .May("AllowedSetDefIds", AllowedSetDefIds);
    HeroQuorvan = quorvanFromText(toUpper(heroQuorvan));
    if (HeroQuorvan == NO_QUORVAN && !heroQuorvan.empty()) throw cGameError("A deck rule asks for an unknown faction", {{"HeroQuorvan", heroQuorvan}});
    std::copy_n(rarities.begin(), std::min(rarities.size(), MaxRarities.size()), MaxRarities.begin());
}

cDeckValidationResult cDeckRules::IsDeckValid(const cDeckDef& deck) const {
    using enum cDeckValidationResult::eResult;
    if (isLocalPlayerAdmin()) return {};
    if (int(deck.Deck.size()) < MinDeckSize) return {INVALID_DECK_NOT_ENOUGH_CARDS};
    if (int(deck.Deck.size()) > MaxDeckSize) return {INVALID_DECK_TOO_MANY_CARDS};
    if (!IsHeroValid(deck.HeroId)) {
        if (SpecificHero == -1) return {INVALID_HERO, {{"HeroId", deck.HeroId}}};
        return {INVALID_SPECIFIC_HERO, {{"RequiredHeroName", L("hero_" + std::to_string(SpecificHero) + "_name")}}};
    }
    if (MaxQuorvans != -1 && CountQuorvansinDeck(deck.Deck, deck.HeroId) > MaxQuorvans) return {INVALID_TOO_MANY_QUORVANS};
    for (const int card : deck.Deck)
        if (const auto result = IsCardValid(card, deck.Deck, deck.HeroId); !result.IsValid()) return result;
    if (MaxNumUnalignedCards != -1 && CountUnaligned(deck.Deck) > MaxNumUnalignedCards) return {INVALID_CARD_TOO_MANY_UNALIGNED};
    return {};
}

bool cDeckRules::IsHeroValid(int heroId) const {
    if (isLocalPlayerAdmin()) return true;
    const cHeroDef& hero = cGlobals::GameData->GetHeroDef(heroId);
    if (SpecificHero != -1 && SpecificHero != heroId) return false;
    int stars = 0; // the local player's, whoever owns the deck
    for (int ability = 1; cGlobals::PlayerFacts && ability <= cConstants::HERO_ABILITIES; ++ability)
        stars += cGlobals::PlayerFacts->GetUpgradeLevelForAbility(heroId, ability);
    if (stars > MaxHeroStars) return false;
    return HeroQuorvan == NO_QUORVAN || hero.Quorvan == HeroQuorvan;
}

cDeckValidationResult cDeckRules::IsCardValid(int cardId, const cCards& cards, int heroId, bool adding) const {
    using enum cDeckValidationResult::eResult;
    if (isLocalPlayerAdmin()) return {};
    const cCardDef& card = cardOf(cardId);
    const cHeroDef& hero = cGlobals::GameData->GetHeroDef(heroId);
    const int added = adding ? 1 : 0;
    const cJson named{{"CardId", cardId}};

    if (card.Rarity < eRarities::COMMON || card.Rarity > eRarities::LEGENDARY) return {ERROR, {{"CardId", card.CardName}}};
    const int ofRarity = MaxRarities[std::size_t(card.Rarity)];
    if (ofRarity == 0) return {INVALID_CARD_RARITY, {{"Rarity", int(card.Rarity)}}};
    if (MaxCopiesOfSingleCard > -1 && CountCardsInDeckWithDefId(cards, cardId) > MaxCopiesOfSingleCard - added)
        return {INVALID_CARD_TOO_MANY_COPIES, {{"CardName", card.CardNameLocalized()}}};
    if (ofRarity > -1 && CountCardsInDeckWithRarity(cards, card.Rarity) > ofRarity - added)
        return {INVALID_CARD_TOO_MANY_AT_RARITY, {{"Rarity", textOf(card.Rarity)}}};
    for (const cKindLimit& kind : KindLimits())
        if (kind.Limit != -1 && CountCardsInDeckWithType(cards, kind.Kind) > kind.Limit - added) return {kind.Code};

    if (!IsQuorvanAllowed(card, hero)) return {INVALID_CARD_WRONG_QUORVAN, named};
    if (!IsAllianceAllowed(card, hero)) return {INVALID_CARD_ALLIANCE_ONLY, named};
    if (!IsManaCostAllowed(card)) return {INVALID_CARD_MANA_COST, named};
    if (!IsSetAllowed(card)) return {INVALID_CARD_WRONG_SET, named};
    if (IsBanned(cardId)) return {INVALID_BANNED_CARD, named};
    return {};
}

// ---------------------------------------------------------------- the single limits

// A card's first form counts with its second one, but not the other way round.
int cDeckRules::CountCardsInDeckWithDefId(const cCards& cards, int id) {
    return int(
        std::ranges::count_if(cards, [=](int card) { return card == id || (id > SECOND_FORMS && card == id - SECOND_FORMS); }));
}

int cDeckRules::CountCardsInDeckWithRarity(const cCards& cards, eRarities rarity) {
    return countCards(cards, [=](const cCardDef& card) { return card.Rarity == rarity; });
}

int cDeckRules::CountCardsInDeckWithType(const cCards& cards, eCardType kind) {
    return countCards(cards, [=](const cCardDef& card) { return card.CardType == kind; });
}

int cDeckRules::CountUnaligned(const cCards& cards) {
    return countCards(cards, [](const cCardDef& card) { return card.Quorvan == NONE; });
}

std::array<cDeckRules::cKindLimit, 4> cDeckRules::KindLimits() const {
    using enum cDeckValidationResult::eResult;
    return {{{eCardType::CREATURE, MaxCreatureCards, INVALID_CARD_TOO_MANY_CREATURES, "max_creatures"},
             {eCardType::SPELL, MaxSpellCards, INVALID_CARD_TOO_MANY_SPELLS, "max_spells"},
             {eCardType::GEAR, MaxGearCards, INVALID_CARD_TOO_MANY_GEAR, "max_gear"},
             {eCardType::WORLD, MaxRuneCards, INVALID_CARD_TOO_MANY_RUNES, "max_runes"}}};
}

bool cDeckRules::IsQuorvanAllowed(const cCardDef& card, const cHeroDef& hero) const {
    return !QuorvanOnlyCards || card.Quorvan == hero.Quorvan || card.Quorvan == NONE;
}

// Unaligned cards belong to unaligned heroes alone.
bool cDeckRules::IsAllianceAllowed(const cCardDef& card, const cHeroDef& hero) const {
    if (!AllianceOnlyCards) return true;
    for (const cQuorvans alliance : {GOOD_ALLIANCE, EVIL_ALLIANCE})
        if (contains(alliance, hero.Quorvan)) return contains(alliance, card.Quorvan);
    return card.Quorvan == NONE;
}

bool cDeckRules::IsManaCostAllowed(const cCardDef& card) const {
    return (MinManaCardCost == -1 || card.ManaCost >= MinManaCardCost) &&
           (MaxManaCardCost == -1 || card.ManaCost <= MaxManaCardCost);
}

bool cDeckRules::IsSetAllowed(const cCardDef& card) const {
    if (AllowedSetDefIds.empty()) return true;
    const cExpansionDef* set = cGlobals::GameData->GetExpansionDefFromCardDef(card.DefId);
    return set && std::ranges::count(AllowedSetDefIds, set->DefId) > 0;
}

bool cDeckRules::IsBanned(int cardId) const { return std::ranges::count(BannedCards, cardId) > 0; }

// ---------------------------------------------------------------- factions

int cDeckRules::CountQuorvansinDeck(const cCards& cards, int heroId) {
    cQuorvans found = setOf({cGlobals::GameData->GetHeroDef(heroId).Quorvan});
    for (const int card : cards) found |= setOf({cardOf(card).Quorvan});
    return std::popcount(found & ~setOf({NONE}));
}

std::vector<std::string> cDeckRules::getDeckQuorvans(const cDeckDef* deck) {
    std::vector<std::string> names;
    const auto add = [&](eQuorvans quorvan) {
        const std::string name = toLower(textOf(quorvan));
        if (quorvan != NONE && !name.empty() && std::ranges::count(names, name) == 0) names.push_back(name);
    };
    if (!deck) return names;
    add(cGlobals::GameData->GetHeroDef(deck->HeroId).Quorvan);
    for (const int card : deck->Deck) add(cardOf(card).Quorvan);
    return names;
}
