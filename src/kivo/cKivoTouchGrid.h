#pragma once
#include "cKivoDrag.h"
#include "cKivoGroup.h"
#include "cKivoImage.h"
#include "rdrKivoBase.h"
#include "texts.h"

struct cKivoTouchGridOptions {
    cKivoFilter filterFunction;
    double hGap = 0;
    bool scrollInertia = true, showSlider = true;       // a list without a thumb is never flung
    double sliderOffset = Scale(10);                    // to the right of the view
    cKivoOrder sortFunction;
    bool useMask = true;
    double vGap = 0, xPadding = 0, yPadding = 0;
};

// A list that is dragged anywhere on it, and runs on when it is let go of.
class cKivoTouchGrid : public cKivoComponent {
public:
    using cRenderers = std::vector<ui::Ref<rdrKivoBase>>;
    cKivoTouchGrid(double width, double height, int columns, const cRendererClass&, cKivoRows data, cKivoTouchGridOptions options = {});
    void CleanUp() override;
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }
    const cKivoRows& AllData() const { return mFullRdrData; }
    const cRenderers& VisibleChildren() const { return mVisibleChildren; }      // all that there are, row by row
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void ApplyFilterAndSortFunctions(bool forceFilter = false);
    void DisableScrolling();

private:
    ui::Ref<cKivoVGroup> MakeRenderers(const cRendererClass&, double hGap);
    double ScrollMinY() const;
    void ScrollBy(double delta);                        // below 0: towards the end
    void ShowRows();
    void Press(double stageY);
    void Drag(double stageY);
    void LetGo();
    void Fling(double speed);
    ui::Tween<cKivoImage> FadeSlider(double alpha);

    const double mWidth, mHeight, mVGap, mPitch;        // from row to row
    const int mNumColumns;
    const bool mScrollInertia;
    const cKivoRows mFullRdrData;
    cKivoRows mRdrData;                                 // what passes the filter; without one the owner's own list
    cKivoFilter mFilterFunction;
    cKivoOrder mSortFunction;
    bool mAlreadyFiltered;

    cRenderers mVisibleChildren;
    ui::Ref<cKivoVGroup> mVisibleRenderers;
    ui::Ref<cKivoImage> mSlider;
    double mScrollY = 0;                                // 0 at the top, below 0 further down
    int mLastTopVisibleRow = 0;

    std::shared_ptr<ui::Listener> mPressed;
    cKivoDrag mDrag;
    double mDragStartTime = 0, mDragLastStageY = 0, mDragLastDeltaY = 0, mDragTotalMovement = 0;
    double mScrollSpeed = 0;                            // of the fling, in units a second
    std::weak_ptr<ui::Motion> mFling;
};
