#pragma once
#include "json.h"
#include <functional>
#include <string>

struct cDeckDef;

// Buys what the game sells for coins and gems. An item's identifier is its type and what of it: "energy_17".
class cStoreMgr {
public:
    static constexpr const char *ITEM_TYPE_ENERGY = "energy", *ITEM_TYPE_DECK_SLOT_UPGRADE = "deckslotupgrade",
        *ITEM_TYPE_MAX_ENERGY_UPGRADE = "maxenergyupgrade";
    static constexpr const char *PURCHASE_OK = "OK", *PURCHASE_FAILED_INSUFFICIENT_CURRENCY = "INSUFFICIENT_CURRENCY",
        *PURCHASE_FAILED_REMOTE_ERROR = "REMOTE_ERROR", *PURCHASE_FAILED_PRICE_CHANGED = "PRICE_CHANGED";
    // After "OK" the player has what he bought. The data are what the server says of it.
    using cResultCB = std::function<void(const std::string& result, const cJson& data)>;

    static int GetEnergyPrice(int points);              // in gems
    bool CanPurchaseItemWithCurrency(const std::string& identifier) const;
    void PurchaseItem(const std::string& identifier, cResultCB done) const;

    // Cards with their copies, at the game server's prices of the day. Whoever asks has looked whether there are gems enough.
    using cCopies = std::vector<std::pair<int, int>>;
    void PurchaseDeckEditorCards(const cCopies& cards, int gems, cResultCB done) const;
    void PurchaseMissingCards(const cDeckDef& deck, const cCopies& cards, int gems, cResultCB done) const;     // for a deck that is to be copied
};
