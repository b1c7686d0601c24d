#include "cmpHeroSpeechBubble.h"
#include "cResourceMgr.h"
#include "frame/cQuorvansKivoFactory.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

// The picture is made for longer speeches: what lies between its corners and its tip is left out.
static ui::BitmapRef lowBubble() {
    constexpr double HEIGHT = 146, TIP = 32;
    const auto whole = cResourceMgr::GetInstance().getBitmapAsset("text_bubble");
    if (!whole || whole->h <= HEIGHT) return whole;
    auto low = std::make_shared<ui::Bitmap>(whole->w, int(HEIGHT), whole->density);
    const double wide = whole->w, side = (HEIGHT - TIP) / 2, tipAt = (whole->h - TIP) / 2;
    low->Draw(*whole, {0, 0, wide, side}, {0, 0, wide, side});
    low->Draw(*whole, {0, tipAt, wide, TIP}, {0, side, wide, TIP});
    low->Draw(*whole, {0, whole->h - side, wide, side}, {0, side + TIP, wide, side});
    return low;
}

cmpHeroSpeechBubble::cmpHeroSpeechBubble(const std::string& portraitName, const std::string& text, const cSpeechBubbleOptions& options)
    : cKivoContainer(Scale(505), Scale(135)) {
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    factory.CreateImage(0, 0, "hero_text_frame");
    factory.CreateImage(Scale(20), Scale(20), portraitName, {.bitmapDataScale = .8});
    mSpeechBubble = factory.CreateImageFromBitmapData(Scale(120), 0, lowBubble(), {}, {.vAlign = eKivoVAlign::CENTER});
    auto words = factory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20),
        {.fontColor = options.IsWarning ? Look::COLOR_RED : Look::COLOR_BLACK, .maxTextWidth = int(Scale(350)), .text = text, .verticalSpacing = -Scale(6)},
        {.hAlign = eKivoHAlign::LEFT, .left = Scale(35), .vAlign = eKivoVAlign::CENTER});
    mSpeechBubble->AddChildComponent(words);
    if (options.Unfolds) HideSpeechBubble();
}

void cmpHeroSpeechBubble::ShowSpeechBubble() {
    constexpr double SECONDS = .15;
    timer().Animate(mSpeechBubble, SECONDS).To<&ui::Node::scaleX>(1).To<&ui::Node::alpha>(1);
}

void cmpHeroSpeechBubble::HideSpeechBubble() { mSpeechBubble->scaleX = mSpeechBubble->alpha = 0; }
