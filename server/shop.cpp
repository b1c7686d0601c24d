#include "shop.h"
#include "cBundleDef.h"
#include "cCardStoreDef.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cFeaturedPackDef.h"
#include "cHeroStoreDef.h"
#include "cPackDef.h"
#include "cTournamentCreditStoreDef.h"
#include "cUpgradeDef.h"
#include "cWebCalls.h"
#include "clock.h"
#include "rewards.h"
#include "rotation.h"
#include <algorithm>

namespace {
struct cItem {
    std::string Identifier, Type;
    int Number;                                         // the first argument, mostly a definition's id

    explicit cItem(const std::string& identifier) : Identifier(identifier), Type(identifier.substr(0, identifier.find('_'))) {
        Number = Identifier.size() > Type.size() ? parseInt(Identifier.substr(Type.size() + 1)) : 0;
    }
    bool IsFor(char currency) const { return Type[0] == currency; }     // of the kinds that are sold for either
};

// Where a definition says -1 or nothing, the item is not for sale.
cPrice priceOf(const cItem& item, int coins, int gems) {
    const cPrice price = item.IsFor('c') ? cPrice{.Coins = coins} : cPrice{.Gems = gems};
    if (price.Coins <= 0 && price.Gems <= 0) refuse();
    return price;
}
template<class Def> cPrice priceOf(const cItem& item, const Def& def) { return priceOf(item, def.Price1, def.Price2); }

void buyOnce(cAccount& account, const std::string& identifier) {
    if (std::ranges::count(account.BoughtOnce, identifier)) refuse();
    account.BoughtOnce.push_back(identifier);
}
void mail(cAccount& account, const std::string& identifier, const cJson& goods = nullptr) {
    account.Send(cMailboxMessageData::MESSAGE_TYPE_PURCHASE, cJson::array({unixTime(), 0, identifier, goods}));
}

// ------------------------------------------------------------------ packs
// Packs may hold stones and essences, too, which the client shows beside the cards.
cJson openPacks(cAccount& account, const std::vector<int>& ids) {
    cJson cards = cJson::array(), drops = cJson::array();
    for (const int id : ids) {
        const cPackDef& pack = cGlobals::GameData->GetPackDef(id);
        cards.push_back(openPack(pack));
        drops.push_back(dropsOf(account, pack));
    }
    account.Announce(cMailboxMessageData::MESSAGE_TYPE_SMARTFOX_PROCESS_PACK_DROPS, cJson::array({0, drops}));
    return cards;
}

cJson buyPack(cAccount& account, const cItem& item, const cPackDef& pack, cPrice price) {
    pay(account, price);
    const cJson cards = openPacks(account, {pack.DefId})[0];
    mail(account, item.Identifier, cards);
    return cards;
}
cJson buyNewPack(cAccount& account, const cItem& item) {
    const cPackDef& pack = cGlobals::GameData->GetPackDef(item.Number);
    return buyPack(account, item, pack, priceOf(item, pack.Price1(), pack.Price2()));
}
cJson buyFeaturedPack(cAccount& account, const cItem& item) {
    const cJson offers = featuredOffers(unixTime());
    if (asText(member(offers, "ExpiryDateUtc")) != std::to_string(item.Number)) refuse();
    const cFeaturedPackDef featured(member(offers, "FeaturedPack"));
    return buyPack(account, item, cGlobals::GameData->GetPackDef(featured.PackDefId), priceOf(item, featured));
}
cJson buyMultipack(cAccount& account, const cItem& item) {
    const cMultipackDef& packs = cGlobals::GameData->GetMultipackDef(item.Number);
    if (!packs.Enabled) refuse();
    pay(account, priceOf(item, packs.Price1(), packs.Price2()));
    const cJson cards = openPacks(account, packs.PackDefIds);
    mail(account, item.Identifier, cards);
    return cards;
}
cJson buySpecialBundle(cAccount& account, const cItem& item) {
    const cBundleDef& bundle = cGlobals::GameData->GetSpecialBundleDef(item.Identifier.substr(item.Type.size() + 1));
    if (!bundle.IsCurrentlyForSale()) refuse();
    pay(account, priceOf(item, bundle));
    if (bundle.PurchaseOnlyOnce) buyOnce(account, bundle.Identifier);
    account.Gems += bundle.GemCount;
    const cJson goods = {{"ExclusiveCard", bundle.ExclusiveCardDefId}, {"CardsFromPacks", openPacks(account, bundle.PackDefIds)},
                         {"SingleCards", bundle.CardDefIds}};
    mail(account, item.Identifier, goods);
    return goods;
}

// ------------------------------------------------------------------ single things
cJson buyHero(cAccount& account, const cItem& item) {
    const cHeroStoreDef& hero = cGlobals::GameData->GetHeroStoreDef(item.Number);
    if (!hero.IsReleased() || hero.UnlocksInCampaign) refuse();
    pay(account, priceOf(item, hero));
    mail(account, item.Identifier);
    return nullptr;
}
cJson buyCard(cAccount& account, const cItem& item, cPrice price) {
    pay(account, price);
    mail(account, item.Identifier);
    return nullptr;
}
cJson buyStoreCard(cAccount& account, const cItem& item, const cCardStoreDef& card) {
    if (!card.Enabled) refuse();
    return buyCard(account, item, priceOf(item, card));
}
cJson buyPromoCard(cAccount& account, const cItem& item) {
    return buyStoreCard(account, item, cGlobals::GameData->GetPromoCard(item.Number));
}
cJson buyGuildCard(cAccount& account, const cItem& item) {
    return buyStoreCard(account, item, cGlobals::GameData->GetGuildCard(item.Number));
}
cJson buyAnyCard(cAccount& account, const cItem& item) {
    const cCardDef& card = cGlobals::GameData->GetCardDef(item.Number);
    if (cardsOnSale([&](const cCardDef& other) { return other.DefId == card.DefId; }).empty()) refuse();
    return buyCard(account, item, {.Gems = cGlobals::GameData->GetCardPurchaseCostForRarity(card.Rarity)});
}
cJson buyFoil(cAccount& account, const cItem& item) {
    const eRarities rarity = cGlobals::GameData->GetCardDef(item.Number).Rarity;
    return buyCard(account, item, {.Gems = cGlobals::GameData->GetCardFoilCostForRarity(rarity)});
}

cJson buyEnergy(cAccount& account, const cItem& item) {
    if (item.Number < 0 || item.Number > account.EnergyMax - account.Energy) refuse();
    pay(account, {.Gems = std::max(1, int(item.Number * cGlobals::GameData->EnergyCost))});
    account.Energy += item.Number;
    mail(account, item.Identifier);                     // the client learns its new balances when it confirms this
    return item.Number;
}
cJson buyUpgrade(cAccount& account, const cItem& item) {
    const cUpgradeDef& upgrade = cGlobals::GameData->GetUpgradeDef(item.Identifier);
    const bool isForCoins = upgrade.CurrencyType == "coins";
    pay(account, {.Coins = isForCoins ? upgrade.Cost : 0, .Gems = isForCoins ? 0 : upgrade.Cost});
    buyOnce(account, item.Identifier);
    account.EnergyMax += upgrade.Amount;
    account.Energy += upgrade.Amount;
    mail(account, item.Identifier);
    return upgrade.Amount;
}
cJson buyDeckSlot(cAccount& account, const cItem& item) {
    if (item.Number < 1 || item.Number > cGlobals::GameData->MaxPurchasableDeckSlots()) refuse();
    pay(account, {.Gems = cGlobals::GameData->DeckSlotGemCost()});
    buyOnce(account, item.Type + "_" + std::to_string(item.Number));
    mail(account, item.Identifier);
    return nullptr;
}
cJson buyTournamentCredits(cAccount& account, const cItem& item) {
    const auto& offers = cGlobals::GameData->TournamentCreditStoreDefs();
    const auto offer = std::ranges::find(offers, item.Number, &cTournamentCreditStoreDef::TournamentCreditAmount);
    if (offer == offers.end()) refuse();
    pay(account, priceOf(item, *offer));
    account.TournamentCredits += offer->TournamentCreditAmount;
    mail(account, item.Identifier);
    return offer->TournamentCreditAmount;
}
}

void pay(cAccount& account, cPrice price) {
    if (account.Coins < price.Coins || account.Gems < price.Gems) refuse("INSUFFICIENT_CURRENCY");
    account.Coins -= price.Coins;
    account.Gems -= price.Gems;
}

cJson buy(cAccount& account, const std::string& identifier) {
    static const std::map<std::string, cJson (*)(cAccount&, const cItem&)> COUNTERS{
        {"cnewpack", buyNewPack}, {"pnewpack", buyNewPack}, {"cfpack", buyFeaturedPack}, {"pfpack", buyFeaturedPack},
        {"cmultipack", buyMultipack}, {"pmultipack", buyMultipack}, {"cspecial", buySpecialBundle}, {"pspecial", buySpecialBundle},
        {"chero", buyHero}, {"phero", buyHero}, {"cpromocard", buyPromoCard}, {"ppromocard", buyPromoCard},
        {"pguildcard", buyGuildCard}, {"parsenalcard", buyGuildCard}, {"card", buyAnyCard}, {"foil", buyFoil},
        {"energy", buyEnergy}, {"maxenergyupgrade", buyUpgrade}, {"deckslotupgrade", buyDeckSlot},
        {"ccreditpack", buyTournamentCredits}, {"pcreditpack", buyTournamentCredits}};
    const cItem item(identifier);
    const auto counter = COUNTERS.find(item.Type);
    if (counter == COUNTERS.end()) refuse();
    return counter->second(account, item);
}
