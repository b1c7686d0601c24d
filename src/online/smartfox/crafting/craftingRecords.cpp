/*
 * Turns the server's crafting lists into maps from definition id to count, and writes the label of
 * a crafting option.
 */
#include "craftingRecords.h"
#include <cmath>

static std::map<int, int> counts(const cJson& pairs) {
    std::map<int, int> counts;
    // Anything but a list gives an empty map. If an id comes twice, the later count replaces the
    // earlier: [[7,2],[7,5]] gives 5 for 7.
    if (pairs.is_array())
        for (const cJson& pair : pairs) counts[asInt(member(pair, 0))] = asInt(member(pair, 1));
    return counts;
}

cCraftingData::cCraftingData(const cJson& slots)
    : Stones(counts(member(slots, 0))), Essences(counts(member(slots, 1))), CraftingLevel(asInt(member(slots, 2))),
      XpInCurrentLevel(asInt(member(slots, 3))) {}

std::string cCraftingOption::Label() const {
    // Rounds to hundredths of a percent: 0.1234567 becomes 1235, then 12.35.
    return "Card: " + std::to_string(CardDefId) + ", Chance: " + numberText(std::round(Chance * 10000) / 100);
}

cScrapResult::cScrapResult(const cJson& rows) {
    const auto add = [this](std::map<int, int>& totals, int defId, int amount) {
        if (defId == -1) return;
        // Creates the entry even when nothing is added, so an id with amount 0 is still listed,
        // while NoResults changes only for a positive amount. Rows [5,2,-1,0] and [5,1,9,0] give 3
        // of stone 5 and 0 of essence 9.
        int& total = totals[defId];
        if (amount <= 0) return;
        total += amount;
        NoResults = false;
    };
    for (const cJson& row : rows) {
        add(Stones, asInt(member(row, 0)), asInt(member(row, 1)));
        add(Essence, asInt(member(row, 2)), asInt(member(row, 3)));
    }
}
