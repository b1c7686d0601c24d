#include "cKivoScrollbar.h"
#include "cKivoNineSliceImage.h"
#include "listTools.h"

cKivoScrollbar::cKivoScrollbar(cKivoVGrid& grid, const cKivoNineSliceDef& back, double sliderVerticalPadding)
    : mVGrid(&grid), mWidth(pictureWidth("slider_bar_frame_center")), mHeight(grid.Height()) {
    constexpr double ARROW_MARGIN = 6, TRACK_MARGIN = 18;
    const double centreX = mWidth / 2 - 2;
    Add(ui::New<cKivoNineSliceImage>(back, mWidth, mHeight));
    auto addArrow = [&](const char* imageName, void (cKivoVGrid::*scroll)()) {
        auto arrow = Add(makeImageButton(imageName));
        arrow->x = centreX - arrow->Width() / 2, arrow->y = ARROW_MARGIN;
        arrow->SetCustomClickCB([this, scroll](cComponentData&) {
            auto scrolled = mVGrid.Get();
            if (!scrolled) return;
            (*scrolled.*scroll)();
            Follow(*scrolled);
        });
        return arrow;
    };
    addArrow("arrow_up", &cKivoVGrid::ScrollUpOne);
    auto down = addArrow("arrow_down", &cKivoVGrid::ScrollDownOne);
    down->y = mHeight - ARROW_MARGIN - down->Height();
    addUprightBar(*this, "slider_bar_frame", centreX, TRACK_MARGIN, mHeight - 2 * TRACK_MARGIN);

    mSliderMinY = TRACK_MARGIN + sliderVerticalPadding;
    const int rows = grid.NumRows(), items = grid.NumVisibleItems();
    const double track = mHeight - 2 * mSliderMinY, length = items > rows ? track * rows / items : 0, width = pictureWidth("slider_bar_center");
    mSlider = Add(ui::New<cKivoContainer>(width, length));
    mSlider->x = centreX - width / 2, mSlider->y = mSliderMinY;
    mSlider->visible = items > rows;
    if (items > rows) mSliderIncrement = (track - length) / (items - rows);
    addUprightBar(*mSlider, "slider_bar", width / 2, 0, length);
    mSlider->Listen(ui::On::Down, this, [this](ui::Event& event) { Press(event.stage.y); });
    mSlider->Listen(ui::On::Move, this, [this](ui::Event& event) { Drag(event.stage.y); });
    for (auto end : {ui::On::Up, ui::On::Out}) mSlider->Listen(end, this, [this](ui::Event&) { mIsHeld = false; });
}

void cKivoScrollbar::CleanUp() {
    mVGrid = nullptr;
    cKivoComponent::CleanUp();
}

void cKivoScrollbar::Follow(const cKivoVGrid& grid) { mSlider->y = mSliderMinY + grid.CurIndex() * mSliderIncrement; }

void cKivoScrollbar::Press(double stageY) {
    auto grid = mVGrid.Get();
    if (!grid) return;
    mIsHeld = true;
    mPressedY = stageY;
    mPressedIndex = grid->CurIndex();
}

void cKivoScrollbar::Drag(double stageY) {
    auto grid = mVGrid.Get();
    if (!grid || !mIsHeld || mSliderIncrement <= 0) return;
    const int index = mPressedIndex + int((stageY - mPressedY) / mSliderIncrement);
    if (index == grid->CurIndex()) return;
    grid->SetCurIndex(index);
    Follow(*grid);
}
