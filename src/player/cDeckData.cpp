/*
 * Keeps two lists of decks: those the player edits, whose positions are their slots, and separate
 * copies for battles on ladders. Both are read and saved in the same form. Saving by name finds
 * the slot and hands over to saving by slot; saving a ladder deck changes the edited deck first
 * and then renews its copy in the other list.
 */
#include "cDeckData.h"
#include "cGameError.h"
#include "json.h"
#include <algorithm>

namespace {
using cDecks = std::vector<cDeckData::cDeck>;

// A damaged deck keeps its slot: all that names a deck counts on it.
cDecks readDecks(const cJson& saved) {
    cDecks decks;
    for (const cJson& entry : saved) {
        // Defaults for the six positions. A saved value replaces one only if it is there and both
        // or neither are lists, so a number in place of a list leaves the empty list.
        cJson slots{"", cJson::array(), 0, cJson::array(), -1, -1};
        for (std::size_t i = 0; i < slots.size(); ++i)
            if (member(entry, i).is_array() == slots[i].is_array() && !member(entry, i).is_null()) slots[i] = entry[i];
        decks.push_back(std::make_shared<cDeckDef>(slots));
    }
    return decks;
}
cJson savedForms(const cDecks& decks) {
    cJson forms = cJson::array();
    for (const auto& deck : decks) forms.push_back(deck->CreateSerializedObject());
    return forms;
}
// Finds the first deck with that ladder's id, or the end of the list, which orNone turns into a
// null pointer.
auto enrolledIn(const cDecks& decks, int ladder) { return std::ranges::find(decks, ladder, &cDeckDef::EnrolledLadderId); }
cDeckData::cDeck orNone(const cDecks& decks, cDecks::const_iterator deck) { return deck == decks.end() ? nullptr : *deck; }
}

cDeckData::cDeckData(const cJson& saved)
    : DeckList(readDecks(member(saved, 0))), ActiveDeck(wholeOrZero(member(saved, 1))),
      LadderDeckList(readDecks(member(saved, 2))) {}

cJson cDeckData::CreateSerializedObject() const {
    return cJson::array({savedForms(DeckList), ActiveDeck, savedForms(LadderDeckList)});
}

cDeckData::cDeck cDeckData::GetDeckByIndex(int slot) const {
    return slot >= 0 && slot < int(DeckList.size()) ? DeckList[std::size_t(slot)] : nullptr;
}
int cDeckData::GetDeckIndex(std::string_view name) const {
    const auto deck = std::ranges::find(DeckList, name, &cDeckDef::DeckName);
    return deck == DeckList.end() ? -1 : int(deck - DeckList.begin());
}
cDeckData::cDeck cDeckData::GetLadderDeck(int ladder) const { return orNone(DeckList, enrolledIn(DeckList, ladder)); }
cDeckData::cDeck cDeckData::GetLadderDeckForBattle(int ladder) const {
    return orNone(LadderDeckList, enrolledIn(LadderDeckList, ladder));
}

void cDeckData::SaveDeck(cDeck deck) {
    const int slot = GetDeckIndex(deck->DeckName);
    // The size of the list stands for a new slot: with three decks, an unknown name goes to slot
    // 3.
    SaveDeckByIndex(slot == -1 ? int(DeckList.size()) : slot, std::move(deck));
}
// Accepts slots from 0 up to the size, where it appends, so the list never gets a gap. The slot
// takes over the given pointer, not a copy; whoever holds the former deck keeps it alive.
void cDeckData::SaveDeckByIndex(int slot, cDeck deck) {
    if (slot < 0 || slot > int(DeckList.size())) throw cGameError("There is no such deck slot", {{"slot", slot}});
    if (slot == int(DeckList.size())) DeckList.emplace_back();
    DeckList[std::size_t(slot)] = std::move(deck);
}
void cDeckData::DeleteDeck(std::string_view name) {
    const int slot = GetDeckIndex(name);
    if (slot != -1) DeckList.erase(DeckList.begin() + slot);
}
void cDeckData::SaveLadderDeck(const cDeckDef& deck) {
    // Decks that are not enrolled carry -1 as well, so without this test one of them could match
    // by its name.
    if (deck.EnrolledLadderId == -1) return;
    for (const cDeck& enrolled : DeckList) {
        if (enrolled->EnrolledLadderId != deck.EnrolledLadderId || enrolled->DeckName != deck.DeckName) continue;
        // Changes the shared deck itself, so everyone who holds its pointer sees the new cards at
        // once.
        enrolled->Deck = deck.Deck;
        enrolled->Sideboard = deck.Sideboard;
        enrolled->HeroId = deck.HeroId;
        return SaveLadderDeckCopy(*enrolled);
    }
}
void cDeckData::SaveLadderDeckCopy(const cDeckDef& deck) {
    // A deck object of its own, so that later edits in DeckList don't reach the one that fights.
    auto copy = std::make_shared<cDeckDef>(deck);
    const auto former = enrolledIn(LadderDeckList, deck.EnrolledLadderId);
    // Keeps one copy per ladder: a former one is replaced in its place.
    if (former == LadderDeckList.end()) LadderDeckList.push_back(std::move(copy));
    else LadderDeckList[std::size_t(former - LadderDeckList.begin())] = std::move(copy);
}
