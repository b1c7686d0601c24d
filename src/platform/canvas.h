// Cairo on the pixels of a bitmap. Pixels are shared between threads, Cairo's own objects never are.
#pragma once
#include "Bitmap.h"
#include <algorithm>
#include <cairo.h>

namespace ui {

struct CairoDelete {
    void operator()(cairo_t* canvas) const { cairo_destroy(canvas); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_region_t* region) const { cairo_region_destroy(region); }
};
using Canvas = std::unique_ptr<cairo_t, CairoDelete>;
using Surface = std::unique_ptr<cairo_surface_t, CairoDelete>;

struct PixelRect {
    int left, top, right, bottom;
    static PixelRect Around(const Rect& rect) {
        return {int(std::floor(rect.x + 1e-6)), int(std::floor(rect.y + 1e-6)),
                int(std::ceil(rect.Right() - 1e-6)), int(std::ceil(rect.Bottom() - 1e-6))};
    }
    static PixelRect Of(const Bitmap& bitmap) { return {0, 0, bitmap.w, bitmap.h}; }
    bool Empty() const { return left >= right || top >= bottom; }
    PixelRect And(const PixelRect& other) const {
        return {std::max(left, other.left), std::max(top, other.top),
                std::min(right, other.right), std::min(bottom, other.bottom)};
    }
    bool Covers(const PixelRect& other) const {
        return left <= other.left && top <= other.top && right >= other.right && bottom >= other.bottom;
    }
    cairo_rectangle_int_t ForCairo() const { return {left, top, right - left, bottom - top}; }
};

Surface SurfaceOf(const Bitmap&, PixelRect part);       // only to be read
Surface SurfaceOf(const Bitmap&);
Canvas CanvasOn(Bitmap&);
Canvas CanvasOn(std::uint32_t* pixels, int wide, int high);
// What `draw` draws, at once, is only noted down: the pixels come when somebody wants them.
BitmapRef DrawnLater(int wide, int high, double density, const std::function<void(cairo_t*)>& draw);
cairo_matrix_t ForCairo(const Matrix&);
cairo_operator_t ForCairo(Blend);
void SetColour(cairo_t*, Colour);

}
