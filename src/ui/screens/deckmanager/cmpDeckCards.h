#pragma once
#include "rdrDeckCard.h"

// The cards of a deck or a sideboard, six in a row. Each row lies over the one above, of which the cards' names stay in sight.
class cmpDeckCards : public cKivoContainer {
public:
    static constexpr int CARD_COLUMNS = 6, CARD_H_GAP = 2, CARD_V_GAP = 36;
    using cRow = std::shared_ptr<rDeckCardData>;
    using cRows = std::vector<cRow>;

    // Tiles are called by `names` and their place, counted from 0.
    cmpDeckCards(std::string names, std::function<void(const cRow&)> clickCB) : cKivoContainer(0, 0), mNames(std::move(names)), mClickCB(std::move(clickCB)) {}
    std::string_view ClassName() const override { return "cmpDeckCards"; }
    void CleanUp() override;
    void Show(const cRows&);                            // in this order
    const std::vector<ui::Ref<rdrDeckCard>>& Tiles() const { return mTiles; }

private:
    ui::Ref<rdrDeckCard> TileOf(const cRow&);

    const std::string mNames;
    std::function<void(const cRow&)> mClickCB;
    std::vector<ui::Ref<rdrDeckCard>> mTiles;
};
