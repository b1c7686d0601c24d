/*
 * Shows a tall content through a clipped window, with a bar beside it on request. The content's y
 * runs from 0 at the top down to minus the hidden height, and the thumb's y mirrors it between
 * mMinY and mMaxY. Scroll moves the thumb and derives the content's place from it; ContentChanged
 * goes the other way. A dragged thumb therefore uses Scroll, and a dragging finger ContentChanged,
 * which also works without a bar.
 */
#include "cQuorvansScrollView.h"
#include "cKivoFactory.h"
#include "cResourceMgr.h"
#include "shortcuts.h"

static const char* const TRACK = "slider_bar_frame_center";

namespace {
// A finger drags what it shows, also between its parts. That runs on when it is let go of.
class cDraggedWindow : public cKivoContainer {
public:
    cDraggedWindow(double width, double height, std::function<void(double)> scroll) : cKivoContainer(width, height), mScroll(std::move(scroll)) {
        Listen(ui::On::Down, this, [this](ui::Event& event) {
            // A press of any kind stops a running fling, but only a touch starts a drag. A motion
            // that no longer exists is passed over, as mFling does not keep it alive.
            if (auto fling = mFling.lock()) fling->live = false;
            if (event.touch) Grab(event.stage.y);
        });
    }

private:
    ui::Rect OwnBounds() const override { return {0, 0, Width(), Height()}; }
    static double Now() { return timer().Now(); }

    void Grab(double stageY) {
        mSpeed = 0, mMovedAt = Now();
        mDrag.Start(*this, [this, last = stageY](ui::Point onStage) mutable {
            constexpr double SHORTEST = 1. / ui::Scheduler::STEPS_A_SECOND;
            const double delta = onStage.y - std::exchange(last, onStage.y), since = std::exchange(mMovedAt, Now());
            if (delta == 0) return;
            // Two moves at the same moment would divide by zero, so the time counts as one step at
            // least. A move of 12 units in .02 seconds gives a speed of 600.
            mSpeed = delta / std::max(mMovedAt - since, SHORTEST);
            mScroll(delta);
        }, [this] { LetGo(); });
    }

    // A finger that rested before it was lifted starts no fling. Otherwise the speed falls to 0 in
    // a time that grows with it: 600 units a second take 600 / 1500 = .4 seconds.
    void LetGo() {
        constexpr double REST = .1, SLOWER = 1500;      // seconds without a move; units a second lost in each second
        if (mSpeed == 0 || Now() - mMovedAt > REST) return;
        auto fling = timer().Animate(this, std::abs(mSpeed) / SLOWER).To<&cDraggedWindow::mSpeed>(0);
        fling.Step([this] { mScroll(mSpeed / ui::Scheduler::STEPS_A_SECOND); });
        mFling = fling.motion;
    }

    const std::function<void(double delta)> mScroll;
    cKivoDrag mDrag;
    double mSpeed = 0, mMovedAt = 0;                    // in units a second; when
    std::weak_ptr<ui::Motion> mFling;
};
}

static double trackWidth() {
    const auto track = cResourceMgr::GetInstance().getBitmapAsset(TRACK);
    return track ? Scale(track->Width()) : 0;
}

// The width includes the offset and the track even when no bar is made. Whether there is one is
// settled here once, so content that fits now and grows later needs forceScrollbar to get it.
cQuorvansScrollView::cQuorvansScrollView(double width, double height, ui::Ref<cKivoComponent> content, const cScrollViewOptions& options)
    : cKivoContainer(width + options.sliderOffset + trackWidth(), height), mContent(std::move(content)) {
    auto window = Add(ui::New<cDraggedWindow>(width, height, [this](double delta) { ContentChanged(delta); }));
    window->clip = ui::Rect{0, 0, width, height};
    window->AddChildComponent(mContent);
    if (options.showScrollBar && (mContent->Height() > height || options.forceScrollbar)) CreateScrollbar(options.sliderVerticalPadding);
}

void cQuorvansScrollView::CreateScrollbar(double verticalPadding) {
    cKivoFactory factory(*this);
    const cKivoOptions inMiddle{.hAlign = eKivoHAlign::CENTER, .hCenter = -Scale(2)};
    mTrack = factory.CreateContainer(Width() - trackWidth(), 0, trackWidth(), Height());
    auto top = factory.CreateImage(0, 0, "slider_bar_frame_top", {}, inMiddle);
    auto bottom = factory.CreateImage(0, 0, "slider_bar_frame_bottom", {}, inMiddle);
    bottom->y = Height() - bottom->Height();
    auto middle = factory.CreateImage(0, top->Height(), TRACK, {}, inMiddle);
    // Stretches the middle piece over the gap between the end pieces: a gap of 360 and a picture
    // 36 high give a scale of 10.
    middle->scaleY = (bottom->y - top->Height()) / middle->Height();

    mThumb = factory.CreateImage(0, 0, "scroller", {}, {.hAlign = eKivoHAlign::CENTER, .hCenter = -Scale(2), .useHandCursor = true});
    mMinY = verticalPadding;
    mMaxY = Height() - verticalPadding - mThumb->Height();
    mThumb->y = mMinY;
    mThumb->SetCustomMouseDownCB([this](cComponentData& data) { GrabThumb(data.Event->stage.y); });
}

// With limits 10 and 350, a thumb at 180 is halfway, so content 1000 high in a view of 400 goes to
// y -300. If the limits cross because the thumb is too tall, max wins and the thumb stays at
// mMinY. Without a thumb nothing moves.
void cQuorvansScrollView::Scroll(double delta) {
    if (!mThumb) return;
    mThumb->y = std::max(mMinY, std::min(mThumb->y + delta, mMaxY));
    const double part = mMaxY > mMinY ? (mThumb->y - mMinY) / (mMaxY - mMinY) : 0;
    mContent->y = -part * std::max(mContent->Height() - Height(), 0.);
}

bool cQuorvansScrollView::IsAtBottom() const {
    constexpr double ALMOST = 1;
    return mContent->y + mContent->Height() <= Height() + ALMOST;
}

// Call it after the content's height has changed. If 50 units above were removed, y -300 becomes
// -250 and the same part stays in view. The clamp pulls the content back when too little is left
// below. If nothing is hidden, the thumb is not moved, which avoids a division by zero, and the
// bar disappears.
void cQuorvansScrollView::ContentChanged(double removedAbove) {
    const double hidden = std::max(mContent->Height() - Height(), 0.);
    mContent->y = std::clamp(mContent->y + removedAbove, -hidden, 0.);
    if (mThumb && hidden > 0) mThumb->y = mMinY + -mContent->y / hidden * (mMaxY - mMinY);
    SetScrollBarVisible(hidden > 0);
}

void cQuorvansScrollView::SetScrollBarVisible(bool visible) {
    if (mTrack) mTrack->visible = visible;
}

// A whole view height is more than the thumb can travel, so Scroll stops it at the end from
// wherever it stands.
void cQuorvansScrollView::ScrollToEnd(int direction) {
    const bool isTaller = mContent->Height() > Height();
    SetScrollBarVisible(isTaller);
    if (isTaller) Scroll(direction * Height());
    else mContent->y = 0;
}

// Keeps the spot where the thumb was gripped under the pointer. Gripped at 230 with the thumb at
// 180, the distance is 50, so a pointer at 250 moves it on by 20.
void cQuorvansScrollView::GrabThumb(double stageY) {
    mDrag.Start(*this, [this, grabbedAt = stageY - mThumb->y](ui::Point onStage) { Scroll(onStage.y - grabbedAt - mThumb->y); });
}
