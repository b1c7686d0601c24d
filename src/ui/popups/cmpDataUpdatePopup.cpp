#include "cmpDataUpdatePopup.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpDataUpdatePopup::cmpDataUpdatePopup(int seconds, std::function<void()> startAgain)
    : mSecondsLeft(std::max(seconds, 0)), mStartAgain(std::move(startAgain)) {
    constexpr double SLIDE_UP = Look::POPUP_SLIDE_UP_SPEED * .85;
    CanCleanupOnDisconnect = false;
    const auto background = mUiFactory.CreateImage(0, Scale(cConstants::GAME_HEIGHT), "campaign_basic_popup", {}, {.hAlign = eKivoHAlign::CENTER});
    const auto addText = [&](ui::Rect box, const cKivoLabelStyleDef& style, double size, std::string text, bool wraps) {
        return background->AddChildComponent(mUiFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size),
            {.maxTextWidth = wraps ? int(Scale(box.w)) : 0, .text = std::move(text), .textAlign = ui::TextStyle::Centre}));
    };
    addText({145, 14, 286, 45}, Look::LabelStyleHeaderKelmScot, 36, L("data_update_popup_title"), false);
    addText({58, 84, 460, 110}, Look::LabelStyleBodyKomika, 28, L("data_update_popup_text"), true);
    const cKivoLabelStyleDef ofMystics{"KelmScot", Look::GetQuorvanFontColor("MYSTICAL"),
                                       {cKivoConstants::GetTextOutlineFilter(Look::GetQuorvanStrokeColor("MYSTICAL"))}};
    mCountdown = addText({58, 206, 460, 50}, ofMystics, 40, ConvertSecondsToMSString(mSecondsLeft), false);

    ShowPopupCB = [this, background] {
        SlideIn(*background, SLIDE_UP);
        timer().After(this, SLIDE_UP, [this] { mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { SecondPassedCB(); })); });
    };
}

void cmpDataUpdatePopup::CleanUp() {
    ShowPopupCB = nullptr;
    cmpPopup::CleanUp();
}

void cmpDataUpdatePopup::SecondPassedCB() {
    if (mSecondsLeft > 0) mCountdown->SetText(ConvertSecondsToMSString(--mSecondsLeft));
    if (mSecondsLeft > 0) return;
    const auto startAgain = mStartAgain;                // this popup goes first
    popups().CloseGenericKivoComponentPopup();
    startAgain();
}
