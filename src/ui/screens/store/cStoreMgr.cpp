#include "cStoreMgr.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"
#include "cUpgradeDef.h"
#include "services/cAmfMgr.h"

namespace {
struct cPrice {
    int Coins = 0, Gems = 0;
};
}

int cStoreMgr::GetEnergyPrice(int points) { return std::max(1, int(points * cGlobals::GameData->EnergyCost)); }

static cPrice priceOf(const std::string& identifier) {
    const std::vector<std::string> parts = split(identifier, '_');
    const std::string& type = parts[0];
    const cDefDataMgr& game = *cGlobals::GameData;
    if (type == cStoreMgr::ITEM_TYPE_ENERGY && parts.size() > 1) return {.Gems = cStoreMgr::GetEnergyPrice(std::stoi(parts[1]))};
    if (type == cStoreMgr::ITEM_TYPE_DECK_SLOT_UPGRADE) return {.Gems = game.DeckSlotGemCost()};
    if (type == cStoreMgr::ITEM_TYPE_MAX_ENERGY_UPGRADE) {
        const cUpgradeDef& upgrade = game.GetUpgradeDef(identifier);
        return upgrade.CurrencyType == "coins" ? cPrice{.Coins = upgrade.Cost} : cPrice{.Gems = upgrade.Cost};
    }
    throw cGameError("Don't know how to purchase item",
                     {{"unknownItemType", type}, {"functionName", "cStoreMgr.CanPurchaseItemWithCurrency"}});
}

bool cStoreMgr::CanPurchaseItemWithCurrency(const std::string& identifier) const {
    const cPrice price = priceOf(identifier);
    return price.Coins <= cGlobals::PlayerDataMgr->CurrencyOne() && price.Gems <= cGlobals::PlayerDataMgr->CurrencyTwo();
}

void cStoreMgr::PurchaseItem(const std::string& identifier, cResultCB done) const {
    if (!CanPurchaseItemWithCurrency(identifier)) return done(PURCHASE_FAILED_INSUFFICIENT_CURRENCY, nullptr);
    cAmfMgr::GetInstance().PurchaseItem(identifier, true, [done = std::move(done)](const cServiceResult& result) {
        if (result.result != cServiceResult::OK) return done(PURCHASE_FAILED_REMOTE_ERROR, result.data);
        if (has(result.data, "vipData")) cGlobals::PlayerDataMgr->UpdateVipData(member(result.data, "vipData"));
        cGlobals::PlayerDataMgr->ProcessMailbox(member(result.data, "mailbox"),
                                                [done, data = member(result.data, "itemParams")] { done(PURCHASE_OK, data); });
    });
}
