/*
 * Shows the enabled cards of a list in a grid of pages and counts how many of them are unlocked.
 * Each row is given the same update callback, which refreshes the tiles in view and then tells the
 * owner. The count needs no page and can be asked for beforehand.
 */
#include "cmpCardStore.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"
#include "rdrPromoCard.h"

cmpCardStore::cmpCardStore(const std::vector<cCardStoreDef>& cards, std::function<void()> purchaseCB)
    : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)), mPurchaseCB(std::move(purchaseCB)) {
    constexpr int ROWS = 2, COLUMNS = 6;
    constexpr double GAP = 5, TOP = 74;
    player().CheckAllCardUnlocks();                     // he may come straight from what has earned him one
    const auto update = Bind([this] { UpdateCardGrid(); });
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    // Disabled cards get no row and leave no gap. A page holds 2 * 6 = 12, so a 13th enabled card
    // opens a second one.
    for (const cCardStoreDef& card : cards)
        if (card.Enabled) rows->push_back(std::make_shared<rPromoCardData>(card, update));
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    mGrid = factory.CreateSwapGrid(0, 0, RendererClass<rdrPromoCard>(), rows, ROWS, COLUMNS,
        {.nextPageButtonImageName = "arrow_large_blue_right", .previousPageButtonImageName = "arrow_large_blue_left", .vGap = Scale(GAP)},
        {.hAlign = eKivoHAlign::CENTER, .top = Scale(TOP), .vAlign = eKivoVAlign::TOP});
}

void cmpCardStore::UpdateCardGrid() {
    // Only the tiles of the page in view are refreshed.
    for (const auto& tile : mGrid->VisibleRenderers()) static_cast<rdrPromoCard&>(*tile).Update();
    if (mPurchaseCB) mPurchaseCB();
}

cmpCardStore::cCount cmpCardStore::CountUnlocked(const std::vector<cCardStoreDef>& cards) {
    cCount count;
    for (const cCardStoreDef& card : cards) {
        count.All += card.Enabled;
        // A disabled card counts in neither number, even if unlocked: with one such, one open and
        // one locked card the result is 1 of 2.
        count.Unlocked += card.Enabled && player().HasCardUnlocked(card);
    }
    return count;
}
