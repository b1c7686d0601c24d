// What the store's items cost, by the definitions and by the game server's prices of the moment.
#include "cStoreMgr.h"
#include "cBundleDef.h"
#include "cCardStoreDef.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cFeaturedPackDef.h"
#include "cDeploymentConfig.h"
#include "cGameError.h"
#include "cHeroStoreDef.h"
#include "cItemIdentifier.h"
#include "cPackDef.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "cTournamentCreditStoreDef.h"
#include "cUpgradeDef.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZonePlayerClient.h"

namespace {
using Shop = cStoreMgr;

// A rule fills in only the currency it charges. The others stay 0, which
// CanPurchaseItemWithCurrency lets pass.
struct cPrice {                                         // where a definition says -1, anybody can pay that
    int Coins = 0, Gems = 0, Honour = 0;
};

struct cItem : cItemIdentifier {
    using cItemIdentifier::cItemIdentifier;
    // The type's first letter picks the price: "cpack" costs coins, "ppack" gems, and so does
    // anything else that doesn't begin with c. "card" begins with c as well but is sold for gems,
    // so its rule must not come through here.
    cPrice CoinsOrGems(int coins, int gems) const { return Type[0] == 'c' ? cPrice{.Coins = coins} : cPrice{.Gems = gems}; }
    template <class Def> cPrice CoinsOrGems(const Def& def) const { return CoinsOrGems(def.Price1, def.Price2); }
};

// For offers that come and go: a missing one ends in an error that names the item, not in a null
// dereference.
template <class Def> const Def& there(const Def* offer, const cItem& item) {
    if (!offer) throw cGameError("Missing store offer", {{"identifier", item.Identifier}});
    return *offer;
}

// ------------------------------------------------------------------ rules
cPrice packPrice(const cItem& item, const cPackDef& pack) { return item.CoinsOrGems(pack.Price1(), pack.Price2()); }
// Found by the set and the pack's place in it, while newPack needs only a definition's id. Packs
// have their prices as methods, so they can't use the template above.
cPrice pack(const cItem& item) { return packPrice(item, game().GetPackByOldId(item.Number, item.Second)); }
cPrice newPack(const cItem& item) { return packPrice(item, game().GetPackDef(item.Number)); }
cPrice multipack(const cItem& item) {
    const cMultipackDef& packs = game().GetMultipackDef(item.Number);
    return item.CoinsOrGems(packs.Price1(), packs.Price2());
}
// The price is that of the pack featured now. The rest of the identifier is not compared with it.
cPrice featuredPack(const cItem& item) { return item.CoinsOrGems(there(game().FeaturedPackDef(), item)); }
cPrice presaleBox(const cItem& item) {
    // The box is optional in a set's definition. Turned into a pointer, its absence is handled by
    // there() like that of other offers.
    const auto& box = game().GetExpansionDef(item.Number).PresaleBundle;
    return {.Gems = there(box ? &*box : nullptr, item).Price2};
}
cPrice specialBundle(const cItem& item) { return item.CoinsOrGems(game().GetSpecialBundleDef(item.Rest)); }
cPrice hero(const cItem& item) { return item.CoinsOrGems(game().GetHeroStoreDef(game().GetHeroDef(item.Number).DefId)); }

cPrice promoCard(const cItem& item) { return item.CoinsOrGems(game().GetPromoCard(item.Number)); }
// Serves arsenal cards too. Here h is the letter that counts, and p falls to gems.
cPrice guildCard(const cItem& item) {
    const cCardStoreDef& card = game().GetGuildCard(item.Number);
    return item.Type[0] == 'h' ? cPrice{.Honour = card.PriceHonour} : cPrice{.Gems = card.Price2};
}
cPrice card(const cItem& item) { return {.Gems = game().GetCardPurchaseCostForRarity(game().GetCardDef(item.Number).Rarity)}; }
cPrice foil(const cItem& item) { return {.Gems = game().GetCardFoilCostForRarity(game().GetCardDef(item.Number).Rarity)}; }
// The identifier isn't read beyond its first letter: the price follows the rarity of the card that
// is special at the moment.
cPrice specialCard(const cItem& item) {
    return item.CoinsOrGems(game().GetSpecialCardCost(game().GetCardDef(game().SpecialCard()).Rarity));
}
cPrice featuredCard(const cItem& item) {
    const cFeaturedCardOffer* found = nullptr;
    // Throws both when no sale is on and when the sale has no offer with this index.
    for (const cFeaturedCardOffer& offer : there(game().LimitedSaleDef(), item).Cards)
        if (offer.Index == item.Number) found = &offer;
    return {.Gems = there(found, item).Price2};
}

constexpr int CORE_SET = 0;                             // the market sells its cards for coins
// Prices come from the table that the game server has sent, and without one this throws. The price
// that was shown, the last part of the identifier, plays no role here: of "csinglecard_12_300"
// only the 12 is used.
cPrice coinSingle(const cItem& item) { return {.Coins = there(server().ZonePlayerClient.CoinShopPriceData(), item).GetCardCost(item.Number)}; }
// For the core set the gem shop's table holds coins, in spite of its name.
cPrice coreSingle(const cItem& item) { return {.Coins = there(server().ZonePlayerClient.GemShopPriceDataForExpansion(CORE_SET), item).GetCardCost(item.Number)}; }
cPrice gemSingle(const cItem& item) {
    const cExpansionDef& set = there(game().GetExpansionDefFromCardDef(game().GetCardDef(item.Number).DefId), item);
    // The core set is left out because its table is in coins, see coreSingle; read here, those
    // would be taken for gems.
    const cDynamicStoreData* market = set.DefId == CORE_SET ? nullptr : server().ZonePlayerClient.GemShopPriceDataForExpansion(set.DefId);
    if (market) return {.Gems = market->GetCardCost(item.Number)};
    if (!cGlobals::DeploymentConfig || !cGlobals::DeploymentConfig->StoreSinglesDualCurrencyEnabled) return {};
    // A set without a table of its own falls back on the second price in the coin shop's table.
    return {.Gems = there(server().ZonePlayerClient.CoinShopPriceData(), item).GetCardAltCost(item.Number)};
}

cPrice energy(const cItem& item) { return {.Gems = Shop::GetEnergyPrice(item.Number)}; }
cPrice deckSlot(const cItem&) { return {.Gems = game().DeckSlotGemCost()}; }
cPrice upgrade(const cItem& item) {
    const cUpgradeDef& upgrade = game().GetUpgradeDef(item.Identifier);
    // The definition names its currency, so the type's letter has no say.
    return {.Coins = upgrade.CurrencyType == "coins" ? upgrade.Cost : 0, .Gems = upgrade.CurrencyType == "gems" ? upgrade.Cost : 0};
}
cPrice credits(const cItem& item) {
    const auto& offers = game().TournamentCreditStoreDefs();
    // Offers are told apart by the number of credits alone, and the first with that number counts.
    const auto offer = std::ranges::find(offers, item.Number, &cTournamentCreditStoreDef::TournamentCreditAmount);
    return offer == offers.end() ? cPrice() : item.CoinsOrGems(*offer);
}

cPrice priceOf(const cItem& item) {
    // Keyed by the type's text. Both currencies of a thing can share a rule, as the rule looks at
    // the letter itself. A new type that is sold for the game's currencies needs an entry here, or
    // it ends in the error below, as those for real money do.
    static const std::map<std::string, cPrice (*)(const cItem&)> RULES{
        {Shop::ITEM_TYPE_PACK_COINS, pack}, {Shop::ITEM_TYPE_PACK_PREMIUM, pack},
        {Shop::ITEM_TYPE_NEW_PACK_COINS, newPack}, {Shop::ITEM_TYPE_NEW_PACK_PREMIUM, newPack},
        {Shop::ITEM_TYPE_MULTIPACK_COINS, multipack}, {Shop::ITEM_TYPE_MULTIPACK_PREMIUM, multipack},
        {Shop::ITEM_TYPE_FEATURED_PACK_COINS, featuredPack}, {Shop::ITEM_TYPE_FEATURED_PACK_PREMIUM, featuredPack},
        {Shop::ITEM_TYPE_EXPANSION_PRESALE_BUNDLE_PREMIUM, presaleBox},
        {Shop::ITEM_TYPE_COIN_SPECIAL_BUNDLE, specialBundle}, {Shop::ITEM_TYPE_GEM_SPECIAL_BUNDLE, specialBundle},
        {Shop::ITEM_TYPE_HERO_COINS, hero}, {Shop::ITEM_TYPE_HERO_PREMIUM, hero},
        {Shop::ITEM_TYPE_PROMO_CARD_COINS, promoCard}, {Shop::ITEM_TYPE_PROMO_CARD_PREMIUM, promoCard},
        {Shop::ITEM_TYPE_GUILD_CARD_HONOUR, guildCard}, {Shop::ITEM_TYPE_GUILD_CARD_PREMIUM, guildCard},
        {Shop::ITEM_TYPE_ARSENAL_CARD_HONOUR, guildCard}, {Shop::ITEM_TYPE_ARSENAL_CARD_PREMIUM, guildCard},
        {Shop::ITEM_TYPE_CARD, card}, {Shop::ITEM_TYPE_FOIL_CARD, foil}, {Shop::ITEM_TYPE_FEATURED_CARD, featuredCard},
        {Shop::ITEM_TYPE_COIN_SPECIAL_SINGLE_CARD, specialCard}, {Shop::ITEM_TYPE_GEM_SPECIAL_SINGLE_CARD, specialCard},
        {Shop::ITEM_TYPE_SINGLE_CARD_COINS, coinSingle}, {Shop::ITEM_TYPE_SINGLE_CARD_PREMIUM, gemSingle},
        {Shop::ITEM_TYPE_CORE_SINGLE_CARD, coreSingle},
        {Shop::ITEM_TYPE_ENERGY, energy}, {Shop::ITEM_TYPE_DECK_SLOT_UPGRADE, deckSlot}, {Shop::ITEM_TYPE_MAX_ENERGY_UPGRADE, upgrade},
        {Shop::ITEM_TYPE_COIN_CREDITPACK, credits}, {Shop::ITEM_TYPE_GEM_CREDITPACK, credits}};
    const auto rule = RULES.find(item.Type);
    if (rule == RULES.end())
        throw cGameError("Don't know how to purchase item",
                         {{"unknownItemType", item.Type}, {"functionName", "cStoreMgr.CanPurchaseItemWithCurrency"}});
    return rule->second(item);
}
}

// Fractions are dropped, but it is never free: at .3 gems a point, 17 points cost 5 (from 5.1),
// and a single one costs 1 instead of 0.
int cStoreMgr::GetEnergyPrice(int points) { return std::max(1, int(points * game().EnergyCost)); }

bool cStoreMgr::CanPurchaseItemWithCurrency(const std::string& identifier) const {
    const cPrice price = priceOf(cItem(identifier));
    // All three must be covered, and an exact balance is enough: 100 gems pay for a price of 100.
    return price.Coins <= player().CurrencyOne() && price.Gems <= player().CurrencyTwo() && price.Honour <= player().Honor;
}

bool cStoreMgr::IsSpecialOrPresaleAvailable() const {
    const std::int64_t now = cGlobals::TimeMgr->CurrentTime();
    // A presale date of 0 means that the set has no presale. The box counts until just before the
    // launch; at the very second of it, it no longer does.
    return std::ranges::any_of(game().ExpansionDefs(), [now](const auto& entry) {
        const cExpansionDef& set = *entry.second;
        return set.PresaleBundle && set.PresaleDateUtc != 0 && now < set.LaunchDateUtc;         // also before its presale
    }) || std::ranges::any_of(game().SpecialBundleDefs(), &cBundleDef::IsCurrentlyForSale);
}
