/*
 * Owns the game's definitions and enters the card texts into the language tables. The unique_ptr
 * here holds the object, while cGlobals::GameData is the plain pointer that other code uses; both
 * are set and cleared together.
 */
#include "cDefDataMgr.h"
#include "texts.h"

namespace {
std::unique_ptr<cDefDataMgr> definitions;
}

void cGlobals::InitGameData(const cDataFiles& documents) {
    // A second call does nothing, even with other documents, until CleanupDefData has run.
    if (GameData) return;
    definitions = std::make_unique<cDefDataMgr>(documents);
    GameData = definitions.get();
}

void cGlobals::CleanupDefData() {
    if (!GameData) return;
    // CleanUp runs while GameData is still set; the pointer is then cleared before the object
    // goes.
    cDefDataMgr::CleanUp();
    GameData = nullptr;
    definitions.reset();
}

// Needs GameData, so InitGameData comes first. Card 25 is entered as "card_25_name" and
// "card_25_description".
void cGlobals::InitCardLocalization(const cDataFiles& files) {
    const auto enter = [](cTextTable& table, const std::string& id, const std::string& name, const std::string& description) {
        table["card_" + id + "_name"] = name;
        table["card_" + id + "_description"] = description;
    };
    for (const auto& [id, card] : GameData->CardDefs()) {
        card->ClearCachedLocalizations();
        enter(EngLocData, std::to_string(id), card->CardName, card->Description);
    }
    if (Language == "eng" || Language == "ger") return; // the German table holds the cards itself
    for (const std::vector<std::string>& record : readTextRecords(files("cards_" + Language))) {
        // A record that is too short gives empty texts instead of reading past its end.
        const auto field = [&](std::size_t i) { return i < record.size() ? cleanedText(record[i]) : ""; };
        enter(*LocData, field(0), field(1), field(2));
    }
}
