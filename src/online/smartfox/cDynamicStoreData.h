#pragma once
#include "json.h"
#include "names.h"
#include <map>
#include <optional>

// Prices of single cards that the game server sets for a while.
class cDynamicStoreData {
public:
    // Rows of a card, its price, and its price in the other currency where there is one.
    cDynamicStoreData(std::int64_t expiryTime, eCurrencyType currency, const cJson& rows, std::optional<eCurrencyType> altCurrency = {});

    const std::int64_t ExpiryTime;                      // server time
    const eCurrencyType CurrencyType;
    const std::optional<eCurrencyType> AltCurrencyType;
    std::vector<int> GetCardDefIds() const;
    int GetCardCost(int card) const;                    // both throw for a card without such a price
    int GetCardAltCost(int card) const;

private:
    std::map<int, int> mPrices, mAltPrices;
};
