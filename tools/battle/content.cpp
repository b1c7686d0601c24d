#include "content.h"
#include "RegisterClasses.h"
#include "cArchive.h"
#include "cBeginnerLadderOpponent.h"
#include "cDefDataMgr.h"
#include "cMobDef.h"
#include "classes.h"

void loadContent(const std::filesystem::path& site) {
    const auto documents = readArchive(site / "data.zip"), texts = readArchive(site / "assets/zip/localizations.zip");
    cGlobals::InitGameData([&](const std::string& name) { return documents.at(name); });
    cGlobals::InitLocalizationData([&](const std::string& name) { return texts.at(name); });
    RegisterClasses();
}

std::vector<cDeckDef> allDecks() {
    const cDefDataMgr& definitions = *cGlobals::GameData;
    std::vector<cDeckDef> decks;
    const auto add = [&](std::string name, int hero, const std::vector<int>& cards) {
        cDeckDef& deck = decks.emplace_back(std::move(name));
        deck.HeroId = hero;
        // A creature, gear or world card without a class plays plain. A spell would fill the hand for ever.
        std::copy_if(cards.begin(), cards.end(), std::back_inserter(deck.Deck), [&](int id) { return classOf(definitions.GetCardDef(id)); });
    };
    for (const auto& player : definitions.BeginnerLadderOpponents()) add(player.Name, player.HeroDefId, player.Cards);
    for (const auto& [id, mob] : definitions.MobDefs()) add(definitions.GetHeroDef(mob->HeroId).HeroName(), mob->HeroId, mob->Cards);
    return decks;
}
