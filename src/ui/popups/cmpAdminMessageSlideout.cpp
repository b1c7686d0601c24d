#include "cmpAdminMessageSlideout.h"
#include "frame/shortcuts.h"
#include "RichText.h"
#include "deckLook.h"
#include "frame/cAchievementMgr.h"
#include "frame/cQuorvansSounds.h"

using Look = cQuorvansUiConstants;

cmpAdminMessageSlideout::cmpAdminMessageSlideout(const std::string& message) {
    constexpr double WIDTH = 520, HEIGHT = 172, TEXT_WIDTH = 390, TEXT_HEIGHT = 94, HIDDEN = 10, SLIDE = .3, REST = 5;
    mPanel = mMainContainer->AddChildComponent(ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    mPanel->x = mMainContainer->Width();
    mPanel->y = mMainContainer->Height() - mPanel->Height();
    cQuorvansKivoFactory factory(*mPanel);
    factory.CreateContainer(0, 0, mPanel->Width(), mPanel->Height());
    factory.CreateImage(0, 0, "scroll_promounlocked")->Resize(mPanel->Width(), mPanel->Height());
    factory.CreateImage(Scale(22), Scale(52), "popup_icon_error", {.bitmapDataScale = Scale(.5)});
    factory.CreateLabelWithStyle(Scale(104), Scale(26), Look::LabelStyleGoldKelmScot, Scale(20), {.text = L("admin_message_slideout_title")});
    const auto text = factory.CreateLabelWithStyle(Scale(104), Scale(54), Look::LabelStyleBodyKomika, Scale(24),
        {.maxTextWidth = int(Scale(TEXT_WIDTH)), .text = ui::RichText::FromHtml(message).plain,         // the chat has its markup, too
         .verticalSpacing = -Scale(3)});
    fitInto(*text, Scale(TEXT_WIDTH), Scale(TEXT_HEIGHT));
    mPanel->SetIsButton(true);
    mPanel->AllowMouseOverVisualChanges = false;
    mPanel->SetCustomClickCB([this](cComponentData&) { FadeOut(); });

    ShowPopupCB = [this] {
        timer().Animate(mPanel, SLIDE).To<&ui::Node::x>(mMainContainer->Width() - mPanel->Width() + Scale(HIDDEN))
            .Done([] { cKivoSounds::Play(cQuorvansSounds::SLIDEOUT_ADMIN_MESSAGE); });
        timer().After(this, REST, [this] { FadeOut(); });
    };
}

void cmpAdminMessageSlideout::FadeOut() {
    constexpr double FADE = .5;
    if (std::exchange(mPanel->pointer, false)) cGlobals::AchievementMgr->FadeOutAchievementPopup(*mPanel, FADE);
}
