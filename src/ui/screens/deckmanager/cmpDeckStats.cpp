#include "cmpDeckStats.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"

using Look = cQuorvansUiConstants;

cmpDeckStats::cmpDeckStats() : cKivoContainer(Scale(389), Scale(44)) {
    constexpr std::array<std::pair<const char*, const char*>, VALUES> PARTS{{
        {"editor_card_count", "deck_manager_total_cards_tooltip"}, {"editor_mana", "deck_manager_average_mana_tooltip"},
        {"editor_creature", "deck_manager_total_creature_tooltip"}, {"editor_gear", "deck_manager_total_gear_tooltip"},
        {"editor_spell", "deck_manager_total_spell_tooltip"}, {"editor_rune", "deck_manager_total_world_tooltip"}}};
    constexpr double STEP = 65, FONT_SIZE = 20;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    for (std::size_t value = 0; value < VALUES; ++value) {
        const bool isFirst = value == CARDS;
        const double x = Scale(STEP * double(value)), badge = Scale(isFirst ? 3 : 29), well = Scale(isFirst ? 58 : 33);
        factory.CreateImage(x, 0, PARTS[value].first, {}, {.tooltipText = L(PARTS[value].second)});
        auto box = factory.AddComponent(x + badge, 0, ui::New<cKivoContainer>(well, Height() - Scale(2)), {.mouseChildren = false, .mouseEnabled = false});
        mLabels[value] = box->AddChildComponent(factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(FONT_SIZE), {.text = "?"},
            {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    }
}

// With two digits that count: "10", "2.3", "0.50". What lies between two of them is rounded up.
static std::string averageText(int sum, int count) {
    if (sum == 0) return "0.0";
    int decimals = 0, scale = 1;
    for (; sum * scale < 10 * count; scale *= 10) ++decimals;
    int digits = (2 * sum * scale + count) / (2 * count);
    if (digits == 100 && decimals > 0) digits = 10, --decimals;
    std::string text = std::to_string(digits);
    if (decimals == 0) return text;
    if (int(text.size()) <= decimals) text.insert(0, std::size_t(decimals) + 1 - text.size(), '0');
    return text.insert(text.size() - std::size_t(decimals), ".");
}

void cmpDeckStats::Show(const cmpDeckCards::cRows& rows, int limit) {
    std::map<eCardType, int> kinds;
    int mana = 0;
    for (const auto& row : rows) {
        const cCardDef& card = cGlobals::GameData->GetCardDef(row->CardDefId);
        ++kinds[card.CardType];
        mana += card.ManaCost;
    }
    const std::string count = std::to_string(rows.size()) + "/" + std::to_string(limit);
    const std::array<std::string, VALUES> texts{count, averageText(mana, int(rows.size())), std::to_string(kinds[eCardType::CREATURE]),
        std::to_string(kinds[eCardType::GEAR]), std::to_string(kinds[eCardType::SPELL]), std::to_string(kinds[eCardType::WORLD])};
    for (std::size_t value = 0; value < VALUES; ++value) mLabels[value]->SetText(texts[value]);
    mLabels[CARDS]->SetColour(Look::COLOR_WHITE);
}

void cmpDeckStats::ShowDeck(const cmpDeckCards::cRows& rows, const cDeckRules* rules) {
    const int count = int(rows.size());
    Show(rows, rules ? rules->MaxDeckSize : cConstants::MAX_CARDS_IN_DECK);
    const bool isWrong = rules ? count < rules->MinDeckSize || count > rules->MaxDeckSize : count >= cConstants::MAX_CARDS_IN_DECK;
    if (isWrong) mLabels[CARDS]->SetColour(Look::COLOR_RED);
}

void cmpDeckStats::ShowSideboard(const cmpDeckCards::cRows& rows) { Show(rows, cConstants::MAX_CARDS_IN_SIDEBOARD); }
