#pragma once
#include "cEvent.h"
#include "cmpStorePage.h"
#include "frame/cOwnPopup.h"
#include "rdrStoreSingleCard.h"

// Ten single cards, until the game server has ten others.
class cmpStoreSinglesTab : public cmpStorePage {
public:
    cmpStoreSinglesTab();
    std::string_view ClassName() const override { return "cmpStoreSinglesTab"; }

private:
    void Shown() override;
    void GetCoinShopCards();
    void CreateSinglesGrid();
    void SinglesRefreshTimerCB();
    void PurchaseSingleCard(int card, eCurrencyType currency, int price);
    void LookAgain(int card, eCurrencyType currency, int price);
    void UpdateTiles();

    ui::Ref<cKivoContainer> mContainer;
    ui::Ref<cKivoHGrid> mGrid;
    ui::Ref<cKivoLabel> mCountdown;
    cKivoRows mOffers;
    cOwnPopup mQuestion;                                // whether to buy at a price of these
    cListener mSecondPassed;
};
