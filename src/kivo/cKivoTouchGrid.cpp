#include "cKivoTouchGrid.h"
#include "App.h"
#include "cKivoContainer.h"
#include "cResourceMgr.h"
#include "listTools.h"

static constexpr double SLIDER_FADE_DURATION = .2, SLIDER_RESTING_ALPHA = .3;

namespace {
class cPressableContainer : public cKivoContainer {     // also between its children
public:
    using cKivoContainer::cKivoContainer;
protected:
    ui::Rect OwnBounds() const override { return {0, 0, Width(), Height()}; }
};
}

cKivoTouchGrid::cKivoTouchGrid(double width, double height, int columns, const cRendererClass& rendererClass, cKivoRows data,
                               cKivoTouchGridOptions options)
    : mWidth(width), mHeight(height), mVGap(options.vGap), mPitch(rendererClass.Height + mVGap), mNumColumns(columns),
      mScrollInertia(options.scrollInertia), mFullRdrData(std::move(data)), mRdrData(mFullRdrData),
      mFilterFunction(std::move(options.filterFunction)), mSortFunction(std::move(options.sortFunction)), mAlreadyFiltered(!mFilterFunction) {
    auto view = Add(ui::New<cPressableContainer>(width, height));
    mPressed = view->Listen(ui::On::Down, this, [this](ui::Event& event) { Press(event.stage.y); });
    auto frame = view->Add(ui::New<cKivoContainer>(width, height));
    if (options.useMask) frame->clip = ui::Rect{0, 0, width, height};
    mVisibleRenderers = frame->Add(MakeRenderers(rendererClass, options.hGap));
    mVisibleRenderers->x = options.xPadding, mVisibleRenderers->y = options.yPadding;
    if (options.showSlider) {
        auto bitmap = cResourceMgr::GetInstance().getBitmapAsset("scroller");
        mSlider = view->Add(ui::New<cKivoImage>(bitmap, cKivoImageOptions{.bitmapFilter = cKivoConstants::DropShadow()}));
        mSlider->x = width + options.sliderOffset;
        mSlider->alpha = SLIDER_RESTING_ALPHA;
        mSlider->pointer = mSlider->pointerChildren = false;
    }
    if (mFilterFunction || mSortFunction) ApplyFilterAndSortFunctions();
}

// A screenful and one more row. They show other rows as the list moves.
ui::Ref<cKivoVGroup> cKivoTouchGrid::MakeRenderers(const cRendererClass& rendererClass, double hGap) {
    auto block = ui::New<cKivoVGroup>(cKivoGroup::cElements(), mVGap);
    const int rows = int(std::ceil(mHeight / mPitch)) + 1, most = std::min(int(mFullRdrData->size()), rows * mNumColumns);
    for (int row = 0; row < rows; ++row) {
        auto group = ui::New<cKivoHGroup>(cKivoGroup::cElements(), hGap);
        for (int cell = row * mNumColumns; cell < std::min((row + 1) * mNumColumns, most); ++cell) {
            mVisibleChildren.push_back(makeRenderer(rendererClass, (*mFullRdrData)[std::size_t(cell)], cell, {}));
            mVisibleChildren.back()->OnScreen(true);
            group->AddToBottom(mVisibleChildren.back());
        }
        block->AddToBottom(group);
    }
    return block;
}

void cKivoTouchGrid::CleanUp() {
    mFilterFunction = nullptr;
    mSortFunction = nullptr;
    mVisibleChildren.clear();
    cKivoComponent::CleanUp();
}

// ---- scrolling

double cKivoTouchGrid::ScrollMinY() const {
    const double rows = std::ceil(double(mRdrData->size()) / mNumColumns);
    return std::min(mHeight - (rows * mPitch - mVGap), 0.);
}

void cKivoTouchGrid::ScrollBy(double delta) {
    const double end = ScrollMinY();
    mScrollY = std::clamp(mScrollY + delta, end, 0.);
    const double top = std::floor(-mScrollY / mPitch);
    mVisibleRenderers->y = top * mPitch + mScrollY;
    if (mSlider) mSlider->y = end < 0 ? mScrollY / end * (mHeight - mSlider->Height()) : 0;
    if (int(top) == mLastTopVisibleRow) return;
    mLastTopVisibleRow = int(top);
    ShowRows();
}

void cKivoTouchGrid::ShowRows() { showRows(mVisibleChildren, *mRdrData, mLastTopVisibleRow * mNumColumns); }

void cKivoTouchGrid::Press(double stageY) {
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

void cKivoTouchGrid::Drag(double stageY) {
    const double delta = stageY - std::exchange(mDragLastStageY, stageY);
    if (delta == 0) return;
    ScrollBy(delta);
    mDragLastDeltaY = delta;
    mDragTotalMovement += std::abs(delta);
}

void cKivoTouchGrid::LetGo() {
    if (!mSlider) return;
    if (mScrollInertia && mDragTotalMovement > 0) {
        constexpr double SHORTEST = 1. / ui::Scheduler::STEPS_A_SECOND;
        Fling(std::copysign(mDragTotalMovement, mDragLastDeltaY) / std::max(ui::App::Current().time.Now() - mDragStartTime, SHORTEST));
    } else {
        FadeSlider(0).Done([slider = mSlider.get()] { slider->visible = false; });
    }
}

void cKivoTouchGrid::Fling(double speed) {
    const double seconds = std::abs(speed) / 1000;
    mScrollSpeed = speed;
    auto fling = ui::App::Current().time.Animate(this, seconds).To<&cKivoTouchGrid::mScrollSpeed>(0);
    fling.Step([this] { ScrollBy(mScrollSpeed * .01); });
    mFling = fling.motion;
    FadeSlider(SLIDER_RESTING_ALPHA).Delay(std::max(seconds - SLIDER_FADE_DURATION, 0.));
}

ui::Tween<cKivoImage> cKivoTouchGrid::FadeSlider(double alpha) {
    return ui::App::Current().time.Animate(mSlider, SLIDER_FADE_DURATION).To<&ui::Node::alpha>(alpha);
}

void cKivoTouchGrid::DisableScrolling() { mPressed->live = false; }

// ---- filter and order

void cKivoTouchGrid::SetFilterFunction(cKivoFilter filter) {
    mFilterFunction = std::move(filter);
    mAlreadyFiltered = false;
    ApplyFilterAndSortFunctions();
}

void cKivoTouchGrid::SetSortFunction(cKivoOrder order) {
    mSortFunction = std::move(order);
    ApplyFilterAndSortFunctions();
}

void cKivoTouchGrid::ApplyFilterAndSortFunctions(bool forceFilter) {
    if (!mAlreadyFiltered || (forceFilter && mFilterFunction)) {
        mRdrData = mFilterFunction ? std::make_shared<std::vector<cKivoRow>>(filtered(*mFullRdrData, mFilterFunction)) : mFullRdrData;
        mAlreadyFiltered = true;
        mScrollY = 0;
    }
    sortRows(*mRdrData, mSortFunction);
    ScrollBy(0);
    ShowRows();
}
