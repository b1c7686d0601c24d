#include "cKivoThreeSliceImage.h"
#include "sources.h"

using enum eKivoButtonState;

cKivoThreeSliceImage::cKivoThreeSliceImage(cKivoThreeSliceDef def, double width, cKivoThreeSliceOptions options)
    : cKivoImageBase(options.isButton, std::move(options.clickCB)) {
    auto add = [this, scale = options.scale](eKivoButtonState state, std::optional<cKivoThreeSliceDef> own) {
        if (!own) return;
        own->MiddleSliceOffsetX = std::uint32_t(own->MiddleSliceOffsetX * scale);
        own->MiddleSliceWidth = std::uint32_t(own->MiddleSliceWidth * scale);
        mSources.push_back({state, *own, SourceBitmap(own->ImageName, scale)});
    };
    add(NORMAL, std::move(def));
    add(HOVER, std::move(options.threeSliceDefIn));
    add(INACTIVE, std::move(options.threeSliceDefInactive));
    cKivoThreeSliceImage::Resize(width, 0);
}

void cKivoThreeSliceImage::CleanUp() {
    mSources.clear();
    cKivoImageBase::CleanUp();
}

ui::BitmapRef cKivoThreeSliceImage::GetBitmapData() const {
    auto& picture = State(NORMAL).Picture;
    return picture ? picture->image : nullptr;
}

// The ends are one column narrower than the middle slice's offset, and the right one stands two columns before the edge:
// the sources are drawn for that.
static ui::BitmapRef stretch(const ui::Bitmap& source, const cKivoThreeSliceDef& def, double width) {
    const double offset = def.MiddleSliceOffsetX, end = offset - 1, high = source.h;
    auto picture = std::make_shared<ui::Bitmap>(int(width), source.h);
    auto draw = [&](double from, double length, double to, double stretched) {
        picture->Draw(source, {from, 0, length, high}, {to, 0, stretched, high}, false);
    };
    draw(0, end, 0, end);
    const double right = width - offset - 1;
    draw(offset, def.MiddleSliceWidth, end, right - end);
    draw(source.w - offset, end, right, end);
    return picture;
}

void cKivoThreeSliceImage::Resize(double width, double) {
    for (const cSource& source : mSources)
        SetState(source.State, std::make_shared<ui::Bitmap>(ui::Point{Whole(width), double(source.Bitmap->h)}, [=] {
            return stretch(*source.Bitmap, source.Def, Whole(width));
        }, 1, std::vector{source.Bitmap}));
}
