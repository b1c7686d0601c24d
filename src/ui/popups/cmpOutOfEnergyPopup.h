#pragma once
#include "frame/cmpPopup.h"

struct cUpgradeDef;

// Sells energy: all that is missing, and room for more.
class cmpOutOfEnergyPopup : public cmpPopup {
public:
    cmpOutOfEnergyPopup();
    std::string_view ClassName() const override { return "cmpOutOfEnergyPopup"; }

private:
    cKivoGroup::cElements CreateRefill();
    cKivoGroup::cElements CreateUpgrade();
    void PurchaseRefill();
    void PurchaseUpgrade(const std::string& identifier);
    void Purchase(const std::string& identifier);
    void Purchased(const std::string& result);
    void Close();

    const ui::Ref<cKivoContainer> mContent;             // the paper and who stands beside it
    ui::Ref<cKivoImage> mRefillButton;
    ui::Ref<cKivoVGroup> mColumn;
};
