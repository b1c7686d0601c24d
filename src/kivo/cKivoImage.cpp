/*
 * Shows a single picture, or a button with further pictures for the pointer over it and for being
 * inactive. The constructor sets the normal picture first, because those of a button are fitted to
 * its size.
 */
#include "cKivoImage.h"

using enum eKivoButtonState;

// The pictures of a button's states may differ in size. They share the lower left corner, and nothing sticks out.
static ui::BitmapRef onLowerLeftOf(const ui::Bitmap& normal, const ui::BitmapRef& other) {
    if (other->w == normal.w && other->h == normal.h) return other;
    auto canvas = std::make_shared<ui::Bitmap>(normal.w, normal.h, normal.density);
    // y runs downwards, so a picture 30 high on a normal one 40 high starts at 10. A larger one
    // loses its top and its right side.
    canvas->Draw(*other, {0, 0, double(other->w), double(other->h)}, {0, double(normal.h - other->h), double(other->w), double(other->h)}, false);
    return canvas;
}

cKivoImage::cKivoImage(ui::BitmapRef bitmap, cKivoImageOptions options) : cKivoImageBase(options.isButton, std::move(options.clickCB)) {
    SetState(NORMAL, bitmap);
    for (auto& [state, other] : {std::pair{HOVER, options.hoverBitmap}, std::pair{INACTIVE, options.inactiveBitmap}}) {
        if (!other) continue;
        SetState(state, other);
        // Only the image is exchanged: Width and Height stay as supplied, and ShowOnly moves the
        // children by them.
        if (options.isButton && bitmap) State(state).Picture->image = onLowerLeftOf(*bitmap, other);
    }
    if (options.bitmapFilter) filters = {*options.bitmapFilter};
    IsToggle = options.isToggle;
    NormalToggleHighlight = options.normalToggleHighlight;
}

ui::BitmapRef cKivoImage::GetBitmap(eKivoButtonState state) const {
    auto& picture = State(state).Picture;
    return picture ? picture->image : nullptr;
}

void cKivoImage::SetBitmap(eKivoButtonState state, ui::BitmapRef bitmap) {
    auto& picture = State(state).Picture;
    if (!picture) return;
    picture->image = std::move(bitmap);
    UpdatePosition();                                   // its width may have changed
}
