#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "portal/cPortalInst.h"
#include "rdrKivoBase.h"

struct cTournamentCreditStoreDef;

struct rTournamentCreditStoreData : rKivoBase {
    using cPurchaseCB = std::function<void(const rTournamentCreditStoreData&)>;
    using cCurrencyPurchaseCB = std::function<void(const rTournamentCreditStoreData&, eCurrencyType)>;
    rTournamentCreditStoreData(const cTournamentCreditStoreDef& pack, cPortalInst::cPrice price, cPurchaseCB premium, cCurrencyPurchaseCB purchase)
        : TournamentCreditStoreDef(pack), PortalPriceData(std::move(price)), PremiumPurchaseCB(std::move(premium)), PurchaseCB(std::move(purchase)) {}
    const cTournamentCreditStoreDef& TournamentCreditStoreDef;
    cPortalInst::cPrice PortalPriceData;                // in real money; empty where the portal has none
    cPurchaseCB PremiumPurchaseCB;
    cCurrencyPurchaseCB PurchaseCB;
};

// A pack of credits, with a button for each way to pay.
class rdrTournamentCreditPack : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 536, RDR_HEIGHT = 80;
    explicit rdrTournamentCreditPack(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrTournamentCreditPack"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    const rTournamentCreditStoreData& RdrData() const { return static_cast<const rTournamentCreditStoreData&>(*Data()); }
    void UpdateData(const cKivoRow&) override;

private:
    void AddText(ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text, eKivoHAlign align = eKivoHAlign::CENTER);
    void CreateBonus(int gems);
    void CreateButtons();
    void CreateRibbon(const char* key);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoContainer> mContent;
};
