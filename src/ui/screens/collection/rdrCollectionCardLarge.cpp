/*
 * Draws one card of the collection's grid, either to look through or to buy. The shared base
 * borrows a drawn card from the cache, takes in new rows and gives the card back in CleanUp. The
 * grid can hand a renderer another row at any time, so each Update sets everything that depends on
 * the row. Clicks and mouse-overs look up the current row when they happen.
 */
#include "rdrCollectionCardLarge.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cDynamicCardCache.h"
#include "cardface/cmpCardTooltip.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double CARD_WIDTH = 138, CARD_HEIGHT = 193;

// ---- both

rdrCollectionCard::rdrCollectionCard(cRendererArgs args, double width, double height) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, Scale(width), Scale(height));
    mCardArea = mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(Scale(CARD_WIDTH), Scale(CARD_HEIGHT)),
                                        {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    mCardArea->SetIsButton(true);
    mCard = mCardArea->Add(cGlobals::DynamicCardCache->GetCachedDynamicCard(eCardScale::CARD_SCALE_MEDIUM));
}

void rdrCollectionCard::CleanUp() {
    // mCard becomes null as the card goes back to the cache, since it no longer belongs to this
    // renderer. Redraw tests for that.
    cGlobals::DynamicCardCache->ReturnDynamicCardToCache(std::exchange(mCard, nullptr));
    rdrKivoBase::CleanUp();
}

void rdrCollectionCard::UpdateData(const cKivoRow& row) {
    // The same row again changes nothing, even if its contents did; Redraw is there for that. A
    // null row hides the renderer and skips Update.
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    visible = row != nullptr;
    if (row) Update();
}

void rdrCollectionCard::ShowCard(int cardDefId, bool drawsAnew) {
    const cCardDef& card = game().GetCardDef(cardDefId);
    // Definitions are compared by address, so the costly drawing is skipped for the card already
    // shown. drawsAnew forces it when the same card should look different.
    if (drawsAnew || mCard->CardDef() != &card) mCard->UpdateCard(card, {.PlayerData = cGlobals::PlayerDataMgr.get()});
}

// ---- to be looked through

rdrCollectionCardLarge::rdrCollectionCardLarge(cRendererArgs args) : rdrCollectionCard(std::move(args), RDR_WIDTH, RDR_HEIGHT) {
    constexpr double COPIES_LEFT = 7;
    mCopies = mCardArea->Add(mUiFactory.CreateLabelWithStyle(Scale(COPIES_LEFT), 0, Look::LabelStyleHeaderKomika, Scale(19), {.fontColor = rdrCard::COLOUR_OF_COPIES}));
    mCardArea->SetCustomClickCB([this](cComponentData&) {
        // The callback may lead to this renderer being removed; the reference keeps it alive until
        // the handler returns, and data does the same for the row.
        const ui::Ref<rdrCollectionCardLarge> hold = this;
        if (const auto data = ComponentData; data && mMouseClickRendererCB) mMouseClickRendererCB(*data);
    });
    SetTooltipDelay(Look::TOOLTIP_CARD_DELAY);
    SetCustomMouseOverCB([this](cComponentData&) {
        // The tooltip is only made when the pointer first comes over the card, and kept until the
        // row changes or Redraw drops it.
        if (const auto row = Row(); row && !Tooltip())
            SetTooltip(ui::New<cmpCardTooltip>(row->CardDefId, false, eTeam::None, row->IsFoil, row->IsLimitedEdition));
    });
    AllowMouseOverVisualChanges = false;
    Update();
}

void rdrCollectionCardLarge::UpdateData(const cKivoRow& row) {
    // This must come before the base call, after which Data() is already the new row and the test
    // could not tell them apart.
    if (row != Data()) SetTooltip(nullptr);
    rdrCollectionCard::UpdateData(row);
}

void rdrCollectionCardLarge::Redraw() {
    if (const auto row = Row(); row && mCard) {
        SetTooltip(nullptr);
        ShowCard(row->CardDefId, true);
        // The card has just been drawn, so ShowCard inside Update finds the same definition and
        // does not draw it twice.
        Update();
    }
    rdrCollectionCard::Redraw();
}

void rdrCollectionCardLarge::Update() {
    const auto row = Row();
    if (!row) return;
    ShowCard(row->CardDefId);
    mCardArea->SetEnabled(row->IsOwned);
    const int copies = player().NumberOfCardOwned(row->CardDefId);
    // Three copies show "x3"; one or none shows no number.
    mCopies->visible = copies > 1;
    mCopies->SetText("x" + std::to_string(copies));
    // The height depends on the card shown, so it is read after ShowCard.
    mCopies->y = mCard->NameBottom();
    mCard->UpdateCardHighlighted(row->Selected && row->IsOwned);
}

// ---- to be bought

rdrCollectionStoreCardLarge::rdrCollectionStoreCardLarge(cRendererArgs args) : rdrCollectionCard(std::move(args), RDR_WIDTH, RDR_HEIGHT) {
    const auto buy = [this](cComponentData&) { Tell(&rCollectionStoreCardData::PurchaseCB); };
    mCardArea->SetCustomClickCB(buy);
    mCardArea->SetCustomMouseOverCB([this](cComponentData&) { Tell(&rCollectionStoreCardData::MouseOverCB); });
    // The currency is fixed here and Update changes only the cost. The first row must therefore be
    // there already, and a grid must not mix currencies; OnGetGemShopCards gives all its rows the
    // same one.
    mPrice = mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_54_135, buy,
        std::dynamic_pointer_cast<rCollectionStoreCardData>(Data())->CurrenyType, 0, {.fontSizeOverride = Scale(24), .labelAlignRight = true},
        {.hAlign = eKivoHAlign::CENTER, .name = "price", .vAlign = eKivoVAlign::BOTTOM});
    Update();
}

void rdrCollectionStoreCardLarge::Update() {
    const auto row = std::dynamic_pointer_cast<rCollectionStoreCardData>(Data());
    if (!row) return;
    ShowCard(row->DefId);
    dynamic_cast<cKivoLabel&>(*mPrice->Find("cost")).SetText(std::to_string(row->Cost));
    // Only coins are checked. With 300 coins a card for 400 is grey and disabled, while one for
    // 400 gems stays open and the lack of gems is dealt with after the question.
    const bool isAffordable = row->CurrenyType != eCurrencyType::CURRENCY_ONE || row->Cost <= player().CurrencyOne();
    mPrice->SetEnabled(isAffordable);
    mCard->SetEnabled(isAffordable);
    mCard->filters.clear();
    if (!isAffordable) mCard->filters = {Look::ColorFilterDesaturated};
}

void rdrCollectionStoreCardLarge::Tell(std::function<void(const rCollectionStoreCardData&)> rCollectionStoreCardData::*callback) {
    // The local pointer keeps the row alive during its own callback, even if the grid gets new
    // rows meanwhile. A row without that callback is passed over.
    const auto row = std::dynamic_pointer_cast<rCollectionStoreCardData>(Data());
    if (row && row.get()->*callback) (row.get()->*callback)(*row);
}
