/*
 * Asks whether to foil a card, shows it as it would look and buys the foil through the store. The
 * buy button leads to FoilCardCB, which checks the funds and sends the purchase; the answer comes
 * back to FoilCardPurchaseCB. Only a successful purchase tells the owner to refresh.
 */
#include "cmpFoilCardPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cQuorvansSounds.h"
#include "frame/shortcuts.h"
#include "screens/store/cStoreMgr.h"

using Look = cQuorvansUiConstants;

// The card is kept by reference and read again at the purchase, so the definition must outlive the
// popup.
cmpFoilCardPopup::cmpFoilCardPopup(const cCardDef& card, std::function<void()> refreshCB) : mCardDef(card), mRefreshCB(std::move(refreshCB)) {
    const std::string& cardName = card.CardNameLocalized();
    auto frame = mUiFactory.CreateImage(0, 0, "popup_small", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    cQuorvansKivoFactory factory(*frame);
    factory.CreateContainer(0, 0, frame->Width(), frame->Height());
    factory.CreateLabelIn({Scale(120), Scale(2), Scale(340), Scale(68)}, Look::LabelStyleHeaderKelmScot, Scale(36),
                          {.text = L("collections_foil_confirm_title"), .textAlign = ui::TextStyle::Centre});
    factory.CreateQuorvansCloseButton(Scale(522), Scale(17), [](cComponentData&) { popups().CloseGenericKivoComponentPopup(); });
    // The third argument is the foil look. It is fixed to true here, whatever the player owns, as
    // a preview of what he buys.
    factory.AddComponent(Scale(58), Scale(86), ui::New<cmpStaticCard>(card.DefId, eCardScale::CARD_SCALE_SMALL, true,
        player().IsLimitedEditionCard(card.DefId)), {.filters = {{Look::DropShadow}}});
    factory.CreateLabelIn({Scale(190), Scale(92), Scale(340), Scale(34)}, Look::LabelStyleGoldKelmScot, Scale(24), {.text = cardName});
    factory.CreateLabelWithStyle(Scale(190), Scale(128), Look::LabelStyleBodyKomika, Scale(20),
        {.maxTextWidth = int(Scale(320)), .text = replaceFirst(L("collections_foil_confirm_message"), "[cardName]", cardName), .verticalSpacing = Scale(-4)});
    factory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { FoilCardCB(); }, eCurrencyType::CURRENCY_TWO,
        game().GetCardFoilCostForRarity(card.Rarity), {.fontSizeOverride = Scale(30)},
        {.bottom = Scale(14), .hAlign = eKivoHAlign::CENTER, .name = "buy_foil", .vAlign = eKivoVAlign::BOTTOM});
}

void cmpFoilCardPopup::FoilCardCB() {
    const std::string item = cStoreMgr::Item(cStoreMgr::ITEM_TYPE_FOIL_CARD, mCardDef.DefId);
    // Funds are checked before anything is sent. Without enough gems no purchase starts, and
    // FoilCardPurchaseCB is not reached.
    if (cGlobals::StoreMgr->CanPurchaseItemWithCurrency(item))
        return cGlobals::StoreMgr->PurchaseItem(item, Bind([this](const std::string& result, const cJson&) { FoilCardPurchaseCB(result); }));
    popups().ShowNotEnoughGemsPopup();
}

void cmpFoilCardPopup::FoilCardPurchaseCB(const std::string& result) {
    if (result == cStoreMgr::PURCHASE_OK) {
        cKivoSounds::Play(cQuorvansSounds::STORE_PURCHASE);
        // The refresh comes before the close, so no member is read after the popup has been told
        // to go.
        if (mRefreshCB) mRefreshCB();
    }
    // Reached after a failed purchase as well, which closes the popup without sound or refresh.
    popups().CloseGenericKivoComponentPopup();
}
