#include "battleStats.h"
#include "json.h"
#include <tuple>

static auto valuesOf(auto& stats) {                     // in the list's order
    return std::tie(stats.HeroId, stats.Turns, stats.ManaUsed, stats.DamageTaken, stats.HealingTaken, stats.NumAbilitiesUsed,
        stats.DrawnCardsCount, stats.MaxAiDamageTakenInATurn, stats.FriendlyCreaturesKilled, stats.EnemyCreaturesKilled,
        stats.CreatureHealedAmount, stats.PlayedCards, stats.EnemyDeckedOut, stats.MaxCardsCastInATurn,
        stats.MaxFriendlyCreaturesKilledInATurn, stats.MaxEnemyCreaturesKilledInATurn, stats.Deck, stats.ManaGained, stats.CorpsesRemoved,
        stats.DrawMasteryValue, stats.ManaMasteryValue);
}

std::string SerializeJson(const smartfox::cBattleStats& stats) {
    return std::apply([](const auto&... values) { return cJson::array({values...}); }, valuesOf(stats)).dump();
}

static void read(const cJson& value, int& number) { number = std::max(asInt(value), 0); }
static void read(const cJson& value, bool& flag) { flag = asFlag(value); }
static void read(const cJson& value, std::vector<int>& ids) { ids = asInts(value); }

smartfox::cBattleStats battleStatsFrom(const std::string& json) {
    const cJson list = parseJson(json);
    smartfox::cBattleStats stats;
    std::apply([&list, place = std::size_t(0)](auto&... values) mutable { (read(member(list, place++), values), ...); }, valuesOf(stats));
    return stats;
}
