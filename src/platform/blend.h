// Blending of whole rows. Cairo does the same two to three times slower.
#pragma once
#include <cstdint>

namespace ui {

struct PixelRows {
    std::uint32_t* first;
    int stride;                                         // in pixels
};
struct SourceRows {
    const std::uint32_t* first;
    int stride;
};

void MultiplyRows(PixelRows to, SourceRows from, int wide, int high, int alpha);        // alpha: 0 to 255
void OverlayRows(PixelRows to, SourceRows from, int wide, int high, int alpha);

}
