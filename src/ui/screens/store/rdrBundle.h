#pragma once
#include "cBundleDef.h"
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct rBundleData : rKivoBase {
    rBundleData(const cBundleDef& bundle, std::string price, std::function<void()> purchaseCB)
        : BundleDef(bundle), Price(std::move(price)), PurchaseCB(std::move(purchaseCB)) {}
    const cBundleDef& BundleDef;
    const std::string Price;                            // as the portal writes it
    const std::function<void()> PurchaseCB;
};

// A bundle for real money, and the card that nothing else brings.
class rdrBundle : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 707, RDR_HEIGHT = 196;
    explicit rdrBundle(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrBundle"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }

private:
    ui::Ref<cKivoImage> CreateOffer(const rBundleData& row);            // returns the button
    void CreateExclusiveCard(int card);
    void ShowSoldOut(cKivoImage& button);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mContent;
};
