#include "geometry.h"
#include <algorithm>

namespace ui {

Rect Rect::And(const Rect& other) const {
    double left = std::max(x, other.x), top = std::max(y, other.y);
    double right = std::min(Right(), other.Right()), bottom = std::min(Bottom(), other.Bottom());
    return right > left && bottom > top ? Rect{left, top, right - left, bottom - top} : Rect{};
}

Rect Rect::Or(const Rect& other) const {
    if (Empty()) return other;
    if (other.Empty()) return *this;
    double left = std::min(x, other.x), top = std::min(y, other.y);
    return {left, top, std::max(Right(), other.Right()) - left, std::max(Bottom(), other.Bottom()) - top};
}

Matrix Matrix::operator*(const Matrix& first) const {
    Point offset = *this * Point{first.tx, first.ty};
    return {a * first.a + c * first.b, b * first.a + d * first.b,
            a * first.c + c * first.d, b * first.c + d * first.d, offset.x, offset.y};
}

Matrix Matrix::Inverse() const {
    if (Flat()) return {0, 0, 0, 0, 0, 0};
    double k = 1 / (a * d - b * c);
    return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}

Rect Matrix::Bounds(const Rect& rect) const {
    Point corners[] = {*this * Point{rect.x, rect.y}, *this * Point{rect.Right(), rect.y},
                       *this * Point{rect.x, rect.Bottom()}, *this * Point{rect.Right(), rect.Bottom()}};
    auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    auto [top, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {left, top, right - left, bottom - top};
}

}
