#include "battleStats.h"
#include "json.h"

std::string SerializeJson(const smartfox::cBattleStats& stats) {
    return cJson::array({stats.HeroId, stats.Turns, stats.ManaUsed, stats.DamageTaken, stats.HealingTaken, stats.NumAbilitiesUsed,
        stats.DrawnCardsCount, stats.MaxAiDamageTakenInATurn, stats.FriendlyCreaturesKilled, stats.EnemyCreaturesKilled,
        stats.CreatureHealedAmount, stats.PlayedCards, stats.EnemyDeckedOut, stats.MaxCardsCastInATurn,
        stats.MaxFriendlyCreaturesKilledInATurn, stats.MaxEnemyCreaturesKilledInATurn, stats.Deck, stats.ManaGained, stats.CorpsesRemoved,
        stats.DrawMasteryValue, stats.ManaMasteryValue}).dump();
}
