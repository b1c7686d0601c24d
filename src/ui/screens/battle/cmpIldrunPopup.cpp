#include "cmpIldrunPopup.h"
#include "frame/shortcuts.h"

cmpIldrunPopup::cmpIldrunPopup(cIldrunPopupData data) : mButtonGroup(std::move(data.ButtonGroup)) {
    constexpr double WIDTH = 690, BUBBLE_TOP = 25, GAP = 10;
    mContent = mUiFactory.CreateContainer((cConstants::GAME_WIDTH - WIDTH) / 2, 0, WIDTH, cConstants::GAME_HEIGHT);
    mGuide = mUiFactory.CreateImage(0, 0, "tutorial_ildrun");
    mGuide->y = -mGuide->Height();
    BuildBubble(data.MessageHtmlText);
    mBubble->x = WIDTH - mBubble->Width(), mBubble->y = BUBBLE_TOP;
    if (mButtonGroup) {
        mButtonGroup->visible = false;                  // nobody taps what he does not see
        mButtonGroup->alpha = 0;
        mButtonGroup->SetAlignmentProperties({.hAlign = eKivoHAlign::RIGHT, .top = BUBBLE_TOP + mBubble->Height() + GAP, .vAlign = eKivoVAlign::TOP});
        mContent->AddChildComponent(mButtonGroup);
    }
    mBubble->scaleX = mBubble->alpha = 0;
    ShowPopupCB = [this] { Show(); };
}

void cmpIldrunPopup::BuildBubble(const std::string& html) {
    constexpr double LEFT = 38, HEIGHT = 246, LARGEST = 30, SMALLEST = 12;
    constexpr int WIDTH = 350;
    mBubble = mUiFactory.CreateImage(0, 0, "text_bubble");
    ui::Ref<cKivoLabel> message;
    for (double size = LARGEST; !message || (message->TextHeight() > HEIGHT && size >= SMALLEST); --size)
        message = ui::New<cKivoLabel>("Komika", size, cKivoLabelOptions{.fontColor = cQuorvansUiConstants::COLOR_BLACK, .htmlText = html,
                                      .maxTextWidth = WIDTH, .textAlign = ui::TextStyle::Centre, .verticalSpacing = -6});
    message->x = LEFT;
    message->SetVerticalAlignment(eKivoVAlign::CENTER);
    mBubble->AddChildComponent(message);
}

void cmpIldrunPopup::Show() {
    constexpr double GUIDE_TOP = 18, GUIDE_SECONDS = .9, BUBBLE_AT = .7, BUBBLE_SECONDS = .15, BUTTONS_AFTER = .4, BUTTONS_SECONDS = .25;
    timer().Animate(mGuide, GUIDE_SECONDS).To<&ui::Node::y>(GUIDE_TOP).Ease(ui::ease::ElasticOut(2, 2.5));
    timer().Animate(mBubble, BUBBLE_SECONDS).To<&ui::Node::scaleX>(1).To<&ui::Node::alpha>(1).Delay(BUBBLE_AT);
    if (!mButtonGroup) return;
    timer().After(this, BUBBLE_AT + BUBBLE_SECONDS + BUTTONS_AFTER, [this] {
        mButtonGroup->visible = true;
        timer().Animate(mButtonGroup, BUTTONS_SECONDS).To<&ui::Node::alpha>(1);
    });
}

void cmpIldrunPopup::SlideDown(std::function<void()> done) {
    constexpr double FASTER = .9;
    SlideOut(*mContent, std::move(done), FASTER * cQuorvansUiConstants::POPUP_SLIDE_DOWN_SPEED);
}
