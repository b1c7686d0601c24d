/*
 * Turns the limits of a deck rule into coloured lines of markup and marks those that a given deck
 * breaks. GetFormattedRules takes the limits in a fixed order, leaves out the ones that are
 * switched off, mostly by the value -1, and passes the text of each remaining one to a small
 * helper together with the answer to whether the deck breaks it. Card ids become definitions
 * through the global data manager, which must be in place before this code or the constructor of
 * cWarDeckRules runs.
 */
#include "cConstants.h"
#include "cDeckDef.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "texts.h"
#include <algorithm>

namespace {

constexpr int USUAL_COPIES = 4; // not worth a line

std::string ruleText(std::string_view key) { return L("deck_manager_rules_popup_rule_" + std::string(key)); }
std::string ruleText(std::string_view key, int amount) { return replaceFirst(ruleText(key), "[amount]", std::to_string(amount)); }

template<class List, class Text> std::string joined(const List& list, std::string_view separator, Text textFor) {
    std::string text;
    // The separator goes in front of an entry, and only once there is text, so neither end of the
    // result gets one.
    for (const auto& entry : list) (text.empty() ? text : text.append(separator)) += textFor(entry);
    return text;
}

int mostCopies(const cDeckRules::cCards& cards) {
    int most = 0;
    // A card held three times is counted three times over with the same result, which does no harm
    // to a maximum. An empty deck gives 0.
    for (const int card : cards) most = std::max(most, cDeckRules::CountCardsInDeckWithDefId(cards, card));
    return most;
}

bool hasTooManyOfSomeRarity(const cDeckRules::cCards& cards, const cDeckRules& rules) {
    for (std::size_t i = 0; i < rules.MaxRarities.size(); ++i) {
        const int most = rules.MaxRarities[i];
        // The place in MaxRarities is the number of the rarity. A limit of 0 is a real one and
        // forbids the rarity, while -1 means no limit.
        if (most > -1 && cDeckRules::CountCardsInDeckWithRarity(cards, eRarities(i)) > most) return true;
    }
    return false;
}

} // namespace

std::string cDeckRules::RaritiesText() const {
    std::vector<std::string> limits;
    for (std::size_t i = 0; i < MaxRarities.size(); ++i)
        if (MaxRarities[i] != -1) limits.push_back(ruleText("max_rarities_" + toLower(RARITY_TEXTS[i]), MaxRarities[i]));
    return ruleText("max_rarities") + " " + joined(limits, ", ", std::identity());
}

std::string cDeckRules::ManaCostText() const {
    std::vector<std::string> limits;
    if (MinManaCardCost != -1) limits.push_back(ruleText("mana_cost_min", MinManaCardCost));
    if (MaxManaCardCost != -1) limits.push_back(ruleText("mana_cost_max", MaxManaCardCost));
    return ruleText("mana_cost") + " " + joined(limits, ", ", std::identity());
}

std::string cDeckRules::GetFormattedRules(const cDeckDef* deck) const {
    const cDefDataMgr& data = *cGlobals::GameData;
    const cCards cards = deck ? deck->Deck : cCards();
    const cHeroDef* hero = deck ? &data.GetHeroDef(deck->HeroId) : nullptr;
    std::string text;
    const auto line = [&](const std::string& rule, bool isBroken) {
        // Without a deck the card list is empty and would fail a minimum size, so the test of deck
        // keeps plain rules from looking broken.
        text += "<font color='#" + std::string(deck && isBroken ? BROKEN_RULE_TEXT_COLOR : RULE_TEXT_COLOR) + "'>" + rule +
                "</font><br>";
    };
    const auto limit = [&](std::string_view key, int most, int count) {
        // Reaching the limit is still fine: with most at 2, two cards pass and a third breaks the
        // rule.
        if (most != -1) line(ruleText(key, most), count > most);
    };
    // The return type is spelled out because a lambda would otherwise return a copy of the whole
    // definition.
    const auto cardOf = [&](int id) -> const cCardDef& { return data.GetCardDef(id); };
    // With no cards the test is never called. The tests below that use *hero rely on this, since
    // hero is null exactly when there is no deck.
    const auto holds = [&](auto isWrong) { return std::ranges::any_of(cards, isWrong, cardOf); };

    const int size = int(cards.size());
    line(replaceFirst(replaceFirst(ruleText("deck_size"), "[min]", std::to_string(MinDeckSize)), "[max]",
                      std::to_string(MaxDeckSize)),
         size < MinDeckSize || size > MaxDeckSize);
    // A rule that demands one hero makes a demand on the quorvan pointless, so at most one of the
    // two lines appears.
    if (SpecificHero != -1)
        line(replaceFirst(ruleText("specific_hero"), "[heroName]", L("hero_" + std::to_string(SpecificHero) + "_name")),
             hero && hero->DefId != SpecificHero);
    else if (HeroQuorvan != NO_QUORVAN)
        line(replaceFirst(ruleText("hero_quorvan"), "[quorvan]", L("quorvan_name_" + toLower(textOf(HeroQuorvan)))),
             hero && hero->Quorvan != HeroQuorvan);
    if (std::ranges::any_of(MaxRarities, [](int most) { return most != -1; }))
        line(RaritiesText(), hasTooManyOfSomeRarity(cards, *this));
    if (MaxCopiesOfSingleCard != USUAL_COPIES) limit("max_copies", MaxCopiesOfSingleCard, mostCopies(cards));
    if (QuorvanOnlyCards)
        line(ruleText("quorvans_only_enabled"), holds([&](const cCardDef& card) { return !IsQuorvanAllowed(card, *hero); }));
    if (AllianceOnlyCards)
        line(ruleText("alliance_only_enabled"), holds([&](const cCardDef& card) { return !IsAllianceAllowed(card, *hero); }));
    if (MinManaCardCost != -1 || MaxManaCardCost != -1)
        line(ManaCostText(), holds([&](const cCardDef& card) { return !IsManaCostAllowed(card); }));
    limit("max_num_unaligned_cards", MaxNumUnalignedCards, CountUnaligned(cards));
    for (const cKindLimit& kind : KindLimits()) limit(kind.TextKey, kind.Limit, CountCardsInDeckWithType(cards, kind.Kind));
    if (!AllowedSetDefIds.empty())
        line(ruleText("allowed_sets") + " " +
                 joined(AllowedSetDefIds, ",", [](int id) { return L("set_" + std::to_string(id) + "_name"); }),
             holds([&](const cCardDef& card) { return !IsSetAllowed(card); }));
    if (!BannedCards.empty())
        line(ruleText("banned_cards") + " " + joined(BannedCards, ", ", [&](int id) { return data.GetCardDef(id).CardName; }),
             holds([&](const cCardDef& card) { return IsBanned(card.DefId); }));
    // The count needs the deck's hero, so without a deck it is taken as 0.
    limit("quorvan_limit", MaxQuorvans, deck ? CountQuorvansinDeck(cards, deck->HeroId) : 0);
    return text;
}

cWarDeckRules::cWarDeckRules() {
    const cDeckRules& rules = cGlobals::GameData->GetDeckRule(cConstants::GUILD_WAR_DECK_RULE_DEF_ID);
    RulesDescription = replaceFirst(L("guild_war_deck_rules"), "[MinDeck]", std::to_string(rules.MinDeckSize));
    RulesDescription = replaceFirst(RulesDescription, "[MaxDeck]", std::to_string(rules.MaxDeckSize));
}
