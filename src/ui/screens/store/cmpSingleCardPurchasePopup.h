#pragma once
#include "frame/cmpPopup.h"

// A card that has joined the collection, and the way to a deck for it. Several wait for each other.
class cmpSingleCardPurchasePopup : public cmpPopup {
public:
    explicit cmpSingleCardPurchasePopup(int card, bool isFoil = false, bool isLimitedEdition = false);
    std::string_view ClassName() const override { return "cmpSingleCardPurchasePopup"; }
};

void showBoughtCard(int card);                          // at once, and all that counts the player's cards is right
