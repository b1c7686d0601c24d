#include "cmpCampaignPopup.h"
#include "App.h"

using ui::Node;
static constexpr double UP = cQuorvansUiConstants::POPUP_SLIDE_UP_SPEED, DOWN = cQuorvansUiConstants::POPUP_SLIDE_DOWN_SPEED;

void cmpCampaignPopup::PlaceBelow(ui::Ref<cKivoComponent> panel, ui::Ref<cmpHeroSpeechBubble> bubble) {
    mPanel = std::move(panel);
    mHeroSpeechBubble = std::move(bubble);
    mPanel->SetHorizontalAlignment(eKivoHAlign::CENTER);
    mPanel->y = mMainContainer->Height();
    if (mHeroSpeechBubble) {
        mHeroSpeechBubble->SetHorizontalAlignment(eKivoHAlign::CENTER);
        mHeroSpeechBubble->y = mPanel->y - Scale(mRise.BubbleAbove);
    }
    pointerChildren = false;
    ShowPopupCB = [this] { Rise(); };
}

void cmpCampaignPopup::Rise() {
    auto& time = ui::App::Current().time;
    const double centred = std::floor(mMainContainer->Height() / 2) - std::floor(mPanel->Height() / 2);
    const auto open = [this] { pointerChildren = true; };
    if (!mHeroSpeechBubble) {
        time.Animate(mPanel, mRise.SecondsAlone).To<&Node::y>(centred).Ease(mRise.EaseAlone).Done(open);
        return;
    }
    const double top = centred + Scale(mRise.LowerWithBubble);
    time.Animate(mHeroSpeechBubble, .95 * UP).To<&Node::y>(top - Scale(mRise.BubbleAbove)).Ease(ui::ease::BackOut());
    time.After(this, .9 * UP, [this] { mHeroSpeechBubble->ShowSpeechBubble(); });
    time.Animate(mPanel, .85 * UP).To<&Node::y>(top).Ease(ui::ease::BackOut(1)).Delay(.2).Done(open);
}

void cmpCampaignPopup::SlideAway(std::function<void()> then) {
    constexpr double BELOW = 1.15, SECONDS = .9 * DOWN, BUBBLE_ABOVE = 145;
    auto& time = ui::App::Current().time;
    const double bottom = mMainContainer->Height() * BELOW;
    pointerChildren = false;
    if (mHeroSpeechBubble) time.Animate(mHeroSpeechBubble, SECONDS).To<&Node::y>(bottom - Scale(BUBBLE_ABOVE)).Ease(ui::ease::QuadOut);
    time.Animate(mPanel, SECONDS).To<&Node::y>(bottom).Ease(mHeroSpeechBubble ? ui::ease::QuadOut : ui::ease::QuadInOut).Done(std::move(then));
}
