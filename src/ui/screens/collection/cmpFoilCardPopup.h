#pragma once
#include "frame/cmpPopup.h"

struct cCardDef;

// Makes all copies of a card shine, for gems.
class cmpFoilCardPopup : public cmpPopup {
public:
    cmpFoilCardPopup(const cCardDef& card, std::function<void()> refreshCB);
    std::string_view ClassName() const override { return "cmpFoilCardPopup"; }

private:
    void FoilCardCB();
    void FoilCardPurchaseCB(const std::string& result);

    const cCardDef& mCardDef;
    const std::function<void()> mRefreshCB;             // once they shine
};
