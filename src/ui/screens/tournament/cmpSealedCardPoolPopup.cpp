#include "cmpSealedCardPoolPopup.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentClient.h"
#include "tournamentParts.h"

using Look = cQuorvansUiConstants;

cmpSealedCardPoolPopup::cmpSealedCardPoolPopup(std::vector<std::vector<int>> packContents, std::vector<int> packDefIds)
    : mPackContents(std::move(packContents)), mPackDefIds(std::move(packDefIds)) {
    constexpr double LEFT = 8, RIGHT = 826, NOTES_Y = 702;
    const auto footer = mMainContainer->AddChildComponent(mUiFactory.CreateImage(0, 0, "campaign_footer_new", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM}));
    footer->pointer = footer->pointerChildren = false;
    CreateNotes(LEFT, RIGHT, NOTES_Y);
    mOpenNextButton = CreateButton(357, Look::BUTTON_SIZE_60_150, "popup_sealed_card_pool_popup_open_next_button", &cmpSealedCardPoolPopup::OpenNextClicked);
    mSkipButton = CreateButton(517, Look::BUTTON_SIZE_60_150_GREEN, "popup_sealed_card_pool_popup_skip_button", &cmpSealedCardPoolPopup::BuildDeckClicked);
    ShowPackNumber("popup_sealed_card_pool_popup_packs_text", 1, int(mPackContents.size()));
    CountDown();
    ShowPopupCB = [this] { SlideUp([this] { ShowNextPack(); }); };
}

ui::Ref<cKivoImage> cmpSealedCardPoolPopup::CreateButton(double x, const char* look, const char* textKey, void (cmpSealedCardPoolPopup::*clicked)()) {
    constexpr double TOP = 700, FONT_SIZE = 26;
    return mMainContainer->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(x), Scale(TOP), look, [this, clicked](cComponentData&) { (this->*clicked)(); }, L(textKey),
        {.fontSizeOverride = Scale(FONT_SIZE)}, {.alpha = 0, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
         .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = textKey, .visible = false}));
}

std::int64_t cmpSealedCardPoolPopup::EndTime() const { return server().TournamentClient.Tournament.StateEndTime; }

void cmpSealedCardPoolPopup::ShowNextPack() {
    constexpr double AFTER_LAST_CARD = .15, FONT_SIZE = 26;
    if (mPackIndex >= std::min(mPackContents.size(), mPackDefIds.size())) return;
    if (mPack) mPack->Leave();
    mPack = ui::New<cmpDealtPack>(mPackContents[mPackIndex], mPackDefIds[mPackIndex]);
    mMainContainer->Add(mPack, 0);
    mPack->Hide();
    ShowPackNumber("popup_sealed_card_pool_popup_packs_text", int(++mPackIndex), int(mPackContents.size()));
    const bool isLast = mPackIndex == mPackContents.size();
    if (isLast) cQuorvansKivoFactory::SetButtonText(*mSkipButton, L("popup_sealed_card_pool_popup_build_deck_button"), Scale(FONT_SIZE));
    timer().After(this, mPack->Open(false) + AFTER_LAST_CARD, [this, isLast] {
        if (!isLast) Appear(*mOpenNextButton);
        Appear(*mSkipButton);
    });
}

void cmpSealedCardPoolPopup::Appear(cKivoImage& button) {
    constexpr double SECONDS = .15;
    button.visible = true;
    button.SetEnabled(true);
    timer().Animate(&button, SECONDS).To<&ui::Node::alpha>(1);
}

void cmpSealedCardPoolPopup::OpenNextClicked() {
    mOpenNextButton->SetEnabled(false);
    ShowNextPack();
}

// The cards are his in any case, also of packs that he has not looked into.
void cmpSealedCardPoolPopup::BuildDeckClicked() {
    SlideOut(*mMainContainer, [] {
        popups().CloseGenericKivoComponentPopup();
        editTournamentDeck();
    }, .9 * Look::POPUP_SLIDE_DOWN_SPEED);
}
