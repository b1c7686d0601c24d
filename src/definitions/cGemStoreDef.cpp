/*
 * Reads a gem pack, builds its identifier and passes on the prices that apply now.
 */
#include "cGemStoreDef.h"
#include "json.h"

cGemStoreDef::cGemStoreDef(const cJson& object) : cPortalOffer(true) {
    constexpr std::string_view record = "cGemStoreDef";
    cRecordReader(object, record)
        .Need("Enabled", Enabled)
        .Need("SalePercent", SalePercent)
        .NeedParsed("BaseGemCount", mBaseGemCount)
        .NeedParsed("BonusGemCount", BonusGemCount)
        .NeedParsed("DotcomBonusGemCount", mDotcomBonusGemCount)
        .Need("SpecialPack", SpecialPack)
        .Need("HiddenUntilSpecial", HiddenUntilSpecial)
        .NeedParsed("GemScale", GemScale)
        .Need("ShowMostPopularFlag", ShowMostPopularFlag);
    ReadOffer(object, record, {PRICE, SALE_PRICE, VALUE_PRICE});
    // The same on every portal, whatever it adds.
    Identifier = "gempack_" + std::to_string(mBaseGemCount + BonusGemCount);
    // This has to follow the reading, since SalePercent decides: above 0 the sale prices go out,
    // otherwise the usual ones.
    TellPortal(IsOnSale() ? SalePrices : Prices);
}

int cGemStoreDef::GetPortalSalePrice() const { return PriceIn(SalePrices, "sale portal price"); }

// With a base of 100 and a dotcom bonus of 20 this gives 120 on "dotcom" and 100 elsewhere. The
// identifier uses the bare 100.
int cGemStoreDef::BaseGemCount() const {
    return mBaseGemCount + (cPortalListings::PortalType == "dotcom" ? mDotcomBonusGemCount : 0);
}
