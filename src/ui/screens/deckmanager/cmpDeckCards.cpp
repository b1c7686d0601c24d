/*
 * Lays out a deck's cards as overlapping tiles and keeps them from one Show to the next. Show
 * drops the tiles of rows that are gone, asks TileOf for the tile of each row, places it, and then
 * stores the new order in mTiles. A click goes back to the owner through mClickCB, together with
 * its row.
 */
#include "cmpDeckCards.h"

void cmpDeckCards::CleanUp() {
    mClickCB = nullptr;
    mTiles.clear();
    cKivoContainer::CleanUp();
}

ui::Ref<rdrDeckCard> cmpDeckCards::TileOf(const cRow& row) {
    const auto known = std::ranges::find(mTiles, row, [](const auto& tile) { return tile->Data(); });
    if (known != mTiles.end()) return *known;
    // Held weakly, the row is not kept alive by its own click handler, and a click after its end
    // does nothing.
    const auto clicked = [this, row = std::weak_ptr(row)](cComponentData&) {
        const auto clickCB = mClickCB;                  // it may clean this list up
        if (const cRow shown = row.lock(); shown && clickCB) clickCB(shown);
    };
    return ui::New<rdrDeckCard>(cRendererArgs{.Data = row, .MouseClickCB = clicked, .ComponentData = std::make_shared<cComponentData>(), .IsButton = true});
}

void cmpDeckCards::Show(const cRows& rows) {
    constexpr double CORNER = 8;                        // the cards' are round
    const ui::Rect uncovered{0, 0, Scale(rdrDeckCard::RDR_WIDTH), Scale(CARD_V_GAP + CORNER)};     // nobody need draw the rest
    std::erase_if(mTiles, [&](const ui::Ref<rdrDeckCard>& tile) {              // first, as there are only so many faces
        const bool isGone = std::ranges::find(rows, tile->Data()) == rows.end();
        if (isGone) tile->Remove(), tile->CleanUp();
        return isGone;
    });
    std::vector<ui::Ref<rdrDeckCard>> tiles;
    for (const cRow& row : rows) {
        const int place = int(tiles.size());
        const ui::Ref<rdrDeckCard> tile = TileOf(row);
        // Children are added again only when out of place, as their order decides which card lies
        // over which.
        if (place >= int(Children().size()) || Children()[std::size_t(place)] != tile) Add(tile, place);
        tile->x = Scale(place % CARD_COLUMNS * (rdrDeckCard::RDR_WIDTH + CARD_H_GAP));
        tile->y = Scale(place / CARD_COLUMNS * CARD_V_GAP);
        // With 8 cards, places 0 and 1 have a card below them and are clipped; 2 to 7 are drawn
        // whole.
        tile->clip = place + CARD_COLUMNS < int(rows.size()) ? std::optional(uncovered) : std::nullopt;
        tile->name = mNames + std::to_string(place);
        tile->Update();
        tiles.push_back(tile);
    }
    mTiles = std::move(tiles);
}
