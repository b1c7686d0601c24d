#include "cDynamicStoreData.h"
#include "cGameError.h"

cDynamicStoreData::cDynamicStoreData(std::int64_t expiryTime, eCurrencyType currency, const cJson& rows, std::optional<eCurrencyType> altCurrency)
    : ExpiryTime(expiryTime), CurrencyType(currency), AltCurrencyType(altCurrency) {
    for (const cJson& row : rows) {
        const int card = asInt(member(row, 0));
        mPrices[card] = asInt(member(row, 1));
        if (altCurrency && row.size() > 2) mAltPrices[card] = asInt(member(row, 2));
    }
}

std::vector<int> cDynamicStoreData::GetCardDefIds() const {
    std::vector<int> cards;
    for (const auto& [card, price] : mPrices) cards.push_back(card);
    return cards;
}

static int priceIn(const std::map<int, int>& prices, int card, int currency, const char* missing) {
    const auto price = prices.find(card);
    if (price == prices.end()) throw cGameError(missing, {{"cardDefId", card}, {"currencyType", currency}});
    return price->second;
}
int cDynamicStoreData::GetCardCost(int card) const { return priceIn(mPrices, card, int(CurrencyType), "Cant find dynamic card cost"); }
int cDynamicStoreData::GetCardAltCost(int card) const {
    return priceIn(mAltPrices, card, AltCurrencyType ? int(*AltCurrencyType) : -1, "Cant find dynamic card alternate currency cost");
}
