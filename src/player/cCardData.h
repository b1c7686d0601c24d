// A collection of cards: the player's, or the pool of a tournament.
#pragma once
#include "json.h"
#include <map>
#include <vector>

struct cOwnedCard {
    int DefId = 0, NumOwned = 0;
    bool IsFoil = false, IsLimitedEdition = false;      // both outlast the last copy
    std::vector<int> DecksThisCardIsIn;                 // a deck's slot, once for each copy in it; never saved

    void AddToDeck(int slot) { DecksThisCardIsIn.push_back(slot); }
    void RemoveFromDeck(int slot);                      // throws when it is not in there
};

class cCardData {
public:
    enum : int { CARD_FLAG_IS_FOILED = 1, CARD_FLAG_IS_LIMITED_EDITION = 2 };

    explicit cCardData(const cJson& saved = nullptr, int accountFlags = 0);
    cJson CreateSerializedObject() const;

    // One entry for every card that has a definition, often of 0 copies.
    const std::map<int, cOwnedCard>& OwnedCards() const { return mCards; }
    std::map<int, cOwnedCard>& OwnedCards() { return mCards; }
    const cOwnedCard& GetOwnedCard(int id) const;       // throws for a card without a definition
    cOwnedCard& GetOwnedCard(int id) { return const_cast<cOwnedCard&>(std::as_const(*this).GetOwnedCard(id)); }
    int NumberOwned(int id) const;                      // 0 also for a card without a definition
    bool DoesPlayerOwnCard(int id) const { return NumberOwned(id) > 0; }

    void GrantCard(int id, int copies = 1) { GetOwnedCard(id).NumOwned += copies; }
    void RemoveCard(int id, int copies = 1);            // as many as there are

private:
    void Read(const cJson& entry, const cJson& copies);

    std::map<int, cOwnedCard> mCards;
    cJson mUnknown = cJson::array();                    // what has no definition now, in its saved form: nobody loses it
};
