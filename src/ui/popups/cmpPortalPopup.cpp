#include "cmpPortalPopup.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpPortalPopup::cmpPortalPopup(const char* pictureName, const char* titleKey)
    : mBackground(mUiFactory.CreateImage(0, Scale(cConstants::GAME_HEIGHT), pictureName, {}, {.hAlign = eKivoHAlign::CENTER})),
      mContent(mPanelFactory.CreateContainer(0, 0, mBackground->Width(), mBackground->Height())) {
    constexpr double TITLE_WIDTH = 360, TITLE_HEIGHT = 42, TITLE_Y = 16, CLOSE_Y = 18;
    pointerChildren = false;
    mPanelFactory.CreateLabelIn({(mBackground->Width() - Scale(TITLE_WIDTH)) / 2, Scale(TITLE_Y), Scale(TITLE_WIDTH), Scale(TITLE_HEIGHT)},
                                Look::LabelStyleHeaderKelmScot, Scale(34), {.text = L(titleKey), .textAlign = ui::TextStyle::Centre});
    mBackground->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(0, 0, [this](cComponentData&) { Close(mCloseSeconds); },
        {.hAlign = eKivoHAlign::RIGHT, .right = Scale(CLOSE_Y), .top = Scale(CLOSE_Y), .vAlign = eKivoVAlign::TOP}))->name = "close";
}

static constexpr double SLIDE_DELAY = .01;

void cmpPortalPopup::Open(double seconds, ui::Easing curve) { SlideIn(*mBackground, seconds - SLIDE_DELAY, SLIDE_DELAY, std::move(curve)); }

void cmpPortalPopup::Close(double seconds, std::function<void()> then, double below) {
    SetWaiting(false);
    SlideOut(*mBackground, [then = std::move(then)] {
        popups().CloseGenericKivoComponentPopup();
        if (then) then();
    }, seconds, below);
}

void cmpPortalPopup::SetWaiting(bool isWaiting) {
    constexpr double PATIENCE = 10;
    mPatience.Cancel();
    mIsWaiting = isWaiting;
    mContent->pointerChildren = !isWaiting;
    pointerChildren = false;
    if (isWaiting) mPatience = timer().After(this, PATIENCE, [this] { Unanswered(); });
}

void cmpPortalPopup::Unanswered() { pointerChildren = true; }
