#include "rdrFeaturedPack.h"
#include "cCardDef.h"
#include "cCardStoreDef.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/readableCard.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

rdrFeaturedPack::rdrFeaturedPack(const cFeaturedPackDef& offer, cPurchaseCB purchaseCB)
    : rdrStoreProduct({RDR_WIDTH, RDR_HEIGHT}, RDR_HEIGHT - 2 * BUTTON_HEIGHT, {offer.PackDefId, offer.Price1, offer.Price2}, std::move(purchaseCB)) {
    constexpr double PICTURE_SCALE = .7622;
    ShowPack("pack_", game().GetPackDef(offer.PackDefId).Image, offer.PackDefId, PICTURE_SCALE);
}

static const cStoreSpecialCardCost& priceOf(const cCardDef& card) { return game().GetSpecialCardCost(card.Rarity); }

rdrStoreSpecialCard::rdrStoreSpecialCard(const cCardDef& card, cPurchaseCB purchaseCB)
    : rdrStoreProduct({RDR_WIDTH, RDR_HEIGHT}, RDR_HEIGHT - 2 * BUTTON_HEIGHT, {card.DefId, priceOf(card).Price1, priceOf(card).Price2}, std::move(purchaseCB)),
      mIsSoldOut(player().GetFeatureFlag(eFeatureFlags::SPECIAL_CARD_PURCHASE_TIME_INDEX) == game().FeaturedExpiryTime()) {
    auto picture = createReadableCard(card.DefId, eCardScale::CARD_SCALE_HALF);
    picture->SetHorizontalAlignment(eKivoHAlign::CENTER);
    Show(picture);
    Update();
    if (!mIsSoldOut) return;
    picture->filters = {Look::ColorFilterDisabled, Look::DropShadow};
    mUiFactory.CreateLabelIn({0, 0, Width(), picture->Height()}, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = L("store_singles_soldout"), .textAlign = ui::TextStyle::Centre}, {.mouseEnabled = false});
}

void rdrStoreSpecialCard::Update() {
    rdrStoreProduct::Update();
    if (!mIsSoldOut) return;
    mCoins->SetEnabled(false);
    mGems->SetEnabled(false);
}
