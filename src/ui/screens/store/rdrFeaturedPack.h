// The offer of the week: a pack, or a single card that each player can buy once.
#pragma once
#include "cFeaturedPackDef.h"
#include "rdrStoreProduct.h"

struct cCardDef;

class rdrFeaturedPack : public rdrStoreProduct {
public:
    static constexpr double RDR_WIDTH = 200, RDR_HEIGHT = 247;
    rdrFeaturedPack(const cFeaturedPackDef& offer, cPurchaseCB purchaseCB);
    std::string_view ClassName() const override { return "rdrFeaturedPack"; }
};

class rdrStoreSpecialCard : public rdrStoreProduct {
public:
    static constexpr double RDR_WIDTH = 146, RDR_HEIGHT = 268;
    rdrStoreSpecialCard(const cCardDef& card, cPurchaseCB purchaseCB);
    std::string_view ClassName() const override { return "rdrStoreSpecialCard"; }
    void Update() override;

private:
    const bool mIsSoldOut;
};
