#pragma once
#include "json.h"
#include <functional>
#include <string>

// Buys what the game sells for coins and gems. An item's identifier is its type and what of it: "energy_17".
class cStoreMgr {
public:
    static constexpr const char *ITEM_TYPE_ENERGY = "energy", *ITEM_TYPE_DECK_SLOT_UPGRADE = "deckslotupgrade",
        *ITEM_TYPE_MAX_ENERGY_UPGRADE = "maxenergyupgrade";
    static constexpr const char *PURCHASE_OK = "OK", *PURCHASE_FAILED_INSUFFICIENT_CURRENCY = "INSUFFICIENT_CURRENCY",
        *PURCHASE_FAILED_REMOTE_ERROR = "REMOTE_ERROR";
    // After "OK" the player has what he bought. The data are what the server says of it.
    using cResultCB = std::function<void(const std::string& result, const cJson& data)>;

    static int GetEnergyPrice(int points);              // in gems
    bool CanPurchaseItemWithCurrency(const std::string& identifier) const;
    void PurchaseItem(const std::string& identifier, cResultCB done) const;
};
