/*
 * Stores a hero's counted statistics by their place in a fixed list of names and works out the
 * sums only when asked. Reading a value checks the name, then either takes the stored number or
 * adds up those whose names match a pattern of beginnings and endings. Writing reaches the stored
 * numbers only. Progress builds on the same reading but counts bits where the number is a mask.
 */
#include "cHeroStatistics.h"
#include "cGameError.h"
#include "json.h"
#include <algorithm>
#include <bit>

using namespace eHeroStatistics;

namespace {
using cTexts = std::vector<std::string_view>;
// The place that a failed search gives: one past the last recorded statistic, so never a valid
// index.
constexpr std::size_t NOT_RECORDED = ALL_RECORDED_STATS.size();

// A sum takes every recorded statistic that begins with one of the first texts and ends with one of the second.
struct cSum {
    // Every text ends with the empty one, so a sum that names no endings filters by beginnings
    // alone.
    cTexts Beginnings, Endings{""};
};
// Exact names are tested before the general patterns, and the last line takes whatever is left.
// The result can point into the given name, so it must not outlive it.
cSum sumOf(std::string_view name) {
    const cTexts cards{CREATURES_PLAYED_PREFIX, GEAR_PLAYED_PREFIX, SPELLS_PLAYED_PREFIX, RUNES_PLAYED_PREFIX};
    if (name == CARDS_PLAYED_TOTAL) return {cards};
    if (name == TOTAL_WINS) return {{TOTAL_WINS_PREFIX}};
    if (name == TOTAL_WINS_LIGHT_ALLIANCE) return {{TOTAL_WINS_PREFIX}, {"ANCIENT", "LIGHT", "MYSTICAL"}};
    if (name == TOTAL_WINS_DARK_ALLIANCE) return {{TOTAL_WINS_PREFIX}, {"ALCHEMY", "DARK", "ELEMENTAL"}};
    if (name == TOTAL_BATTLES) return {{WINS, LOSSES}};
    // Cuts off the five letters of TOTAL: a name of the form X_TOTAL sums everything that begins
    // with X_.
    if (name.ends_with("TOTAL")) return {{name.substr(0, name.size() - 5)}};
    // The text after the last underscore becomes the ending, so X_LIGHT sums the cards played of
    // all four kinds that end with LIGHT.
    return {cards, {name.substr(name.rfind('_') + 1)}};
}

std::size_t placeOf(std::string_view name) {
    return std::size_t(std::ranges::find(ALL_RECORDED_STATS, name) - ALL_RECORDED_STATS.begin());
}
bool isSum(std::string_view name) { return std::ranges::find(ALL_CALCULATED_STATS, name) != ALL_CALCULATED_STATS.end(); }

// Some heroes collect kinds of things, a bit for each.
bool isMask(int heroId, std::string_view name) {
    // Pairs of hero and statistic: the same name can be a mask for one hero and a plain count for
    // another.
    constexpr std::pair<int, std::string_view> masks[]{
        {18, HERO_SPECIFIC_1}, {10, HERO_SPECIFIC_1}, {2, HERO_SPECIFIC_2}, {3, HERO_SPECIFIC_1}, {3, HERO_SPECIFIC_3}};
    return std::ranges::find(masks, std::pair(heroId, name)) != std::end(masks);
}
}

cJson cHeroStatistics::Serialize() const { return mValues == decltype(mValues){} ? cJson::array() : cJson(mValues); }

void cHeroStatistics::UpdateStat(std::string_view name, int amount) {
    if (const std::size_t place = placeOf(name); place != NOT_RECORDED) mValues[place] += amount;
}
void cHeroStatistics::SetStat(std::string_view name, int value) {
    if (const std::size_t place = placeOf(name); place != NOT_RECORDED) mValues[place] = value;
}

bool cHeroStatistics::StatExists(std::string_view name) { return isSum(name) || placeOf(name) != NOT_RECORDED; }

int cHeroStatistics::GetStat(std::string_view name) const {
    if (!StatExists(name)) throw cGameError("Hero Stat Error: Stat does not exist '" + std::string(name) + "'");
    // Sums have to be told apart before placeOf is used as an index, since they need not have a
    // place among the recorded ones.
    if (!isSum(name)) return mValues[placeOf(name)];
    const cSum sum = sumOf(name);
    int total = 0;
    for (std::size_t i = 0; i < mValues.size(); ++i) {
        const std::string_view recorded = ALL_RECORDED_STATS[i];
        const auto begins = [&](std::string_view text) { return recorded.starts_with(text); };
        const auto ends = [&](std::string_view text) { return recorded.ends_with(text); };
        // Each recorded value is added at most once, even if several beginnings or endings fit it.
        if (std::ranges::any_of(sum.Beginnings, begins) && std::ranges::any_of(sum.Endings, ends)) total += mValues[i];
    }
    return total;
}

int cHeroStatistics::GetStatProgress(std::string_view name) const {
    const int value = GetStat(name);
    // A mask of 11, binary 1011, counts as 3. The cast is needed because popcount takes unsigned
    // types only.
    return isMask(mHeroId, name) ? std::popcount(std::uint32_t(value)) : value;
}
