#include "collisions.h"

bool CollisionLineSegmentLineSegment(const cSegment& a, const cSegment& b) {
    const double aWidth = a.x2 - a.x1, aHeight = a.y2 - a.y1, bWidth = b.x2 - b.x1, bHeight = b.y2 - b.y1;
    const double turn = bHeight * aWidth - bWidth * aHeight;
    if (turn == 0) return false;
    const double alongA = (bWidth * (a.y1 - b.y1) - bHeight * (a.x1 - b.x1)) / turn;
    const double alongB = (aWidth * (a.y1 - b.y1) - aHeight * (a.x1 - b.x1)) / turn;
    return alongA >= 0 && alongA <= 1 && alongB >= 0 && alongB <= 1;
}
