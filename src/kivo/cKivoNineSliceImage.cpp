/*
 * Makes panels of any size by cutting a source picture into nine parts and stretching all but the
 * corners. The constructor collects a source for each state that has a definition, then Resize
 * gives the base class a bitmap for each, along with the function that draws it. Once CleanUp has
 * emptied the sources, Resize does nothing and the slice sizes are 0.
 */
#include "cKivoNineSliceImage.h"
#include "sources.h"
#include "tint.h"

using enum eKivoButtonState;

cKivoNineSliceImage::cKivoNineSliceImage(cKivoNineSliceDef def, double width, double height, cKivoNineSliceOptions options)
    : cKivoImageBase(options.isButton, std::move(options.clickCB)), mActiveColor(options.activeColor) {
    auto add = [this](eKivoButtonState state, const std::optional<cKivoNineSliceDef>& own) {
        if (own) mSources.push_back({state, *own, SourceBitmap(own->ImageName)});
    };
    add(NORMAL, std::move(def));
    add(HOVER, options.nineSliceDefIn);
    add(INACTIVE, options.nineSliceDefInactive);
    cKivoNineSliceImage::Resize(width, height);
}

void cKivoNineSliceImage::CleanUp() {
    mSources.clear();
    cKivoImageBase::CleanUp();
}

int cKivoNineSliceImage::SliceWidth() const { return mSources.empty() ? 0 : int(mSources[0].Def.InsideRect.x); }
int cKivoNineSliceImage::SliceHeight() const { return mSources.empty() ? 0 : int(mSources[0].Def.InsideRect.y); }

// The borders on the right and below count as wide as those on the left and above. A picture smaller than its borders
// has nothing between them.
static ui::BitmapRef stretch(const ui::Bitmap& source, const ui::Rect& inside, double width, double height, std::optional<std::uint32_t> tint) {
    // From and Length are measured in the source, To and Stretched in the result.
    struct cPart { double From, Length, To, Stretched; };
    // With a border of 10 and a middle of 20, a source 40 wide drawn 100 wide gives 10 at 0, the
    // middle stretched to 80 at 10, and the last 10 at 90. Rows are cut the same way.
    auto cut = [](double border, double middle, double whole, double stretched) {
        return std::array{cPart{0, border, 0, border}, cPart{border, middle, border, stretched - 2 * border},
                          cPart{border + middle, whole - border - middle, stretched - border, whole - border - middle}};
    };
    auto picture = std::make_shared<ui::Bitmap>(int(width), int(height));
    for (const cPart& row : cut(inside.y, inside.h, source.h, height))
        for (const cPart& column : cut(inside.x, inside.w, source.w, width))
            picture->Draw(source, {column.From, row.From, column.Length, row.Length}, {column.To, row.To, column.Stretched, row.Stretched}, false);
    if (tint) TintGrey(*picture, *tint);
    return picture;
}

void cKivoNineSliceImage::Resize(double width, double height) {
    const ui::Point size{Whole(width), Whole(height)};
    for (const cSource& source : mSources)
        SetState(source.State, std::make_shared<ui::Bitmap>(size, [=, tint = mActiveColor] {
            // The function holds copies of the source, size and tint, so it does not depend on
            // this widget or on mSources.
            return stretch(*source.Bitmap, source.Def.InsideRect, size.x, size.y, tint);
        }, 1, std::vector{source.Bitmap}));
}
