#pragma once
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
    double Width() const override;
    double Height() const override;
    const cKivoRows& AllData() const;
    const cRenderers& VisibleChildren() const;
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void ApplyFilterAndSortFunctions(bool forceFilter = false);
    void DisableScrolling();
};
