#pragma once
#include "cKivoContainer.h"
#include "cKivoDrag.h"
#include "cKivoImage.h"
#include "rdrKivoBase.h"

struct cKivoSmoothGridOptions {
    double hGap = 0;
    int heightOverride = 0;                             // above 0: in place of the rows' height
    cKivoCB mouseClickRendererCB, mouseOutRendererCB, mouseOverRendererCB;
    double scrollBarOffset = 0;
    std::function<void(double delta)> scrollCB;
    bool useMask = true, useScrollBar = false;          // else it is dragged
    double vGap = 0, xPadding = 0, yPadding = 0;
};

// A list that scrolls with a bar beside it. A screenful of renderers shows whatever rows are in view.
class cKivoSmoothGrid : public cKivoComponent {
public:
    using cRenderers = std::vector<ui::Ref<rdrKivoBase>>;
    cKivoSmoothGrid(const cRendererClass&, cKivoRows data, int rows, int columns, cKivoSmoothGridOptions options = {});
    void CleanUp() override;
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }
    void Scroll(double delta, bool force = false);      // of the bar's thumb
    void ScrollToData(const cKivoRow&);
    void SetNewData(cKivoRows);
    void DisableScrolling();
    void EnableScrolling() { mScrollingEnabled = true; }            // but not the bar that is there
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void ApplyFilterAndSortFunctions();
    const cRenderers& VisibleChildren() const { return mVisibleChildren; }      // all that there are, row by row
    const cKivoRows& FilteredData() const { return mRdrData; }
    const cKivoRows& AllData() const { return mFullRdrData; }

private:
    void MakeRenderers(const cRendererClass&);
    void CreateScrollBar();                             // anew, if there is more than fits in
    int NumDataRows() const;
    int ContentHeight() const;
    void PlaceContent(double y);                        // 0 at the top, below 0 further down
    double SliderTravel() const;
    void GrabSlider(double stageY);
    void Press(double stageY);
    void DragBy(double delta);
    void LetGo(double stageY);
    void StopMoving();

    cKivoSmoothGridOptions mOptions;
    const int mNumColumns;
    const double mRowPitch, mWidth, mHeight;
    const int mNumRendererRows;                         // a screenful and one more
    const cKivoRows mFullRdrData;
    cKivoRows mRdrData;                                 // what is shown: without a filter the owner's own list
    cKivoFilter mFilterFunction;
    cKivoOrder mSortFunction;
    cRenderers mVisibleChildren;
    ui::Ref<cKivoContainer> mRendererContainer, mScrollbarContainer;
    ui::Ref<cKivoImage> mSlider;
    double mContentY = 0;
    int mTopRow = 0;

    cKivoDrag mSliderDrag;
    bool mScrollingEnabled = true, mIsDragged = false;          // by a renderer
    double mDragOrigin = 0, mDragStart = 0, mDragStartTime = 0;
    ui::Timer mScrollTimer;                             // follows the finger, then runs on
};
