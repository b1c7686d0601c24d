#pragma once
#include "cKivoContainer.h"
#include "rdrKivoBase.h"

struct cKivoSmoothStripOptions {
    int gap = 0;
    cKivoCB mouseClickRendererCB, mouseOutRendererCB, mouseOverRendererCB;
};

// A strip with a renderer for every row, dragged along its axis.
class cKivoSmoothStrip : public cKivoComponent {
public:
    void CleanUp() override;
    void Redraw() override;
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }
    void Scroll(int delta);
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void ApplyFilterAndSortFunctions();
protected:
    cKivoSmoothStrip(bool isHorizontal, int width, int height, const cRendererClass&, cKivoRows data, cKivoSmoothStripOptions);
private:
    using cRenderers = std::vector<ui::Ref<rdrKivoBase>>;
    const bool mIsHorizontal;
    const int mWidth, mHeight, mCell, mGap;             // cell and gap: along the axis
    cRenderers mChildren, mVisibleChildren;
    cKivoFilter mFilterFunction;
    cKivoOrder mSortFunction;
    ui::Ref<cKivoContainer> mView;
    int mScrolled = 0;                                  // 0 at the beginning, below 0 further on
    std::optional<int> mDraggedFrom;
};

class cKivoSmoothHGrid : public cKivoSmoothStrip {
public:
    cKivoSmoothHGrid(int width, int height, const cRendererClass& rendererClass, cKivoRows data, cKivoSmoothStripOptions options = {})
        : cKivoSmoothStrip(true, width, height, rendererClass, std::move(data), std::move(options)) {}
};

class cKivoSmoothVGrid : public cKivoSmoothStrip {
public:
    cKivoSmoothVGrid(int width, int height, const cRendererClass& rendererClass, cKivoRows data, cKivoSmoothStripOptions options = {})
        : cKivoSmoothStrip(false, width, height, rendererClass, std::move(data), std::move(options)) {}
};
