#include "cmpHelpPopup.h"
#include "App.h"
#include "cUtils.h"
#include "frame/cPopupMgr.h"

cmpHelpPopup::cmpHelpPopup(int page) : mPage(page) {
    constexpr double SCREEN = cConstants::GAME_HEIGHT, FONT_SIZE = 24, ABOVE_FOOT = 50, LIGHTER = .4;
    if (page == 1) OverrideBackgroundAlpha = LIGHTER;
    mImage = mUiFactory.CreateImage(0, SCREEN, page == 1 ? "instructions_card" : "instructions", {}, {.hAlign = eKivoHAlign::CENTER});
    mImage->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, cQuorvansUiConstants::LabelStyleHeaderKelmScot, FONT_SIZE,
        {.text = ReplaceClickText(L("click_to_continue"))}, {.bottom = ABOVE_FOOT, .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM}));
    mImage->hand = true;
    mImage->SetCustomClickCB([this](cComponentData&) { ClickedCB(); });
    mMiddle = std::floor(SCREEN / 2) - std::floor(mImage->Height() / 2);
    ShowPopupCB = [this] {
        ui::App::Current().time.Animate(mImage, cQuorvansUiConstants::POPUP_SLIDE_UP_SPEED).To<&ui::Node::y>(mMiddle);
    };
}

void cmpHelpPopup::ClickedCB() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    ui::App::Current().time.KillTweens(mImage);         // it may still be on its way up
    mImage->y = mMiddle;
    SlideOut(*mImage, [isFirst = mPage == 0] {
        auto& popups = cPopupMgr::GetInstance();
        popups.CloseGenericKivoComponentPopup();
        if (isFirst) popups.ShowGenericKivoComponentPopup(ui::New<cmpHelpPopup>(1));
        else popups.ShowNextPopup();                    // the battle may have ended meanwhile, and brought rewards
    });
}
