#pragma once
#include "cKivoGroup.h"
#include "cKivoTouchArea.h"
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

// A list under the finger.
class cKivoTouchGrid : public cKivoTouchArea {
public:
    using cRenderers = std::vector<ui::Ref<rdrKivoBase>>;
    cKivoTouchGrid(double width, double height, int columns, const cRendererClass&, cKivoRows data, cKivoTouchGridOptions options = {});
    void CleanUp() override;
    const cKivoRows& AllData() const { return mFullRdrData; }
    const cRenderers& VisibleChildren() const { return mVisibleChildren; }      // all that there are, row by row
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void ApplyFilterAndSortFunctions(bool forceFilter = false);

private:
    ui::Ref<cKivoVGroup> MakeRenderers(const cRendererClass&, double hGap);
    double ScrollMinY() const;
    void ScrollBy(double delta) override;
    void ShowRows();

    const double mVGap, mPitch;                         // from row to row
    const int mNumColumns;
    const cKivoRows mFullRdrData;
    cKivoRows mRdrData;                                 // what passes the filter; without one the owner's own list
    cKivoFilter mFilterFunction;
    cKivoOrder mSortFunction;
    bool mAlreadyFiltered;

    cRenderers mVisibleChildren;
    ui::Ref<cKivoVGroup> mVisibleRenderers;
    double mScrollY = 0;                                // 0 at the top, below 0 further down
    int mLastTopVisibleRow = 0;
};
