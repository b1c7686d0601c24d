#include "cmpSingleCardPurchasePopup.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cardface/cmpStaticCard.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "popups/editDeck.h"

using Look = cQuorvansUiConstants;

cmpSingleCardPurchasePopup::cmpSingleCardPurchasePopup(int id, bool isFoil, bool isLimitedEdition) {
    constexpr double TITLE_TOP = 14, TITLE_WIDTH = 320, CARD_LEFT = 60, CARD_BOX = 138, TEXT_RIGHT = 57, TEXT_WIDTH = 322, MESSAGE_WIDTH = 230;
    auto frame = mUiFactory.CreateImage(0, 0, "popup_small", {}, CENTRED);
    const auto close = [](cComponentData&) { popups().GoOn(); };
    frame->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(0, 0, close,
        {.hAlign = eKivoHAlign::RIGHT, .right = Scale(6), .top = Scale(30), .vAlign = eKivoVAlign::TOP}));
    auto title = frame->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = L("store_singles_purchase_popup_title")}, {.hAlign = eKivoHAlign::CENTER, .top = Scale(TITLE_TOP), .vAlign = eKivoVAlign::TOP}));
    cQuorvansKivoFactory::FitLabel(*title, Scale(TITLE_WIDTH));

    auto box = frame->AddChildComponent(ui::New<cKivoContainer>(Scale(CARD_BOX), Scale(CARD_BOX)));
    box->SetAlignmentProperties({.hAlign = eKivoHAlign::LEFT, .left = Scale(CARD_LEFT), .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(10)});
    auto card = box->AddChildComponent(ui::New<cmpStaticCard>(id, eCardScale::CARD_SCALE_SMALL, isFoil, isLimitedEdition));
    card->SetAlignmentProperties(CENTRED);
    card->filters = {Look::DropShadow};

    auto name = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(30), {.text = game().GetCardDef(id).CardNameLocalized()}, IN_COLUMN);
    cQuorvansKivoFactory::FitLabel(*name, Scale(TEXT_WIDTH));
    auto message = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(24),
        {.maxTextWidth = int(Scale(MESSAGE_WIDTH)), .text = L("store_singles_purchase_popup_message"), .textAlign = ui::TextStyle::Centre}, IN_COLUMN);
    auto area = frame->AddChildComponent(ui::New<cKivoContainer>(Scale(TEXT_WIDTH), frame->Height()));
    area->SetAlignmentProperties({.hAlign = eKivoHAlign::RIGHT, .right = Scale(TEXT_RIGHT)});
    area->AddChildComponent(mUiFactory.CreateVGroup(0, 0, {name, message}, Scale(4)))->SetAlignmentProperties(CENTRED);

    frame->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150, close, L("okay"), {.fontSizeOverride = Scale(30)},
        {.bottom = -Scale(10), .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay", .vAlign = eKivoVAlign::BOTTOM}));
    const auto edit = [](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        popups().CloseGenericKivoComponentPopup();
        chooseDeckToEdit();
    };
    mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150_GREEN, edit, L("store_open_pack_edit_deck"), {.fontSizeOverride = Scale(24)},
        {.bottom = Scale(12), .hAlign = eKivoHAlign::RIGHT, .name = "edit_deck", .right = Scale(12), .vAlign = eKivoVAlign::BOTTOM});
}

void showBoughtCard(int card) {
    if (const cExpansionDef* set = game().GetExpansionDefFromCardDef(card)) player().UpdateCardsCollectedStat(set->DefId);
    cGlobals::Header->Update();
    popups().ShowGenericKivoComponentPopup(ui::New<cmpSingleCardPurchasePopup>(card));
}
