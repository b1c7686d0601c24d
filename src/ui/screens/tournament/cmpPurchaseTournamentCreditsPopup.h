#pragma once
#include "frame/cmpPopup.h"
#include "rdrTournamentCreditPack.h"

// Sells credits for tournaments. It asks for the prices in real money first, and shows nothing but a way out until it has them.
class cmpPurchaseTournamentCreditsPopup : public cmpPopup {
public:
    cmpPurchaseTournamentCreditsPopup();
    std::string_view ClassName() const override { return "cmpPurchaseTournamentCreditsPopup"; }
    void CleanUp() override;

private:
    void GetProductPrices();
    void CreateComponents(const cPortalInst::cPriceList& prices);
    void CreateBonusBanner();
    void PurchaseCB(const rTournamentCreditStoreData& row, eCurrencyType currency);
    void PremiumPurchaseCB(const rTournamentCreditStoreData& row);
    void Close();

    ui::Ref<cKivoImage> mWaitingCloseButton, mPanel;    // the second one once there are prices
};
