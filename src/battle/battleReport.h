// The summary of the local player's battle that goes to the servers with its result.
#pragma once
#include <array>
#include <vector>

namespace smartfox {

struct cBattleStats {                                    // 21 values, sent in this order
    int HeroId = 0, Turns = 0, ManaUsed = 0, DamageTaken = 0, HealingTaken = 0, NumAbilitiesUsed = 0, DrawnCardsCount = 0;
    int MaxAiDamageTakenInATurn = 0, FriendlyCreaturesKilled = 0, EnemyCreaturesKilled = 0, CreatureHealedAmount = 0;
    std::vector<int> PlayedCards;                        // ids, in the order played
    bool EnemyDeckedOut = false;
    int MaxCardsCastInATurn = 0, MaxFriendlyCreaturesKilledInATurn = 0, MaxEnemyCreaturesKilledInATurn = 0;
    std::vector<int> Deck;                               // as the deck record holds it
    int ManaGained = 0, CorpsesRemoved = 0, DrawMasteryValue = 0, ManaMasteryValue = 0;
};

}
