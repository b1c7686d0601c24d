#include "cKivoSmoothGrid.h"
#include "App.h"
#include "cResourceMgr.h"
#include "listTools.h"

static constexpr double DRAG_TIME_MAX = .5, DRAG_POLL_DELAY = 1. / 30, INERTIA_TIMER_DELAY = .025;
static constexpr int INERTIA_TIMER_COUNT = 40;

cKivoSmoothGrid::cKivoSmoothGrid(const cRendererClass& rendererClass, cKivoRows data, int rows, int columns, cKivoSmoothGridOptions options)
    : mOptions(std::move(options)), mNumColumns(columns), mRowPitch(rendererClass.Height + mOptions.vGap),
      mWidth(int(columns * (rendererClass.Width + mOptions.hGap) - mOptions.hGap) + mOptions.xPadding),
      mHeight((mOptions.heightOverride > 0 ? mOptions.heightOverride : int(rows * mRowPitch - mOptions.vGap)) + 2 * mOptions.yPadding),
      mNumRendererRows(int(std::ceil(mHeight / mRowPitch)) + 1), mFullRdrData(std::move(data)), mRdrData(mFullRdrData) {
    auto frame = Add(ui::New<cKivoContainer>(mWidth, mHeight));
    constexpr double OVERHANG = 50;                     // of cells to both sides
    if (mOptions.useMask) frame->clip = ui::Rect{-OVERHANG, 0, mWidth + 2 * OVERHANG, mHeight};
    mRendererContainer = frame->Add(ui::New<cKivoContainer>(mWidth, mHeight));
    MakeRenderers(rendererClass);
    mRendererContainer->Listen(ui::On::Down, this, [this](ui::Event& event) {
        if (!mOptions.useScrollBar || (mSlider && event.touch)) Press(event.stage.y);
    });
    mRendererContainer->Listen(ui::On::Up, this, [this](ui::Event& event) { LetGo(event.stage.y); });
    mRendererContainer->Listen(ui::On::Out, this, [this](ui::Event&) { if (mIsDragged) StopMoving(); });
    CreateScrollBar();
}

void cKivoSmoothGrid::MakeRenderers(const cRendererClass& rendererClass) {
    cRendererArgs args = relays(mOptions);
    args.MouseOverCB = [this, ownersCB = args.MouseOverCB](cComponentData& cell) {
        if (!mIsDragged && !mSliderDrag.IsRunning()) ownersCB(cell);
    };
    args.OnScreen = true;
    const int count = std::min(int(mFullRdrData->size()), mNumRendererRows * mNumColumns);
    for (int i = 0; i < count; ++i) {
        auto renderer = mRendererContainer->Add(makeRenderer(rendererClass, (*mFullRdrData)[std::size_t(i)], i, args));
        renderer->x = mOptions.xPadding + i % mNumColumns * (rendererClass.Width + mOptions.hGap);
        renderer->y = mOptions.yPadding + i / mNumColumns * mRowPitch;
        renderer->OnScreen(true);
        mVisibleChildren.push_back(renderer);
    }
}

void cKivoSmoothGrid::CleanUp() {
    mOptions = {};
    mFilterFunction = nullptr;
    mSortFunction = nullptr;
    mVisibleChildren.clear();
    mSlider = nullptr;
    cKivoComponent::CleanUp();
}

int cKivoSmoothGrid::NumDataRows() const { return (int(mRdrData->size()) + mNumColumns - 1) / mNumColumns; }
int cKivoSmoothGrid::ContentHeight() const { return int(NumDataRows() * mRowPitch - mOptions.vGap); }

void cKivoSmoothGrid::PlaceContent(double y) {
    mContentY = y;
    const int top = int(-y / mRowPitch);
    mRendererContainer->y = y + std::trunc(top * mRowPitch);
    if (top != std::exchange(mTopRow, top)) showRows(mVisibleChildren, *mRdrData, top * mNumColumns);
}

// ---- by the bar

void cKivoSmoothGrid::CreateScrollBar() {
    discard(mScrollbarContainer);
    mSlider = nullptr;
    if (!mOptions.useScrollBar || ContentHeight() <= mHeight) return;
    mScrollbarContainer = Add(ui::New<cKivoContainer>(0, mHeight));
    addUprightBar(*mScrollbarContainer, "slider_bar_frame", 0, 0, mHeight);
    mSlider = mScrollbarContainer->Add(ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset("scroller")));
    mSlider->x = -mSlider->Width() / 2;
    mSlider->hand = true;
    mSlider->Listen(ui::On::Down, this, [this](ui::Event& event) { GrabSlider(event.stage.y); });
    mScrollbarContainer->x = mWidth + (mSlider->Width() - pictureWidth("slider_bar_frame_top")) / 2 + mOptions.scrollBarOffset;
}

double cKivoSmoothGrid::SliderTravel() const { return std::max(mHeight - mSlider->Height(), 0.); }

void cKivoSmoothGrid::GrabSlider(double stageY) {
    StopMoving();
    mSliderDrag.Start(*this, [this, grabbedAt = stageY - mSlider->y](ui::Point onStage) {
        const double delta = mSlider ? onStage.y - grabbedAt - mSlider->y : 0;
        if (delta != 0) Scroll(delta);
    });
}

void cKivoSmoothGrid::Scroll(double delta, bool force) {
    if (mSlider && (delta != 0 || force)) {
        constexpr double HAIR = 1e-6;                   // by which a whole number may fall short
        const double travel = SliderTravel();
        mSlider->y = std::clamp(mSlider->y + delta, 0., travel);
        const double part = travel > 0 ? mSlider->y / travel : 0;
        PlaceContent(-std::trunc(part * (ContentHeight() - mHeight) + HAIR));
    }
    if (auto scrollCB = mOptions.scrollCB) scrollCB(delta);
}

void cKivoSmoothGrid::ScrollToData(const cKivoRow& row) {
    const auto found = std::ranges::find(*mRdrData, row);
    if (!row || found == mRdrData->end()) return;
    const int last = NumDataRows() - mNumRendererRows, pitch = int(mRowPitch);
    const int top = std::max(std::min(int(found - mRdrData->begin()) / mNumColumns, last), 0);
    const double position = top * pitch + (top >= last ? mRowPitch : 0), range = std::trunc(pitch * NumDataRows() - mHeight);
    if (mSlider) mSlider->y = std::clamp(position / std::max(range, 1.), 0., 1.) * SliderTravel();
    Scroll(0, true);
}

void cKivoSmoothGrid::DisableScrolling() {
    mScrollingEnabled = false;
    if (mSlider) mSlider->pointer = mSlider->pointerChildren = false;
}

// ---- by its renderers: with a finger, or where it has no bar

void cKivoSmoothGrid::Press(double stageY) {
    if (!mScrollingEnabled) return;
    StopMoving();
    auto& time = ui::App::Current().time;
    mIsDragged = true;
    mDragOrigin = mDragStart = stageY;
    mDragStartTime = time.Now();
    mScrollTimer = time.Every(this, DRAG_POLL_DELAY, [this] {
        if (auto stage = OnStage()) DragBy(stage->PointerAt().y - std::exchange(mDragStart, stage->PointerAt().y));
    });
}

void cKivoSmoothGrid::DragBy(double delta) {
    if (mSlider) return Scroll(-delta * SliderTravel() / (ContentHeight() - mHeight));          // the thumb goes the other way
    PlaceContent(std::clamp(mContentY + delta, std::min(mHeight - ContentHeight(), 0.), 0.));
    Scroll(delta);
}

void cKivoSmoothGrid::LetGo(double stageY) {
    if (!mIsDragged) return;
    StopMoving();
    auto& time = ui::App::Current().time;
    constexpr double SHORTEST = 1. / ui::Scheduler::STEPS_A_SECOND;
    const double duration = std::max(time.Now() - mDragStartTime, SHORTEST);
    if (duration > DRAG_TIME_MAX) return;
    mScrollTimer = time.Every(this, INERTIA_TIMER_DELAY, [this, speed = (stageY - mDragOrigin) / duration]() mutable {
        DragBy(speed * INERTIA_TIMER_DELAY);
        speed *= .9;
        if (std::abs(speed) < .001) mScrollTimer.Cancel();
    }, INERTIA_TIMER_COUNT);
}

void cKivoSmoothGrid::StopMoving() {
    mIsDragged = false;
    mScrollTimer.Cancel();
    mSliderDrag.Stop();
}

// ---- filter and order

void cKivoSmoothGrid::SetFilterFunction(cKivoFilter filter) {
    if (!filter && mFilterFunction) mRdrData = mFullRdrData;
    mFilterFunction = std::move(filter);
    ApplyFilterAndSortFunctions();
}

void cKivoSmoothGrid::SetSortFunction(cKivoOrder order) {
    mSortFunction = std::move(order);
    ApplyFilterAndSortFunctions();
}

void cKivoSmoothGrid::SetNewData(cKivoRows data) {
    mRdrData = std::move(data);
    ApplyFilterAndSortFunctions();
    Scroll(0);
}

void cKivoSmoothGrid::ApplyFilterAndSortFunctions() {
    if (mFilterFunction) mRdrData = std::make_shared<std::vector<cKivoRow>>(filtered(*mFullRdrData, mFilterFunction));
    sortRows(*mRdrData, mSortFunction);
    StopMoving();
    CreateScrollBar();
    mTopRow = -1;                                       // all renderers are to be told
    PlaceContent(0);
}
