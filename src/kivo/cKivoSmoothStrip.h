#pragma once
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
    double Width() const override;
    double Height() const override;
    void Scroll(int delta);
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void ApplyFilterAndSortFunctions();
protected:
    cKivoSmoothStrip(bool isHorizontal, int width, int height, const cRendererClass&, cKivoRows data, cKivoSmoothStripOptions);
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
