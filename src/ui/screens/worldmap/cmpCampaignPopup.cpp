#include "cmpCampaignPopup.h"
#include "frame/shortcuts.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"
#include "popups/deckLook.h"

using ui::Node;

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
    const double centred = std::floor(mMainContainer->Height() / 2) - std::floor(mPanel->Height() / 2);
    const auto open = [this] {
        pointerChildren = true;
        Arrived();
    };
    if (!mHeroSpeechBubble) {
        timer().Animate(mPanel, mRise.SecondsAlone).To<&Node::y>(centred).Ease(mRise.EaseAlone).Done(open);
        return;
    }
    const double top = centred + Scale(mRise.LowerWithBubble);
    timer().Animate(mHeroSpeechBubble, .95 * UP).To<&Node::y>(top - Scale(mRise.BubbleAbove)).Ease(ui::ease::BackOut());
    timer().After(this, .9 * UP, [this] { mHeroSpeechBubble->ShowSpeechBubble(); });
    timer().Animate(mPanel, .85 * UP).To<&Node::y>(top).Ease(ui::ease::BackOut(1)).Delay(.2).Done(open);
}

void cmpCampaignPopup::SlideAway(std::function<void()> then, double seconds) {
    constexpr double BELOW = 1.15, BUBBLE_ABOVE = 145;
    const double bottom = mMainContainer->Height() * BELOW;
    pointerChildren = false;
    if (mHeroSpeechBubble) timer().Animate(mHeroSpeechBubble, seconds).To<&Node::y>(bottom - Scale(BUBBLE_ABOVE)).Ease(ui::ease::QuadOut);
    timer().Animate(mPanel, seconds).To<&Node::y>(bottom).Ease(mHeroSpeechBubble ? ui::ease::QuadOut : ui::ease::QuadInOut).Done(std::move(then));
}

void cmpCampaignPopup::Close(std::function<void()> then) {
    SlideAway([then = std::move(then)] {
        popups().CloseGenericKivoComponentPopup();
        if (then) then();
    });
}

void cmpCampaignPopup::CloseForNext(cmpSocialCheckBoxPostToWall* post, double seconds) {
    SlideAway([post] {
        if (post) post->PostToWall();
        popups().GoOn();
    }, seconds);
}

// ---- parts

ui::Ref<cKivoLabel> cmpCampaignPopup::Write(cKivoComponent& panel, ui::Rect place, const cKivoLabelStyleDef& style, double size, const cWords& words) {
    const double width = Scale(place.w), height = Scale(place.h);
    auto label = panel.AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(size),
        {.htmlText = words.IsHtml ? words.Text : "", .maxTextWidth = words.Wraps ? int(width) : 0, .text = words.IsHtml ? "" : words.Text,
         .textAlign = words.Align, .verticalSpacing = words.Wraps ? -Scale(6) : 0}));
    if (words.Wraps) fitInto(*label, width, height);
    else cQuorvansKivoFactory::FitLabel(*label, width);
    if (words.IsHtml) label->SetHtmlText(words.Text);   // a smaller one has lost its colours
    const double side = words.Align == ui::TextStyle::Centre ? .5 : words.Align == ui::TextStyle::Right ? 1 : 0;
    label->x = Scale(place.x) + side * (width - label->Width());
    label->y = Scale(place.y) + (words.FromTop ? 0 : (height - label->Height()) / 2);
    return label;
}

ui::Ref<cKivoImage> cmpCampaignPopup::AddButton(cKivoComponent& panel, ui::Point place, const char* image, const std::string& buttonName,
                                                const std::string& text, std::function<void()> clicked) {
    constexpr double TEXT_HEIGHT = .5;                  // of the button's
    auto button = mUiFactory.CreateQuorvansButton(Scale(place.x), Scale(place.y), image, [clicked = std::move(clicked)](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        clicked();
    }, "", {}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = buttonName});
    cQuorvansKivoFactory::SetButtonText(*button, text, std::floor(button->Height() * TEXT_HEIGHT));
    return panel.AddChildComponent(button);
}

void cmpCampaignPopup::AddCloseButton(cKivoComponent& panel, ui::Point place, std::function<void()> clicked) {
    auto button = panel.AddChildComponent(mUiFactory.CreateQuorvansCloseButton(Scale(place.x), Scale(place.y),
        [clicked = std::move(clicked)](cComponentData&) { clicked(); }));
    button->name = "close";
}
