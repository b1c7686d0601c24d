// What real money buys. Every portal has prices of its own, and the running one is told of each offer as it loads.
#pragma once
#include "cRecordReader.h"
#include <functional>
#include <map>

// The item that one portal's payment page sells for an offer.
struct cZevuItemDef {
    explicit cZevuItemDef(const cJson& object);
    static void CleanUp();                              // forgets all SKU ids, so that the definitions can be built again

    int SkuId = 0, SkuUnitPrice = 0, ItemId = 0;
    std::string Name, ImageUrl;
};

// The running portal as the definitions see it, and what they list for it, by product identifier.
struct cPortalListings {
    static inline std::string PortalType = "ipad";      // set before the definitions load
    // How the portal writes a price; without a portal it is the bare number.
    static inline std::function<std::string(int price)> LocalizePrice = [](int price) { return std::to_string(price); };
    static inline std::map<std::string, int, std::less<>> PortalPrices;
    static inline std::map<std::string, std::string, std::less<>> ProductIdToStoreKitId;
    static inline std::map<std::string, cZevuItemDef, std::less<>> ProductIdToZevuItems;
};

class cPortalOffer {
public:
    int GetPortalPrice() const;                         // both throw where the running portal has no such price
    int GetPortalValuePrice() const;

    std::string Identifier;                             // of the product
    std::string StoreKitId;                             // of the device store's product, empty for none
    std::optional<cZevuItemDef> ZevuItem;
    using cPrices = std::map<std::string, int, std::less<>>;
    cPrices Prices, SalePrices, ValuePrices;            // by portal; the last are shown for comparison

protected:
    struct cPriceKind {
        std::string_view Prefix;
        cPrices cPortalOffer::*Field;
    };
    static constexpr cPriceKind PRICE{"Price_portal_", &cPortalOffer::Prices};
    static constexpr cPriceKind SALE_PRICE{"SalePrice_portal_", &cPortalOffer::SalePrices};
    static constexpr cPriceKind VALUE_PRICE{"ValuePrice_portal_", &cPortalOffer::ValuePrices};

    explicit cPortalOffer(bool errorsNamePortal) : mErrorsNamePortal(errorsNamePortal) {}
    void ReadOffer(const cJson& object, std::string_view record, std::initializer_list<cPriceKind> kinds);
    void TellPortal(const cPrices& prices) const;
    int PriceIn(const cPrices& prices, std::string_view kind) const;

private:
    bool mErrorsNamePortal;
};
