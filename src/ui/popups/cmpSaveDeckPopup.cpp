#include "cmpSaveDeckPopup.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpSaveDeckPopup::cmpSaveDeckPopup(std::function<void(int slot)> save, std::function<void()> skip)
    : mBackground(mUiFactory.CreateImage(0, mMainContainer->Height(), "popup_large", {}, {.hAlign = eKivoHAlign::CENTER})) {
    constexpr double DELAY = .1;
    mBackground->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(0, 0, [this, skip](cComponentData&) { ClosePopup(skip); },
        {.hAlign = eKivoHAlign::RIGHT, .top = Scale(15), .vAlign = eKivoVAlign::TOP}))->name = "close";
    const auto line = [&](double top, const cKivoLabelStyleDef& style, double size, const char* key) {
        mBackground->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(size), {.text = L(key)},
            {.hAlign = eKivoHAlign::CENTER, .top = Scale(top), .vAlign = eKivoVAlign::TOP}));
    };
    line(10, Look::LabelStyleHeaderKelmScot, 36, "popup_save_deck_popup_title");
    line(110, Look::LabelStyleBodyKelmScot, 30, "popup_save_deck_popup_select_deck_text");
    CreateSlots();
    line(455, Look::LabelStyleBodyKomika, 30, "popup_save_deck_popup_clicking_save_text");

    const auto button = [&](const char* image, const char* key, const char* name, std::function<void()> clicked) {
        return mUiFactory.CreateQuorvansButton(0, 0, image, [clicked = std::move(clicked)](cComponentData&) {
            cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
            clicked();
        }, L(key), {}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = name});
    };
    mSaveButton = button(Look::BUTTON_SIZE_60_150_GREEN, "popup_save_deck_popup_save_button", "save",
                         [this, save = std::move(save)] { ClosePopup([save, slot = mSelectedSlot] { save(slot); }); });
    mSaveButton->SetEnabled(false);
    const auto skipButton = button(Look::BUTTON_SIZE_60_150_RED, "popup_save_deck_popup_skip_button", "skip", [this, skip] { ClosePopup(skip); });
    mBackground->AddChildComponent(mUiFactory.CreateHGroup(0, 0, {mSaveButton, skipButton}, Scale(10)))
        ->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});

    pointerChildren = false;
    ShowPopupCB = [this] { SlideIn(*mBackground, .85 * Look::POPUP_SLIDE_UP_SPEED, DELAY); };
}

void cmpSaveDeckPopup::CreateSlots() {
    mBackground->AddChildComponent(createDeckGrid([this](const cDeck& deck) {
        const auto item = mItems.emplace_back(ui::New<cmpDeckSelectorPopupItem>(cDeckSelectorPopupItemData{deck, eDeckType::GENERIC},
            [this](const cDeck& chosen) { DeckSelectedCB(chosen); }));
        if (player().GetDeckType(deck) != eDeckType::GENERIC) item->Disable();      // it is in use
        return item;
    }))->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .hCenter = Scale(20), .top = Scale(160), .vAlign = eKivoVAlign::TOP});
}

void cmpSaveDeckPopup::DeckSelectedCB(const cDeck& deck) {
    const int slot = player().GetDeckIndex(deck->DeckName);
    if (mSelectedSlot != -1) mItems[std::size_t(mSelectedSlot)]->filters.clear();
    mItems[std::size_t(slot)]->filters = {Look::ColorFilterHighlighted};
    mSelectedSlot = slot;
    mSaveButton->SetEnabled(true);
}

void cmpSaveDeckPopup::ClosePopup(std::function<void()> then) {
    SlideOut(*mBackground, [then = std::move(then)] {
        popups().CloseGenericKivoComponentPopup();
        if (then) then();
    }, .9 * Look::POPUP_SLIDE_DOWN_SPEED);
}

void CopyDeckIntoSlot(int slot, const std::vector<int>& deckCards, const std::vector<int>& sideboardCards) {
    player().Debug_ResetDeckByIndex(slot);
    const cDeck deck = player().GetDeckByIndex(slot);
    deck->HeroId = 0;
    for (const int card : deckCards) {
        if (player().NumberOfCardOwnedUnused(card, *deck) <= 0) continue;
        player().AddCardToDeck(card, deck);
        deck->Deck.push_back(card);
    }
    for (const int card : sideboardCards)
        if (player().NumberOfCardOwnedUnused(card, *deck) > 0) deck->Sideboard.push_back(card);
    player().SavePlayerData();
}
