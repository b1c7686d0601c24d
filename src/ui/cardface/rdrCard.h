#pragma once
#include "cCardNames.h"
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct cCardDef;

// One card of a grid. Screens derive their own rows from it.
struct rCardData : rKivoBase {
    explicit rCardData(int cardDefId, bool isFoil = false, bool isLimitedEdition = false)
        : CardDefId(cardDefId), IsFoil(isFoil), IsLimitedEdition(isLimitedEdition) {}
    int CardDefId;
    bool IsFoil, IsLimitedEdition;
};

// Base of all cells that show a card: it has the card's tooltip. What else it shows is up to the class derived from it.
class rdrCard : public rdrKivoBase {
public:
    static constexpr int RDR_WIDTH = 90, RDR_HEIGHT = 126;
    static constexpr std::uint32_t COLOUR_OF_COPIES = 0x7AFE99;         // their number, on a card

    explicit rdrCard(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrCard"; }
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    virtual void Update() {}                            // draws the row anew
    const cCardDef* CardDef = nullptr;                  // none where the id is unknown

protected:
    void ShowCardTooltip();                             // made when the pointer first comes, and kept
    // Writes the names over a picture of the card or hero that is shown at `scale`. The first call makes the texts.
    void UpdateCardTextOverlay(bool isHero, int id, double scale, ui::Node* parent = nullptr);

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cCardNames> mCardTextOverlay;
    bool mIsFoil = false, mIsLimitedEdition = false;
};
