#include "firstDeck.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "json.h"

void putAllCardsInCampaignDeck(cPlayerDataMgr& player) {
    player.Debug_ResetDeckByIndex(player.GetFeatureFlag(eFeatureFlags::CAMPAIGN_DECK_INDEX));
    player.GrantCardArray(cGlobals::GameData->InitialCards);
    for (const cJson& initial : cGlobals::GameData->InitialDecks) {
        auto deck = std::make_shared<cDeckDef>(L(asText(member(initial, "DeckNameToken"))));
        deck->HeroId = asInt(member(initial, "HeroId"));
        deck->Deck = asInts(member(initial, "Deck"));
        deck->Sideboard = asInts(member(initial, "Sideboard"));
        player.SaveDeckByIndex(asInt(member(initial, "DeckIndex")), deck);
        player.CountCardsOfDeck(*deck);
    }
}

void finishFirstLesson(cPlayerDataMgr& player) {
    putAllCardsInCampaignDeck(player);
    player.MarkTutorialSequenceCompleted("NewPlayerTutorial");
}
