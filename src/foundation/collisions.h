// What touches what on a plane whose y grows downwards.
#pragma once

struct cSegment { double x1, y1, x2, y2; };
struct cSides { double Left, Top, Right, Bottom; };

bool CollisionLineSegmentLineSegment(const cSegment& a, const cSegment& b);     // never for parallel ones
constexpr bool CollisionTestRectangleRectangle(const cSides& a, const cSides& b) {      // touching edges count
    return a.Bottom >= b.Top && a.Top <= b.Bottom && a.Right >= b.Left && a.Left <= b.Right;
}
