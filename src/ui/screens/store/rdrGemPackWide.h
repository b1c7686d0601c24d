#pragma once
#include "cGemStoreDef.h"
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct rGemPackData : rKivoBase {
    rGemPackData(const cGemStoreDef& pack, std::string price, std::function<void()> purchaseCB)
        : GemStoreDef(pack), Price(std::move(price)), PurchaseCB(std::move(purchaseCB)) {}
    const cGemStoreDef& GemStoreDef;
    std::string Price;                                  // as the portal writes it
    std::function<void()> PurchaseCB;
    bool IsBestValue = false;
};

// A pack of gems: what it gives, with the bonus, and its price in real money.
class rdrGemPackWide : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 534, RDR_HEIGHT = 80;
    explicit rdrGemPackWide(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrGemPackWide"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }

private:
    void CreateAmounts(const cGemStoreDef& pack);
    cQuorvansKivoFactory mUiFactory{*this};
};
