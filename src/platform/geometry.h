// Points, rectangles and matrices of the display, in game units unless said otherwise.
#pragma once
#include <cmath>

namespace ui {

struct Point {
    double x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

struct Rect {
    double x = 0, y = 0, w = 0, h = 0;
    double Right() const { return x + w; }
    double Bottom() const { return y + h; }
    bool Empty() const { return w <= 0 || h <= 0; }
    bool Has(Point p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
    Rect And(const Rect& other) const;
    Rect Or(const Rect& other) const;                   // an empty one adds nothing
    bool operator==(const Rect&) const = default;
};

struct Matrix {                                         // x' = a x + c y + tx, y' = b x + d y + ty
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    Point operator*(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Matrix operator*(const Matrix& first) const;
    Matrix Inverse() const;                             // all zero when there is none
    Rect Bounds(const Rect&) const;
    double ScaleX() const { return std::hypot(a, b); }
    double ScaleY() const { return std::hypot(c, d); }
    bool Upright() const { return b == 0 && c == 0; }
    bool Flat() const { return std::abs(a * d - b * c) < 1e-10; }       // shows nothing
    bool operator==(const Matrix&) const = default;
};

}
