#pragma once
#include "cDeckDef.h"
#include "frame/cmpPopup.h"
#include "screens/store/cStoreMgr.h"

// Lists what the player lacks of somebody's deck, and sells all of it at once. Then he may keep a copy of the deck.
class cmpMissingCardsPopup : public cmpPopup {
public:
    cmpMissingCardsPopup(cDeckDef deck, cStoreMgr::cCopies missingCards);
    std::string_view ClassName() const override { return "cmpMissingCardsPopup"; }

private:
    ui::Ref<cKivoComponent> CreateList();
    void PriceKnown(int gems);
    void PurchaseClickedCB();
    void Purchased(const std::string& result, const cJson& data);
    void ClosePopup(std::function<void()> then = nullptr);

    const cDeckDef mDeck;
    const cStoreMgr::cCopies mMissingCards;
    int mPrice = 0;                                     // in gems
    bool mHasAskedForGems = false;                      // once is enough
    ui::Ref<cKivoImage> mBackground, mPurchaseButton, mBanner;
};
