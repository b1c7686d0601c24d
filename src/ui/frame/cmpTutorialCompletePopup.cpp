#include "cmpTutorialCompletePopup.h"
#include "cmpDialogPopup.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"
#include "shortcuts.h"

using Look = cQuorvansUiConstants;

cmpTutorialCompletePopup::cmpTutorialCompletePopup() {
    constexpr double TITLE_SIZE = 45, PLATE_WIDTH = 331, WIDTH = 386, HEIGHT = 202, LEFT = 88, TOP = 174;
    constexpr double TEXT_LEFT = 34, TEXT_TOP = -16, WRAP = 324, LETTER = 36, BUTTON_BELOW = 54, BOX_TOP = 150;
    constexpr std::uint32_t CREAM = 0xFFFCDA;
    mDialog = mUiFactory.CreateImage(0, 0, "frame_campaigncomplete", {}, {.hAlign = eKivoHAlign::CENTER});
    mDialog->y = mMainContainer->Height();
    auto plate = mDialog->AddChildComponent(ui::New<cKivoContainer>(Scale(PLATE_WIDTH), Scale(54)));
    plate->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = Scale(10), .vAlign = eKivoVAlign::TOP});
    auto title = plate->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(TITLE_SIZE),
        {.fontColor = CREAM, .text = L("tutorial_complete_popup_title")}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    cQuorvansKivoFactory::FitLabel(*title, Scale(PLATE_WIDTH - 20));

    auto content = mDialog->AddChildComponent(ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    content->x = Scale(LEFT), content->y = Scale(TOP);
    content->AddChildComponent(mUiFactory.CreateLabelWithStyle(Scale(TEXT_LEFT), Scale(TEXT_TOP), Look::LabelStyleBodyKomika, Scale(24),
        {.htmlText = withLargeInitial(L("tutorial_complete_popup_text"), LETTER), .maxTextWidth = int(Scale(WRAP)), .textAlign = ui::TextStyle::Justify,
         .verticalSpacing = Scale(-8)}));
    content->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_70_150, [this](cComponentData&) { ButtonClicked(); },
        L("tutorial_complete_popup_okay_button"), {.fontSizeOverride = Scale(45)},
        {.bottom = -Scale(BUTTON_BELOW), .hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay",
         .vAlign = eKivoVAlign::BOTTOM}));
    if (cmpSocialCheckBoxPostToWall::IsOffered()) {
        mPostToWall = content->AddChildComponent(ui::New<cmpSocialCheckBoxPostToWall>("tutorial_complete"));
        mPostToWall->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .top = Scale(BOX_TOP), .vAlign = eKivoVAlign::TOP});
    }
    ShowPopupCB = [this] { SlideIn(*mDialog, .85 * Look::POPUP_SLIDE_UP_SPEED); };
}

void cmpTutorialCompletePopup::ButtonClicked() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    SlideOut(*mDialog, [this] {
        if (mPostToWall) mPostToWall->PostToWall();
        popups().GoOn();
    });
}
