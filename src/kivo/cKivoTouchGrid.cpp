#include "cKivoTouchGrid.h"
#include "listTools.h"

cKivoTouchGrid::cKivoTouchGrid(double width, double height, int columns, const cRendererClass& rendererClass, cKivoRows data,
                               cKivoTouchGridOptions options)
    : cKivoTouchArea(width, height, {options.scrollInertia, options.showSlider, options.sliderOffset, options.useMask}), mVGap(options.vGap),
      mPitch(rendererClass.Height + mVGap), mNumColumns(columns), mFullRdrData(std::move(data)), mRdrData(mFullRdrData),
      mFilterFunction(std::move(options.filterFunction)), mSortFunction(std::move(options.sortFunction)), mAlreadyFiltered(!mFilterFunction) {
    mVisibleRenderers = mView->Add(MakeRenderers(rendererClass, options.hGap));
    mVisibleRenderers->x = options.xPadding, mVisibleRenderers->y = options.yPadding;
    if (mFilterFunction || mSortFunction) ApplyFilterAndSortFunctions();
}

// A screenful and one more row. They show other rows as the list moves.
ui::Ref<cKivoVGroup> cKivoTouchGrid::MakeRenderers(const cRendererClass& rendererClass, double hGap) {
    auto block = ui::New<cKivoVGroup>(cKivoGroup::cElements(), mVGap);
    const int rows = int(std::ceil(Height() / mPitch)) + 1, most = std::min(int(mFullRdrData->size()), rows * mNumColumns);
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
    return std::min(Height() - (rows * mPitch - mVGap), 0.);
}

void cKivoTouchGrid::ScrollBy(double delta) {
    const double end = ScrollMinY();
    mScrollY = std::clamp(mScrollY + delta, end, 0.);
    const double top = std::floor(-mScrollY / mPitch);
    mVisibleRenderers->y = top * mPitch + mScrollY;
    PlaceSlider(mScrollY, end);
    if (int(top) == mLastTopVisibleRow) return;
    mLastTopVisibleRow = int(top);
    ShowRows();
}

void cKivoTouchGrid::ShowRows() { showRows(mVisibleChildren, *mRdrData, mLastTopVisibleRow * mNumColumns); }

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
