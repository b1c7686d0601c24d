#pragma once
#include "cardface/cmpDynamicCard.h"
#include "cardface/rdrCard.h"

// One copy of a card in a deck.
struct rDeckCardData : rCardData {
    explicit rDeckCardData(int cardDefId, bool isFoil = false, bool isLimitedEdition = false, bool isEmpty = false,
                           bool tooltipAtBottom = true, int price = 0)
        : rCardData(cardDefId, isFoil, isLimitedEdition), IsEmpty(isEmpty), TooltipAtBottom(tooltipAtBottom), Price(price) {}
    bool IsEmpty;                                       // a place without a card
    bool TooltipAtBottom;                               // of the screen, else near its top
    int Price;                                          // in gems, while the player does not own this copy
};

class rdrDeckCard : public rdrCard {
public:
    static constexpr int RDR_WIDTH = 110, RDR_HEIGHT = 153;
    static constexpr std::uint32_t COLOUR_OF_MISSING = 0xFF0000;        // of the names of cards that the player lacks

    explicit rdrDeckCard(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrDeckCard"; }
    void CleanUp() override;
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void Update() override;
    void SetDimmed(bool);                               // where a search leaves it out

private:
    const rDeckCardData& Row() const { return static_cast<const rDeckCardData&>(*Data()); }
    void ShowLight();

    ui::Ref<cmpDynamicCard> mCard;                      // borrowed
    ui::Ref<cKivoLabel> mPrice;
    ui::Ref<cKivoHGroup> mPriceTag;
    bool mIsDimmed = false;
};
