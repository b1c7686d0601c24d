#pragma once
#include "cTournamentDef.h"
#include "frame/cmpPopup.h"

// Offers the player to keep the cards that a tournament will deal to him.
class cmpSealedKeepCardsPopup : public cmpPopup {
public:
    // Either callback may be missing. It is closed when they are called.
    cmpSealedKeepCardsPopup(const cTournamentDef& tournament, std::function<void(int gems)> purchaseCB, std::function<void()> skipCB);
    std::string_view ClassName() const override { return "cmpSealedKeepCardsPopup"; }
    void CleanUp() override;

private:
    void PurchaseClicked();
    void Skip();

    int mGemCost = 0;
    std::function<void(int gems)> mPurchaseCB;
    std::function<void()> mSkipCB;
    ui::Ref<cKivoImage> mPanel;
};
