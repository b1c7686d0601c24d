// How pictures are cut that stretch without blurring their corners and ends.
#pragma once
#include "geometry.h"
#include <cstdint>
#include <string>

struct cKivoNineSliceDef {
    std::string ImageName;
    ui::Rect InsideRect;                                // the part that stretches
};

struct cKivoThreeSliceDef {
    std::string ImageName;
    std::uint32_t MiddleSliceOffsetX = 0, MiddleSliceWidth = 1;
};

struct cKivoNinePieceImageDef {                         // of eight pictures: "tool_tip_top_left", "tool_tip_top"...
    std::string BaseName;
    std::uint32_t FillColour = 0;
};
