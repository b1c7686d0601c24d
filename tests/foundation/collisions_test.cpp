#include "collisions.h"
#include <gtest/gtest.h>

TEST(Collisions, OfSegments) {
    const cSegment slope{0, 0, 4, 4};
    const std::pair<cSegment, bool> others[] = {{{0, 4, 4, 0}, true},  {{4, 4, 8, 0}, true},  {{2, 0, 2, 1.9}, false},
                                                {{2, 0, 2, 2}, true},  {{1, 0, 5, 4}, false}, {{1, 1, 2, 2}, false},
                                                {{5, 5, 9, 0}, false}, {{3, 3, 3, 3}, false}};
    for (const auto& [other, crosses] : others) {
        EXPECT_EQ(CollisionLineSegmentLineSegment(slope, other), crosses) << other.x1 << "," << other.y1;
        EXPECT_EQ(CollisionLineSegmentLineSegment(other, slope), crosses) << other.x1 << "," << other.y1;
    }
}

TEST(Collisions, OfRectangles) {
    const cSides box{0, 0, 4, 4};
    EXPECT_TRUE(CollisionTestRectangleRectangle(box, {4, 4, 5, 5}));
    EXPECT_TRUE(CollisionTestRectangleRectangle(box, {1, 1, 2, 2}));
    EXPECT_FALSE(CollisionTestRectangleRectangle(box, {0, 4.5, 4, 6}));
    EXPECT_FALSE(CollisionTestRectangleRectangle(box, {-3, 0, -1, 4}));
}
