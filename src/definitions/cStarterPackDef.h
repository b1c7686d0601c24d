// A deck's worth of one faction's cards for real money.
#pragma once
#include "cPortalOffer.h"

struct cStarterPackDef : public cPortalOffer {
    explicit cStarterPackDef(const cJson& object);
    std::string GetLocalizedPrice() const;
    std::string GetLocalizedValuePrice() const;

    std::vector<int> Cards;
    bool Enabled = false;
    std::string Background, Icon;
    eQuorvans Quorvan = NONE;
};
