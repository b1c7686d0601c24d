#pragma once
#include "cBundleDef.h"
#include "cExpansionDef.h"
#include "cmpSalePage.h"
#include "frame/cOwnPopup.h"
#include "json.h"

// Sells the box of a coming set, until the set opens, or a bundle as long as it is on sale.
class cmpPreSale : public cmpSalePage {
public:
    explicit cmpPreSale(const cExpansionDef& set);
    explicit cmpPreSale(const cBundleDef& bundle);
    std::string_view ClassName() const override { return "cmpPreSale"; }

private:
    struct cTexts { std::string SetIcon, Title; std::array<std::string, 3> Contents; std::string Details{}; };
    void CreateFrame(const cTexts& texts);
    void ShowCountdown(std::int64_t end);
    void Shown() override;
    std::string Background() const;

    // ---- a set's box
    void CreateSetPresaleLayout();
    void PresaleSetPurchaseClicked();
    void PurchasePresaleBundleCB(const std::string& result, const cJson& cards);
    void ClosedOpenedPresaleBundleCB(const std::string& reason);

    // ---- a bundle
    void PricesReceived() override { CreateSpecialBundleLayout(); }
    void CreateSpecialBundleLayout();
    void CreateCards();
    void CreatePriceButtons();
    void PurchaseForMoney();
    void PurchaseForCoins();
    void PurchaseForGems();

    const cExpansionDef* const mExpansionDef;           // either of them
    const cBundleDef* const mSpecialBundle;
    ui::Ref<cKivoContainer> mLayout;
    ui::Ref<cKivoImage> mPurchaseButton;
    cOwnPopup mOpenedBox;
};
