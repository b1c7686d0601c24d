#include "content.h"
#include "RegisterClasses.h"
#include "cArchive.h"
#include "cBeginnerLadderOpponent.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cMobDef.h"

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
        deck.Deck = cards;
    };
    for (const auto& player : definitions.BeginnerLadderOpponents()) add(player.Name, player.HeroDefId, player.Cards);
    constexpr std::size_t SMALLEST = 30;                 // those of the lessons are smaller, and lose against any real deck
    for (const auto& [id, mob] : definitions.MobDefs())
        if (mob->Cards.size() >= SMALLEST) add(definitions.GetHeroDef(mob->HeroId).HeroName(), mob->HeroId, mob->Cards);
    return decks;
}

cDeckDef randomDeck(std::minstd_rand& generator) {
    constexpr int OPEN_STAGE = 1;
    constexpr std::size_t SIZE = 40;
    const cDefDataMgr& definitions = *cGlobals::GameData;
    const cDeckRules& rules = definitions.GetDeckRule(OPEN_STAGE);
    static const auto heroes = [&] {
        std::vector<int> ids;
        for (const auto& [id, hero] : definitions.HeroDefs())
            if (hero->Enabled && !hero->IsMob) ids.push_back(id);
        return ids;
    }();
    static const auto cards = [&] {
        std::vector<int> ids;
        for (const auto& [id, card] : definitions.CardDefs())
            if (card->Enabled && !card->Token) ids.push_back(id);
        return ids;
    }();
    const auto anyOf = [&](const std::vector<int>& ids) { return ids[std::uniform_int_distribution<std::size_t>(0, ids.size() - 1)(generator)]; };
    generator.discard(1);                                // the first number after a small seed is small, and the hero always the same
    cDeckDef deck(std::string("a random deck"));
    deck.HeroId = anyOf(heroes);
    while (deck.Deck.size() < SIZE)
        if (const int card = anyOf(cards); rules.IsCardValid(card, deck.Deck, deck.HeroId, true).IsValid()) deck.Deck.push_back(card);
    return deck;
}

std::shared_ptr<cBattleData> battleBetween(const cDeckDef& mine, const cDeckDef& theirs, int seed) {
    auto data = std::make_shared<cBattleData>(mine, theirs);
    data->StartSeed = seed;
    data->ComputerPlaysBothSides = true;
    return data;
}
