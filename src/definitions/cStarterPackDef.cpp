/*
 * Reads a starter pack as a portal offer, lists its price for the running portal, and formats
 * prices through the replaceable LocalizePrice.
 */
#include "cStarterPackDef.h"
#include "json.h"

cStarterPackDef::cStarterPackDef(const cJson& object) : cPortalOffer(false) {
    constexpr std::string_view record = "cStarterPackDef";
    cRecordReader(object, record)
        .Need("Identifier", Identifier)
        .Need("Cards", Cards)
        .Need("Enabled", Enabled)
        .Need("Background", Background)
        .Need("Icon", Icon)
        .Need("Quorvan", Quorvan);
    ReadOffer(object, record, {PRICE, VALUE_PRICE});
    // Needs Identifier and Prices filled by the steps above; the value prices are not listed.
    TellPortal(Prices);
}

std::string cStarterPackDef::GetLocalizedPrice() const { return cPortalListings::LocalizePrice(GetPortalPrice()); }
std::string cStarterPackDef::GetLocalizedValuePrice() const { return cPortalListings::LocalizePrice(GetPortalValuePrice()); }
