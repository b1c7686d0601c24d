#include "cmpSearchingPopup.h"
#include "cardface/cSwfCache.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpSearchingPopup::cmpSearchingPopup(double seconds) : mContent(mMainContainer->AddChildComponent(ui::New<cKivoContainer>(mMainContainer->Width(), mMainContainer->Height()))) {
    constexpr double FADE_DURATION = .25, DELAY = .02, TEXT_ABOVE = 15;
    pointerChildren = false;
    mContent->alpha = 0;
    mPicture = cGlobals::SwfCache->GetSwf("assets/swf/searching_icon", [this](cKivoSwf&) { ShowPicture(); });
    mContent->Add(mPicture);
    ShowPicture();
    auto text = mContent->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(36), {.text = L("searching_popup_searching_text")}));
    text->x = (mContent->Width() - text->Width()) / 2;
    text->y = mContent->Height() / 2 - Scale(TEXT_ABOVE);

    ShowPopupCB = [this, seconds] {                     // not before: others may wait in front of it
        timer().Animate(mContent, FADE_DURATION).To<&Node::alpha>(1).Delay(DELAY);
        timer().After(this, DELAY + FADE_DURATION + seconds, [this] {
            timer().Animate(mContent, FADE_DURATION).To<&Node::alpha>(0).Done([] { popups().GoOn(); });
        });
    };
}

void cmpSearchingPopup::CleanUp() {
    SafeCleanUpSwf(mPicture);
    cmpPopup::CleanUp();
}

void cmpSearchingPopup::ShowPicture() {
    if (!mPicture || !mPicture->HasClip()) return;      // it may still be on its way
    mPicture->scaleX = mPicture->scaleY = Scale(1);
    mPicture->x = (mContent->Width() - mPicture->Width()) / 2;
    mPicture->y = (mContent->Height() - mPicture->Height()) / 2;
    mPicture->pointer = mPicture->pointerChildren = false;
    mPicture->Play();
}
