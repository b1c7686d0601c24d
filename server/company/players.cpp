#include "players.h"
#include "campaign/cVisit.h"
#include "cDefDataMgr.h"
#include "cPlayerData.h"
#include "cUtils.h"
#include "firstDeck.h"
#include "store/clock.h"
#include "web/cWebCalls.h"

// As after the first lessons.
static cPlayerData firstRecord(const std::string& name) {
    cPlayerData record = cPlayerData::ConstructInitialPlayer(name, {.LoginTime = unixTime()});
    record.TutorialSequencesComplete.push_back("NewPlayerTutorial");
    for (const int card : cGlobals::GameData->InitialCards) record.CardData.GrantCard(card);
    for (const auto& [slot, deck] : firstDecks()) {
        record.HeroData.GetHero(deck->HeroId).UnlockedExpireTime = cHeroInstOutOfBattle::FOR_EVER;
        record.DeckData.SaveDeckByIndex(slot, deck);
        record.FeatureFlags[eFeatureFlags::CAMPAIGN_DECK_INDEX] = slot;
    }
    record.SetStatisticValue("TOTAL_LOGINS", 1);
    return record;
}

void makePlayers(cStore& store, const std::filesystem::path& file, const std::string& passwordSalt) {
    store.Together([&] {
        for (const cJson& player : parseJson(readFile(file))) {
            const std::string email = asText(member(player, "email")), password = asText(member(player, "password"));
            cAccount account;
            account.Registered = account.EnergyTimestamp = unixTime();
            account.SetState(player.value("state", cJson::object()));
            account.Name = asText(member(player, "name"));
            cVisit::Begin(account);
            const std::optional<int> id = store.Register(email, hashPassword(sha256Hex(email + passwordSalt + password)), account);
            if (!id) continue;
            cPlayerData record = firstRecord(account.Name);
            for (const auto& [card, copies] : player.value("cards", std::map<int, int>()))
                for (int copy = 0; copy < copies; ++copy) record.CardData.GrantCard(card);
            if (player.contains("deck")) {              // in place of his first one
                std::vector<int>& deck = record.DeckData.GetDeckByIndex(0)->Deck;
                deck.clear();
                for (const auto& [card, copies] : player["deck"].get<std::map<int, int>>())
                    for (int copy = 0; copy < copies; ++copy) record.CardData.GrantCard(card), deck.push_back(card);
            }
            if (const int arena = player.value("arena", -1); arena != -1) {      // his first deck is there
                cDeckDef& deck = *record.DeckData.DeckList.at(0);
                deck.EnrolledLadderId = arena;
                record.DeckData.SaveLadderDeckCopy(deck);
            }
            for (const auto& [key, value] : member(player, "statistics").items()) record.SetStatisticValue(key, asInt(value));
            store.SaveRecord(*id, record.CreateSerializedObject());
        }
    });
}
