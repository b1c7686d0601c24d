#include "cmpSealedKeepCardsPopup.h"
#include "cDefDataMgr.h"
#include "cPackDef.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpSealedKeepCardsPopup::cmpSealedKeepCardsPopup(const cTournamentDef& tournament, std::function<void(int)> purchaseCB, std::function<void()> skipCB)
    : mPurchaseCB(std::move(purchaseCB)), mSkipCB(std::move(skipCB)) {
    constexpr double DELAY = .2;
    if (tournament.PackRules)
        for (const int pack : tournament.PackRules->PackDefIds) mGemCost += game().GetPackDef(pack).Price2();
    mPanel = mUiFactory.CreateImage(0, mMainContainer->Height(), "campaign_popup_small", {}, {.hAlign = eKivoHAlign::CENTER});
    cQuorvansKivoFactory factory(*mPanel);
    factory.CreateContainer(0, 0, mPanel->Width(), mPanel->Height());
    factory.CreateQuorvansCloseButton(Scale(598), Scale(16), [this](cComponentData&) { Skip(); })->name = "close";
    factory.CreateLabelIn({Scale(127), Scale(12), Scale(400), Scale(48)}, Look::LabelStyleHeaderKelmScot, Scale(32),
                          {.text = L("popup_sealed_keep_cards_popup_title"), .textAlign = ui::TextStyle::Centre});
    factory.CreateImage(Scale(227), Scale(90), "keepcards");
    factory.CreateLabelIn({Scale(87), Scale(212), Scale(480), Scale(96)}, Look::LabelStyleBodyKomika, Scale(24),
                          {.maxTextWidth = int(Scale(480)), .text = L("popup_sealed_keep_cards_popup_message"), .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-4)});
    const bool isAffordable = player().CurrencyTwo() >= mGemCost;
    const auto purchase = factory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { PurchaseClicked(); }, eCurrencyType::CURRENCY_TWO,
        mGemCost, {.fontSizeOverride = Scale(30), .labelAlignRight = true}, {.enabled = isAffordable, .mouseEnabled = isAffordable, .name = "purchase"});
    const auto skip = factory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_RED, [this](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        Skip();
    }, L("popup_sealed_keep_cards_popup_skip_button"), {.fontSizeOverride = Scale(26)}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "skip"});
    factory.CreateHGroup(0, 0, {purchase, skip}, Scale(20), {.bottom = Scale(48), .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
    ShowPopupCB = [this] { SlideIn(*mPanel, .85 * Look::POPUP_SLIDE_UP_SPEED, DELAY); };
}

void cmpSealedKeepCardsPopup::CleanUp() {
    mPurchaseCB = nullptr;
    mSkipCB = nullptr;
    cmpPopup::CleanUp();
}

void cmpSealedKeepCardsPopup::PurchaseClicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    const auto purchase = mPurchaseCB;
    const int gems = mGemCost;
    popups().CloseGenericKivoComponentPopup();
    if (purchase) purchase(gems);
}

void cmpSealedKeepCardsPopup::Skip() {
    SlideOut(*mPanel, [skip = mSkipCB] {
        popups().CloseGenericKivoComponentPopup();
        if (skip) skip();
    });
}
