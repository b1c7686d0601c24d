#pragma once
#include "cardface/cmpStaticCard.h"
#include "cardface/rdrCard.h"

// One of the ten cards of the moment.
struct rStoreSingleCardData : rCardData {
    rStoreSingleCardData(int card, int coins, int gems, cKivoCB coinsCB, cKivoCB gemsCB)
        : rCardData(card), CardPrice(coins), AltCardPrice(gems), PurchaseCB(std::move(coinsCB)), AltPurchaseCB(std::move(gemsCB)) {}
    int CardPrice, AltCardPrice;                        // coins and gems; -1: not for gems
    bool SoldOut = false;
    cKivoCB PurchaseCB, AltPurchaseCB;                  // they get the renderer's data
};

// The card, and a price button for each currency.
class rdrStoreSingleCard : public rdrCard {
public:
    static constexpr int RDR_WIDTH = 139, RDR_HEIGHT = 282;
    explicit rdrStoreSingleCard(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrStoreSingleCard"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void Update() override;                             // as the player's purse and purchases are now

private:
    ui::Ref<cmpStaticCard> mCard;
    ui::Ref<cKivoComponent> mPurchaseButton, mAltPurchaseButton, mSoldOut, mNotEnough;
};
