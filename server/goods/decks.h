// Decks that players have saved. The server keeps them as the player's own notes; whoever lets one fight other players asks here
// first.
#pragma once
#include "cConstants.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cPlayerData.h"
#include "store/cAccount.h"

// As he is today: guests who have left hand their decks to the first hero, as in his own game.
inline cPlayerData savedPlayer(const cAccount& account, const cJson& record) {
    cPlayerData owner(account.Name, record, {.PlayerFlags = account.Flags});
    for (const auto* decks : {&owner.DeckData.DeckList, &owner.DeckData.LadderDeckList})
        for (const auto& deck : *decks) {
            const auto hero = owner.HeroData.Heroes().find(deck->HeroId);
            if (hero != owner.HeroData.Heroes().end() && !hero->second.Unlocked()) deck->HeroId = cConstants::INITIAL_HERO;
        }
    return owner;
}

// A deck by these rules, with cards and a hero that its owner has. A guest may lead it for as long as he stays.
inline bool mayFight(const cPlayerData& owner, const cDeckDef& deck, const cDeckRules& rules) {
    const auto& heroes = owner.HeroData.Heroes();
    const auto hero = heroes.find(deck.HeroId);
    if (hero == heroes.end() || deck.HeroId >= cConstants::NUM_UNLOCKABLE_HEROES || !hero->second.Unlocked()) return false;
    std::map<int, int> copies;
    for (const auto* cards : {&deck.Deck, &deck.Sideboard})
        for (const int card : *cards)
            if (!cGlobals::GameData->CheckCardDefExists(card) || ++copies[card] > owner.CardData.NumberOwned(card)) return false;
    return rules.IsDeckValid(deck).IsValid();
}
