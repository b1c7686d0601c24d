#pragma once
#include "Picture.h"
#include "cWorldMap.h"

// The fog over one zone of a map.
class shapeWorldMapZonePoly : public ui::Picture {
public:
    explicit shapeWorldMapZonePoly(const cWorldMapZonePoly& zone);
    const cWorldMapZonePoly& ZonePoly;
};
