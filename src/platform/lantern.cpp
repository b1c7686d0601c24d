/*
 * Builds a lantern from simple shapes around one point, later shapes covering earlier ones. The
 * icon function reuses that drawing on a bitmap of its own, inside a rounded frame.
 */
#include "lantern.h"
#include "canvas.h"

namespace ui {

void DrawLantern(Pen& pen, Point at) {
    constexpr Colour IRON = 0xFF4A3B5C, GLOW = 0x03FECE10, GLASS = 0xFFF2A516, FLAME = 0xFFFFE98A;
    const auto disc = [&](double radius, double below = 0) -> Pen& {
        return pen.Ellipse({at.x - radius, at.y + below - radius, 2 * radius, 2 * radius});
    };
    const auto plate = [&](double width, double top, double height) -> Pen& {
        return pen.Rectangle({at.x - width / 2, at.y + top, width, height}, 8, 8);
    };
    // 33 faint discs lie on one another, so the glow thickens from a single layer at the rim to
    // all 33 within 80 of the middle.
    for (double radius = 240; radius >= 80; radius -= 5) disc(radius).Draw(GLOW);
    disc(18, -92).Draw(0, 8, IRON);                     // the ring that it hangs from
    plate(44, -76, 14).Draw(IRON);
    plate(92, -64, 14).Draw(IRON);
    plate(76, -50, 100).Draw(GLASS);
    pen.Ellipse({at.x - 15, at.y - 26, 30, 62}).Draw(FLAME);
    for (double left : {-40., 34.}) pen.Rectangle({at.x + left, at.y - 50, 6, 100}).Draw(IRON);
    plate(92, 50, 14).Draw(IRON);
    plate(64, 62, 10).Draw(IRON);
}

BitmapRef LanternIcon(int side) {
    constexpr double UNITS = 212;
    const auto icon = std::make_shared<Bitmap>(side, side, side / UNITS);
    const Canvas canvas = CanvasOn(*icon);
    cairo_scale(canvas.get(), icon->density, icon->density);
    Pen pen(canvas.get());
    pen.Rectangle({0, 0, UNITS, UNITS}, 90, 90);
    // Clipping has to keep the path, because the next call still fills and strokes it.
    cairo_clip_preserve(canvas.get());
    pen.Draw(0xFF1B1430, 18, 0xFFD8A441);               // half of the brass rail lies outside
    // The lantern reaches from 114 above its point to 72 below, so moving it down by 19 leaves
    // margins of 11 and 15 units.
    DrawLantern(pen, {UNITS / 2, UNITS / 2 + 19});
    return icon;
}

}
