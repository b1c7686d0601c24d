#pragma once
#include "cKivoPagedGrid.h"

// Steps through a one-column grid, by arrows and a thumb. It hears of no other way in which the grid moves.
class cKivoScrollbar : public cKivoComponent {
public:
    cKivoScrollbar(cKivoVGrid& grid, const cKivoNineSliceDef& back, double sliderVerticalPadding = 0);
    std::string_view ClassName() const override { return "cKivoScrollbar"; }
    void CleanUp() override;
    double Width() const override;
    double Height() const override;
};
