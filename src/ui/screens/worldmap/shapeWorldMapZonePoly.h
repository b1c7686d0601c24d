#pragma once
#include "Shape.h"
#include "cWorldMap.h"

// The fog over one zone of a map.
class shapeWorldMapZonePoly : public ui::Shape {
public:
    explicit shapeWorldMapZonePoly(const cWorldMapZonePoly& zone);
    const cWorldMapZonePoly& ZonePoly;
};
