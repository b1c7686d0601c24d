// A game with the fewest definitions that load. Tests change its documents, then load them.
#pragma once
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "iPlayerFacts.h"
#include <map>
#include <set>

cJson expansionNamed(int id, const std::string& name);          // the object of a set that is out

class cSmallGame {
public:
    cSmallGame();
    ~cSmallGame();
    cSmallGame(const cSmallGame&) = delete;

    cJson& operator[](const std::string& document) { return mDocuments.at(document); }
    // Adds a card, a hero or a deck rule, with the fields that differ from a plain one.
    void AddCard(const std::string& kind, const cJson& fields);
    void AddHero(const cJson& fields);
    void AddDeckRule(const cJson& fields);
    // What the archive would hold; a test may hand in something else.
    std::string TextOf(const std::string& document) const;
    void Load(const cDefDataMgr::cDocuments& documents);
    void Load() {
        Load([this](const std::string& name) { return TextOf(name); });
    }

    struct cPlayer : iPlayerFacts {
        bool IsAdmin() const override { return Admin; }
        int GetUpgradeLevelForAbility(int, int) const override { return Level; }
        cDeckDef* GetLadderDeck(int) override { return LadderDeck; }
        bool HasPurchasedItem(std::string_view identifier) const override { return Purchases.contains(identifier); }
        int GetNumberOfGemPurchases() const override { return 0; }
        bool Admin = false;
        int Level = 1;
        cDeckDef* LadderDeck = nullptr;
        std::set<std::string, std::less<>> Purchases;
    } Player;

private:
    std::map<std::string, cJson> mDocuments;
};

std::string base64(std::string_view bytes);

// What a call throws: its message and, after a bar, its details.
template<class Call> std::string errorOf(Call call) {
    try {
        call();
    } catch (const cGameError& error) {
        return error.what() + (error.Details().is_null() ? std::string() : " | " + error.Details().dump());
    }
    return "no error";
}
