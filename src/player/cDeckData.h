// The player's decks. A deck's place in the list is its slot, by which everything else names it.
#pragma once
#include "cDeckDef.h"
#include "json.h"
#include <memory>

class cDeckData {
public:
    using cDeck = std::shared_ptr<cDeckDef>;            // screens go on showing a deck that has been replaced

    explicit cDeckData(const cJson& saved = nullptr);
    cJson CreateSerializedObject() const;

    std::vector<cDeck> DeckList;
    int ActiveDeck = 0;
    std::vector<cDeck> LadderDeckList;                  // enrolled decks as they were then: battles there use these

    cDeck GetDeckByIndex(int slot) const;               // none outside the list
    cDeck GetDeck(std::string_view name) const { return GetDeckByIndex(GetDeckIndex(name)); }
    int GetDeckIndex(std::string_view name) const;      // the first of that name, -1 for none
    cDeck GetLadderDeck(int ladder) const;              // the one that the player edits
    cDeck GetLadderDeckForBattle(int ladder) const;     // the one that fights

    void SaveDeck(cDeck deck);                          // in place of the first one of its name, else behind the others
    void SaveDeckByIndex(int slot, cDeck deck);
    void DeleteDeck(std::string_view name);             // the later ones move up a slot
    void SaveLadderDeck(const cDeckDef& deck);          // its cards and hero, into the deck that is enrolled under its name
    void SaveLadderDeckCopy(const cDeckDef& deck);
};
