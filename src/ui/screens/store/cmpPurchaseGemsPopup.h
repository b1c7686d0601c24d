#pragma once
#include "frame/cmpPopup.h"
#include "json.h"
#include "portal/cPortalInst.h"

struct cGemStoreDef;

// Sells gems for real money. It asks for the prices each time, and shows nothing but a way out until it has them.
class cmpPurchaseGemsPopup : public cmpPopup {
public:
    cmpPurchaseGemsPopup();
    std::string_view ClassName() const override { return "cmpPurchaseGemsPopup"; }
    void CleanUp() override;

private:
    void AskForPrices();
    void PricesReceived(const cPortalInst::cPriceList& prices);
    cKivoRows Packs(const cPortalInst::cPriceList& prices);
    void Purchase(const cGemStoreDef& pack);
    void Close();

    ui::Ref<cKivoImage> mWaitingCloseButton, mPanel;    // the second one once there are prices
};
