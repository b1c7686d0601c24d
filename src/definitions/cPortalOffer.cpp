/*
 * Reads the parts that real-money offers have in common and publishes them to the shared listings
 * of the running portal. A derived constructor calls ReadOffer to fill the price maps, makes sure
 * Identifier is set, and then calls TellPortal. Later price queries look up the current PortalType
 * in those maps.
 */
#include "cPortalOffer.h"
#include "cConstants.h"
#include "cGameError.h"
#include "json.h"
#include <set>

namespace {

std::set<int> skuIds;                                   // of all items, each once

// The payment page is Japanese; these items are sold under names of their own.
std::string_view fixedName(int skuId) {
    // The position is the SKU id less one: id 1 gives the first name, id 12 the twelfth, and 0 or
    // 30 gives an empty view, which leaves the record's name in force.
    constexpr std::array<std::string_view, 29> names{
        "500ジェム", "1100ジェム", "2350ジェム", "6000ジェム", "12500ジェム", "30000ジェム",
        "500クレジット", "1100クレジット", "2350クレジット", "6000クレジット", "12500クレジット",
        "吟遊詩人パック", "ドラゴンパック",
        "「ホーリー」スターター", "「ミスティック」スターター", "「エンシャント」スターター",
        "「アンデッド」スターター", "「エレメンツ」スターター", "「アルケミー」スターター",
        "ハロウィーンパック", "クリスマスパック", "イースターパック",
        "Zidoru+・アルケミー", "Zidoru+・エンシャント", "Zidoru+・アンデッド", "Zidoru+・エレメンツ",
        "Zidoru+・ホーリー", "Zidoru+・ミスティック", "Zidoru+・無所属"};
    return skuId >= 1 && std::size_t(skuId) <= names.size() ? names[std::size_t(skuId) - 1] : std::string_view{};
}

} // namespace

cZevuItemDef::cZevuItemDef(const cJson& object) {
    cRecordReader(object, "cZevuItemDef")
        .Need("skuId", SkuId)
        .Need("skuUnitPrice", SkuUnitPrice)
        .Need("itemId", ItemId)
        .Need("name", Name)
        .Need("imageUrl", ImageUrl);
    // This comes before the checks, so the blank-name check sees the final name. The record must
    // still have a "name" key even when it is replaced.
    if (const std::string_view name = fixedName(SkuId); !name.empty()) Name = name;

    const auto ensure = [&](bool holds, const char* message) {
        if (!holds) throw cGameError(message, object);
    };
    ensure(SkuId >= 1, "Zevu sku id's must be a positive integer");
    ensure(SkuUnitPrice >= 1, "Zevu sku unit prices must be a positive integer");
    ensure(ItemId >= 1, "Zevu item id's must be a positive integer");
    ensure(Name.find_first_not_of(" \t\r\n") != std::string::npos, "Zevu names must be a non-null, non-empty string");
    // The id is registered last, so an item that fails an earlier check does not occupy it. Ids
    // stay taken until CleanUp, and building the same item twice without it throws.
    ensure(skuIds.insert(SkuId).second, "Zevu items must have different SKU ids");
}

void cZevuItemDef::CleanUp() { skuIds.clear(); }

int cPortalOffer::GetPortalPrice() const { return PriceIn(Prices, "portal price"); }
int cPortalOffer::GetPortalValuePrice() const { return PriceIn(ValuePrices, "portal value price"); }

int cPortalOffer::PriceIn(const cPrices& prices, std::string_view kind) const {
    const std::string& portal = cPortalListings::PortalType;
    if (const auto price = prices.find(portal); price != prices.end()) return price->second;
    // The portal's name is added only for offers constructed with errorsNamePortal set.
    throw cGameError("Trying to get " + std::string(kind) + " for nonexistent portal" + (mErrorsNamePortal ? ": " + portal : ""));
}

void cPortalOffer::ReadOffer(const cJson& object, std::string_view record, std::initializer_list<cPriceKind> kinds) {
    // The key is prefix plus portal, such as "Price_portal_ipad" for a portal named ipad. It must
    // be present for each portal and requested kind; null means no price there, so no entry is
    // made and PriceIn throws for that portal.
    for (const std::string_view portal : cConstants::PORTALS)
        for (const cPriceKind& kind : kinds) {
            const std::string key = std::string(kind.Prefix) + std::string(portal);
            EnsureObjectHasProperties(object, {key}, record);
            if (const cJson& price = member(object, key); !price.is_null()) (this->*kind.Field).emplace(portal, asInt(price));
        }
    cRecordReader(object, record).Given("StoreKitId", StoreKitId).Given("ZevuItem", ZevuItem);
}

void cPortalOffer::TellPortal(const cPrices& prices) const {
    if (Identifier.empty()) return;
    // Without a price for the running portal, the erase makes sure that no price listed earlier
    // under the same identifier remains.
    if (const auto price = prices.find(cPortalListings::PortalType); price != prices.end())
        cPortalListings::PortalPrices.insert_or_assign(Identifier, price->second);
    else cPortalListings::PortalPrices.erase(Identifier);
    if (!StoreKitId.empty()) cPortalListings::ProductIdToStoreKitId.insert_or_assign(Identifier, StoreKitId);
    if (ZevuItem) cPortalListings::ProductIdToZevuItems.insert_or_assign(Identifier, *ZevuItem);
}
