#pragma once
#include "cKivoContainer.h"
#include "cKivoPagedGrid.h"

// Steps through a one-column grid, by arrows and a thumb. It hears of no other way in which the grid moves.
class cKivoScrollbar : public cKivoComponent {
public:
    cKivoScrollbar(cKivoVGrid& grid, const cKivoNineSliceDef& back, double sliderVerticalPadding = 0);
    std::string_view ClassName() const override { return "cKivoScrollbar"; }
    void CleanUp() override;
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }

private:
    void Follow(const cKivoVGrid&);
    void Press(double stageY);
    void Drag(double stageY);

    ui::Weak<cKivoVGrid> mVGrid;
    const double mWidth, mHeight;
    ui::Ref<cKivoContainer> mSlider;
    double mSliderMinY = 0, mSliderIncrement = 0;       // for each row
    bool mIsHeld = false;
    double mPressedY = 0;
    int mPressedIndex = 0;                              // of the grid
};
