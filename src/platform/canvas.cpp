#include "canvas.h"

namespace ui {

Surface SurfaceOf(const Bitmap& bitmap, PixelRect part) {
    auto* first = const_cast<std::uint32_t*>(bitmap.Read()) + std::size_t(part.top) * std::size_t(bitmap.w) + part.left;
    return Surface(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(first), CAIRO_FORMAT_ARGB32,
                                                       part.right - part.left, part.bottom - part.top, bitmap.w * 4));
}

Surface SurfaceOf(const Bitmap& bitmap) { return SurfaceOf(bitmap, PixelRect::Of(bitmap)); }

Canvas CanvasOn(std::uint32_t* pixels, int wide, int high) {
    Surface surface(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels), CAIRO_FORMAT_ARGB32,
                                                        wide, high, wide * 4));
    return Canvas(cairo_create(surface.get()));
}

Canvas CanvasOn(Bitmap& bitmap) { return CanvasOn(bitmap.Write(), bitmap.w, bitmap.h); }

BitmapRef DrawnLater(int wide, int high, double density, const std::function<void(cairo_t*)>& draw) {
    const cairo_rectangle_t all{0, 0, double(wide), double(high)};
    const std::shared_ptr<cairo_surface_t> notes(cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, &all), cairo_surface_destroy);
    draw(Canvas(cairo_create(notes.get())).get());
    return std::make_shared<Bitmap>(Point{all.width, all.height}, [=] {
        auto image = std::make_shared<Bitmap>(wide, high, density);
        Canvas canvas = CanvasOn(*image);
        cairo_set_source_surface(canvas.get(), notes.get(), 0, 0);
        cairo_paint(canvas.get());
        return image;
    }, density);
}

cairo_matrix_t ForCairo(const Matrix& m) { return {m.a, m.b, m.c, m.d, m.tx, m.ty}; }

cairo_operator_t ForCairo(Blend blend) {
    switch (blend) {
        case Blend::Normal: return CAIRO_OPERATOR_OVER;
        case Blend::Multiply: return CAIRO_OPERATOR_MULTIPLY;
        case Blend::Overlay: return CAIRO_OPERATOR_OVERLAY;
        case Blend::Erase: return CAIRO_OPERATOR_DEST_OUT;
        case Blend::Keep: return CAIRO_OPERATOR_DEST_IN;
    }
    return CAIRO_OPERATOR_OVER;
}

void SetColour(cairo_t* canvas, Colour colour) {
    auto part = [&](int shift) { return (colour >> shift & 255) / 255.0; };
    cairo_set_source_rgba(canvas, part(16), part(8), part(0), part(24));
}

}
