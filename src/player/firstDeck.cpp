#include "firstDeck.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "json.h"

std::map<int, std::shared_ptr<cDeckDef>> firstDecks() {
    std::map<int, std::shared_ptr<cDeckDef>> decks;
    for (const cJson& initial : cGlobals::GameData->InitialDecks) {
        auto deck = std::make_shared<cDeckDef>(L(asText(member(initial, "DeckNameToken"))));
        deck->HeroId = asInt(member(initial, "HeroId"));
        deck->Deck = asInts(member(initial, "Deck"));
        deck->Sideboard = asInts(member(initial, "Sideboard"));
        decks[asInt(member(initial, "DeckIndex"))] = std::move(deck);
    }
    return decks;
}

void finishFirstLesson(cPlayerDataMgr& player) {
    player.Debug_ResetDeckByIndex(player.GetFeatureFlag(eFeatureFlags::CAMPAIGN_DECK_INDEX));
    player.GrantCardArray(cGlobals::GameData->InitialCards);
    for (const auto& [slot, deck] : firstDecks()) {
        player.SaveDeckByIndex(slot, deck);
        player.CountCardsOfDeck(*deck);
    }
    player.MarkTutorialSequenceCompleted("NewPlayerTutorial");
}
