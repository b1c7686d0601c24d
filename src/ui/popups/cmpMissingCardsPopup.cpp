#include "cmpMissingCardsPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cardface/cmpCardTooltip.h"
#include "cmpSaveDeckPopup.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cmpHeader.h"
#include "frame/cmpSmallMessagePopup.h"
#include "frame/shortcuts.h"
#include "screens/store/buying.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZonePlayerClient.h"

using Look = cQuorvansUiConstants;

static cZonePlayerClient& zone() { return server().ZonePlayerClient; }

cmpMissingCardsPopup::cmpMissingCardsPopup(cDeckDef deck, cStoreMgr::cCopies missingCards) : mDeck(std::move(deck)), mMissingCards(std::move(missingCards)) {
    constexpr double BANNER_SCALE = .9;
    pointerChildren = false;                            // until the price is known
    const double below = mMainContainer->Height();
    mBackground = mUiFactory.CreateImage(0, below, "campaign_popup_small", {}, {.hAlign = eKivoHAlign::CENTER});
    mBackground->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(0, 0, [this](cComponentData&) { ClosePopup(); },
        {.hAlign = eKivoHAlign::RIGHT, .right = Scale(35), .top = Scale(20), .vAlign = eKivoVAlign::TOP}))->name = "close";
    auto title = mBackground->AddChildComponent(ui::New<cKivoContainer>(Scale(450), Scale(60)));
    title->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER});
    title->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36), {.text = L("popup_missing_cards_title")},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(2)}));

    auto content = mBackground->AddChildComponent(ui::New<cKivoContainer>(Scale(462), Scale(320)));
    content->y = Scale(78);
    content->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER});
    auto all = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(24), {.text = L("popup_missing_cards_purchase_all_text")},
        {.hAlign = eKivoHAlign::CENTER});
    content->AddChildComponent(mUiFactory.CreateVGroup(0, 0, {CreateList(), all}, Scale(15)))
        ->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    mPurchaseButton = content->AddChildComponent(mUiFactory.CreateQuorvansPurchaseButton(Look::BUTTON_SIZE_60_150, [this](cComponentData&) { PurchaseClickedCB(); },
        eCurrencyType::CURRENCY_TWO, -1, {.fontSizeOverride = Scale(30), .labelAlignRight = true},
        {.bottom = -Scale(25), .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "buy", .vAlign = eKivoVAlign::BOTTOM}));

    mBanner = mUiFactory.CreateImage(0, below, "scroll_missing_cards", {.bitmapDataScale = BANNER_SCALE}, {.hAlign = eKivoHAlign::CENTER});
    auto notice = mBanner->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(26),
        {.text = L("popup_missing_cards_promo_cards_text")}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    cQuorvansKivoFactory::FitLabel(*notice, Scale(480));

    ComesBack = false;
    ShowPopupCB = [this] {
        zone().SendGetMissingCardsCost(mMissingCards).Then(Bind([this](int gems) { PriceKnown(gems); }));
    };
}

ui::Ref<cKivoComponent> cmpMissingCardsPopup::CreateList() {
    constexpr double WIDTH = 359, ROW_HEIGHT = 24, NAME_WIDTH = 270, FONT_SIZE = 19;
    constexpr int VISIBLE_ROWS = 7;
    auto rows = ui::New<cKivoContainer>(Scale(WIDTH), Scale(ROW_HEIGHT * double(std::max<std::size_t>(mMissingCards.size(), VISIBLE_ROWS))));
    rows->AddChildComponent(ui::New<cKivoRectangle>(rows->Width(), rows->Height(), cKivoRectangleOptions{.fillColor = Look::COLOR_WHITE, .outlineThickness = 0}));
    for (std::size_t i = 0; i < mMissingCards.size(); ++i) {
        const auto& [id, copies] = mMissingCards[i];
        cQuorvansKivoFactory factory(*rows);
        const auto row = factory.CreateContainer(0, Scale(ROW_HEIGHT * double(i)), Scale(WIDTH), Scale(ROW_HEIGHT));
        if (i % 2 == 0) factory.CreateRectangle(0, 0, row->Width(), row->Height(), {.fillAlpha = .4, .fillColor = 0x106FFE, .outlineThickness = 0});
        auto name = factory.CreateLabelWithStyle(Scale(12), 0, Look::LabelStyleBodyKomika, Scale(FONT_SIZE), {.text = game().GetCardDef(id).CardNameLocalized()},
            {.vAlign = eKivoVAlign::CENTER, .vCenter = -Scale(3)});
        cQuorvansKivoFactory::FitLabel(*name, Scale(NAME_WIDTH));
        factory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(FONT_SIZE), {.text = "x" + std::to_string(copies)},
            {.hAlign = eKivoHAlign::RIGHT, .right = Scale(35), .vAlign = eKivoVAlign::CENTER, .vCenter = -Scale(3)});
        explainCard(*row, id);
    }
    auto list = ui::New<cQuorvansScrollView>(Scale(WIDTH), Scale(VISIBLE_ROWS * ROW_HEIGHT), rows, cScrollViewOptions{.sliderOffset = -Scale(18)});
    list->filters = {cKivoConstants::GetTextOutlineFilter(0, 4)};
    return list;
}

void cmpMissingCardsPopup::PriceKnown(int gems) {
    constexpr double SECONDS = .85 * Look::POPUP_SLIDE_UP_SPEED, DELAY = .2, BANNER_ROOM = 150;
    mPrice = gems;
    dynamic_cast<cKivoLabel&>(*mPurchaseButton->Find("cost")).SetText(std::to_string(gems));
    SlideIn(*mBackground, SECONDS, DELAY);
    timer().Animate(mBanner, SECONDS).To<&ui::Node::y>(mMainContainer->Height() - Scale(BANNER_ROOM)).Delay(2 * DELAY).Ease(ui::ease::BackOut());
}

void cmpMissingCardsPopup::PurchaseClickedCB() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    if (player().CurrencyTwo() < mPrice) {
        if (!std::exchange(mHasAskedForGems, true)) popups().ShowNotEnoughGemsPopup(true);
        return;
    }
    pointerChildren = false;
    cGlobals::StoreMgr->PurchaseMissingCards(mDeck, mMissingCards, mPrice, Bind([this](const std::string& result, const cJson& data) { Purchased(result, data); }));
}

static void QueuePurchaseSuccessPopup() {
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSmallMessagePopup>(cSmallMessagePopupData{
        .TitleText = L("bundle_catch_up_purchase_popup_title"), .MessageText = L("bundle_catch_up_purchase_popup_popup_message"),
        .IconName = "popup_icon_save_deck", .CloseButton = true, .Buttons = {cSmallMessagePopupButtonData{L("okay"), nullptr, Look::BUTTON_SIZE_60_150_GREEN}}}));
}

void cmpMissingCardsPopup::Purchased(const std::string& result, const cJson& data) {
    if (result == cStoreMgr::PURCHASE_FAILED_PRICE_CHANGED) return ClosePopup(showPriceChanged);
    cKivoSounds::Play(cQuorvansSounds::STORE_PURCHASE);
    cGlobals::Header->Update();
    if (player().GetNumSavableDeckSlots() > 0) {
        const auto cards = data.at(1).get<std::vector<int>>(), sideboard = data.at(2).get<std::vector<int>>();
        popups().QueueGenericKivoComponentPopup(ui::New<cmpSaveDeckPopup>([cards, sideboard](int slot) { CopyDeckIntoSlot(slot, cards, sideboard); }, [] {
            QueuePurchaseSuccessPopup();
            popups().ShowNextPopup();
        }));
    } else QueuePurchaseSuccessPopup();
    ClosePopup();
}

void cmpMissingCardsPopup::ClosePopup(std::function<void()> then) {
    SlideOut(*mBanner, nullptr, .75 * Look::POPUP_SLIDE_DOWN_SPEED);
    SlideOut(*mBackground, [then = std::move(then)] {
        popups().CloseGenericKivoComponentPopup();
        if (then) then();
        else popups().ShowNextPopup();
    });
}
