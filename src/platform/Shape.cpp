#include "Shape.h"
#include "Painter.h"
#include "canvas.h"
#include <numbers>

namespace ui {

Pen& Pen::MoveTo(Point to) {
    cairo_move_to(mCanvas, to.x, to.y);
    return *this;
}

Pen& Pen::LineTo(Point to) {
    cairo_line_to(mCanvas, to.x, to.y);
    return *this;
}

Pen& Pen::CurveTo(Point control1, Point control2, Point to) {
    cairo_curve_to(mCanvas, control1.x, control1.y, control2.x, control2.y, to.x, to.y);
    return *this;
}

Pen& Pen::Close() {
    cairo_close_path(mCanvas);
    return *this;
}

Pen& Pen::Rectangle(Rect rect, double cornerWidth, double cornerHeight) {
    double radiusX = std::min(cornerWidth, rect.w) / 2, radiusY = std::min(cornerHeight, rect.h) / 2;
    if (radiusX <= 0 && radiusY <= 0) {
        cairo_rectangle(mCanvas, rect.x, rect.y, rect.w, rect.h);
        return *this;
    }
    constexpr double QUARTER = std::numbers::pi / 2;
    auto corner = [&](double x, double y, int quarter) {
        cairo_save(mCanvas);
        cairo_translate(mCanvas, x, y);
        cairo_scale(mCanvas, std::max(radiusX, .01), std::max(radiusY, .01));
        cairo_arc(mCanvas, 0, 0, 1, quarter * QUARTER, (quarter + 1) * QUARTER);
        cairo_restore(mCanvas);
    };
    cairo_new_sub_path(mCanvas);
    corner(rect.Right() - radiusX, rect.Bottom() - radiusY, 0);
    corner(rect.x + radiusX, rect.Bottom() - radiusY, 1);
    corner(rect.x + radiusX, rect.y + radiusY, 2);
    corner(rect.Right() - radiusX, rect.y + radiusY, 3);
    return Close();
}

Pen& Pen::Ellipse(Rect rect) { return Rectangle(rect, rect.w, rect.h); }

Pen& Pen::Draw(Colour fill, double thickness, Colour line) {
    SetColour(mCanvas, fill);
    cairo_fill_preserve(mCanvas);
    if (thickness > 0) {
        SetColour(mCanvas, line);
        cairo_set_line_width(mCanvas, thickness);
        cairo_set_line_join(mCanvas, CAIRO_LINE_JOIN_ROUND);
        cairo_stroke_preserve(mCanvas);
    }
    cairo_new_path(mCanvas);
    return *this;
}

Shape::Shape(Rect extent, Drawing drawing, double margin) { Redraw(extent, std::move(drawing), margin); }

void Shape::Redraw(Rect extent, Drawing drawing, double margin) {
    mExtent = extent;
    mDrawing = std::move(drawing);
    mMargin = margin;
    mImage = nullptr;
}

void Shape::Paint(Painter& painter) {
    Rect area{mExtent.x - mMargin, mExtent.y - mMargin, mExtent.w + 2 * mMargin, mExtent.h + 2 * mMargin};
    if (area.Empty() || !painter.Sees(area)) return;    // a map has many that are far away
    double density = painter.DensityFor(mImage);
    if (!mImage || mImage->density != density) {
        auto side = [density](double length) { return std::min(int(std::ceil(length * density)), Bitmap::LARGEST_SIDE); };
        const Point pixels{double(side(area.w)), double(side(area.h))};
        mImage = std::make_shared<Bitmap>(pixels, [=, drawing = mDrawing] {
            auto image = std::make_shared<Bitmap>(int(pixels.x), int(pixels.y), density);
            Canvas canvas = CanvasOn(*image);
            cairo_scale(canvas.get(), density, density);
            cairo_translate(canvas.get(), -area.x, -area.y);
            Pen pen(canvas.get());
            drawing(pen);
            return image;
        }, density);
    }
    painter.Image(mImage, {area.x, area.y, mImage->Width(), mImage->Height()});
}

}
