#pragma once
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
    double Width() const override;
    double Height() const override;
    void Scroll(double delta, bool force = false);      // of the bar's thumb
    void ScrollToData(const cKivoRow&);
    void SetNewData(cKivoRows);
    void DisableScrolling();
    void EnableScrolling();
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void ApplyFilterAndSortFunctions();
    const cRenderers& VisibleChildren() const;
    const cKivoRows& FilteredData() const;
    const cKivoRows& AllData() const;
};
