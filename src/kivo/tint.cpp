#include "tint.h"

void TintGrey(ui::Bitmap& picture, ui::Colour colour, ui::Colour threshold) {
    ui::Bitmap mask(picture.w, picture.h, picture.density);
    const std::uint32_t* from = picture.Read();
    std::uint32_t* to = mask.Write();
    for (std::size_t i = 0, count = std::size_t(picture.w) * std::size_t(picture.h); i < count; ++i)
        if (from[i] > threshold) to[i] = 0xFF000000 | colour;
    const ui::Rect whole{0, 0, double(picture.w), double(picture.h)};
    picture.Draw(mask, whole, whole, false, ui::Blend::Overlay);
}
