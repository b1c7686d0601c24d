#include "cKivoTouchArea.h"
#include "App.h"
#include "cResourceMgr.h"

static constexpr double SLIDER_FADE_DURATION = .2, SLIDER_RESTING_ALPHA = .3;

namespace {
class cPressableContainer : public cKivoContainer {     // also between its children
public:
    using cKivoContainer::cKivoContainer;
protected:
    ui::Rect OwnBounds() const override { return {0, 0, Width(), Height()}; }
};
}

cKivoTouchArea::cKivoTouchArea(double width, double height, const cKivoTouchAreaOptions& options)
    : mWidth(width), mHeight(height), mScrollInertia(options.scrollInertia) {
    auto area = Add(ui::New<cPressableContainer>(width, height));
    mPressed = area->Listen(ui::On::Down, this, [this](ui::Event& event) { Press(event.stage.y); });
    mView = area->Add(ui::New<cKivoContainer>(width, height));
    if (options.useMask) mView->clip = ui::Rect{0, 0, width, height};
    if (!options.showSlider) return;
    auto bitmap = cResourceMgr::GetInstance().getBitmapAsset("scroller");
    mSlider = area->Add(ui::New<cKivoImage>(bitmap, cKivoImageOptions{.bitmapFilter = cKivoConstants::DropShadow()}));
    mSlider->x = width + options.sliderOffset;
    mSlider->alpha = SLIDER_RESTING_ALPHA;
    mSlider->pointer = mSlider->pointerChildren = false;
}

void cKivoTouchArea::PlaceSlider(double scrolled, double end) {
    if (mSlider) mSlider->y = end < 0 ? scrolled / end * (mHeight - mSlider->Height()) : 0;
}

void cKivoTouchArea::Press(double stageY) {
    if (auto fling = mFling.lock()) fling->live = false;
    if (mSlider) {
        ui::App::Current().time.KillTweens(mSlider.get());
        mSlider->visible = true;
        FadeSlider(1);
    }
    mDragStartTime = ui::App::Current().time.Now();
    mDragLastStageY = stageY;
    mDragLastDeltaY = mDragTotalMovement = 0;
    mDrag.Start(*this, [this](ui::Point onStage) { Drag(onStage.y); }, [this] { LetGo(); });
}

void cKivoTouchArea::Drag(double stageY) {
    const double delta = stageY - std::exchange(mDragLastStageY, stageY);
    if (delta == 0) return;
    ScrollBy(delta);
    mDragLastDeltaY = delta;
    mDragTotalMovement += std::abs(delta);
}

void cKivoTouchArea::LetGo() {
    if (!mSlider) return;
    if (mScrollInertia && mDragTotalMovement > 0) {
        constexpr double SHORTEST = 1. / ui::Scheduler::STEPS_A_SECOND;
        Fling(std::copysign(mDragTotalMovement, mDragLastDeltaY) / std::max(ui::App::Current().time.Now() - mDragStartTime, SHORTEST));
    } else {
        FadeSlider(0).Done([slider = mSlider.get()] { slider->visible = false; });
    }
}

void cKivoTouchArea::Fling(double speed) {
    const double seconds = std::abs(speed) / 1000;
    mScrollSpeed = speed;
    auto fling = ui::App::Current().time.Animate(this, seconds).To<&cKivoTouchArea::mScrollSpeed>(0);
    fling.Step([this] { ScrollBy(mScrollSpeed * .01); });
    mFling = fling.motion;
    FadeSlider(SLIDER_RESTING_ALPHA).Delay(std::max(seconds - SLIDER_FADE_DURATION, 0.));
}

ui::Tween<cKivoImage> cKivoTouchArea::FadeSlider(double alpha) {
    return ui::App::Current().time.Animate(mSlider, SLIDER_FADE_DURATION).To<&ui::Node::alpha>(alpha);
}

void cKivoTouchArea::DisableScrolling() { mPressed->live = false; }
