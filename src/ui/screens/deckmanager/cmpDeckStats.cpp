/*
 * Shows the figures of a deck or sideboard as a row of icons with a label each. ShowDeck and
 * ShowSideboard turn rows into card ids and pick the limit, then both go through Show, which has
 * the figures counted and writes them into the labels made by the constructor.
 */
#include "cmpDeckStats.h"
#include "cDeckRules.h"

using Look = cQuorvansUiConstants;

cmpDeckStats::cmpDeckStats() : cKivoContainer(Scale(389), Scale(44)) {
    constexpr double STEP = 65, FONT_SIZE = 20;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    for (std::size_t figure = 0; figure < NUM_FIGURES; ++figure) {
        // The number of cards reads like "30/40" and gets a wider well: 3 + 58 = 61, against 29 +
        // 33 = 62 for the others. Both stay within the step of 65.
        const bool isFirst = figure == FIGURE_CARDS;
        const double x = Scale(STEP * double(figure)), badge = Scale(isFirst ? 3 : 29), well = Scale(isFirst ? 58 : 33);
        createFigureIcon(factory, figure)->x = x;
        auto box = factory.AddComponent(x + badge, 0, ui::New<cKivoContainer>(well, Height() - Scale(2)), {.mouseChildren = false, .mouseEnabled = false});
        mLabels[figure] = box->AddChildComponent(factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(FONT_SIZE), {.text = "?"},
            {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    }
}

// With two digits that count: "10", "2.3", "0.50". What lies between two of them is rounded up.
static std::string averageText(int sum, int count) {
    // Has to come first: a sum of 0 would keep the loop below going, and an empty list would
    // divide by 0.
    if (sum == 0) return "0.0";
    int decimals = 0, scale = 1;
    // Scales up until the average has two digits before the point. For 7 / 3 one step gives 70 / 3
    // and one decimal; for 1 / 2 two steps give 100 / 2 and two decimals.
    for (; sum * scale < 10 * count; scale *= 10) ++decimals;
    // Adding half the divisor rounds in whole numbers: (2 * 70 + 3) / 6 = 23, shown as "2.3".
    int digits = (2 * sum * scale + count) / (2 * count);
    // Rounding can add a third digit: 249 / 25 is 9.96 and gives 100 with one decimal, which
    // becomes 10 with none.
    if (digits == 100 && decimals > 0) digits = 10, --decimals;
    std::string text = std::to_string(digits);
    if (decimals == 0) return text;
    // Leaves at least one digit before the point: "50" with two decimals becomes "050", then
    // "0.50".
    if (int(text.size()) <= decimals) text.insert(0, std::size_t(decimals) + 1 - text.size(), '0');
    return text.insert(text.size() - std::size_t(decimals), ".");
}

void cmpDeckStats::Show(const std::vector<int>& cards, int limit, bool isWrong) {
    const auto figures = figuresOf(cards);
    mLabels[FIGURE_CARDS]->SetText(std::to_string(figures[FIGURE_CARDS]) + "/" + std::to_string(limit));
    mLabels[FIGURE_MANA]->SetText(averageText(figures[FIGURE_MANA], figures[FIGURE_CARDS]));
    for (std::size_t kind = FIGURE_CREATURES; kind < NUM_FIGURES; ++kind) mLabels[kind]->SetText(std::to_string(figures[kind]));
    mLabels[FIGURE_CARDS]->SetColour(isWrong ? Look::COLOR_RED : Look::COLOR_WHITE);
}

static std::vector<int> cardsOf(const cmpDeckCards::cRows& rows) {
    std::vector<int> cards;
    for (const auto& row : rows) cards.push_back(row->CardDefId);
    return cards;
}

void cmpDeckStats::ShowDeck(const cmpDeckCards::cRows& rows, const cDeckRules* rules) {
    const int count = int(rows.size());
    const bool isWrong = rules ? count < rules->MinDeckSize || count > rules->MaxDeckSize : count >= cConstants::MAX_CARDS_IN_DECK;
    // The upper limit is shown even when the number is red for being too small.
    Show(cardsOf(rows), rules ? rules->MaxDeckSize : cConstants::MAX_CARDS_IN_DECK, isWrong);
}

void cmpDeckStats::ShowSideboard(const cmpDeckCards::cRows& rows) { Show(cardsOf(rows), cConstants::MAX_CARDS_IN_SIDEBOARD); }
