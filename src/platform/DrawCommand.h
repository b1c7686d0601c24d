#pragma once
#include "Bitmap.h"
#include <array>
#include <vector>

namespace ui {

struct ColourTransform {                                // red, green, blue, alpha: value * mul + add, cut to 0..255
    std::array<float, 4> mul{1, 1, 1, 1}, add{0, 0, 0, 0};
    bool operator==(const ColourTransform&) const = default;
    bool KeepsColours() const;                          // at most fades
    ColourTransform After(const ColourTransform& inner) const;
};

struct DrawCommand {                                    // all that a compositor has to understand
    BitmapRef image;                                    // none: fill `area` with `fill`
    std::uint32_t version = 0;                          // of the image, when listed
    Colour fill = 0;
    Rect area, clip;                                    // in the image's pixels or in units; in device pixels
    Matrix matrix;                                      // from `area` to device pixels
    ColourTransform colour;                             // with the alpha of all parents
    Blend blend = Blend::Normal;
    bool smooth = true, resting = true;                 // resting: same scale and angle as in the frame before
    bool operator==(const DrawCommand&) const = default;
};
using DrawList = std::vector<DrawCommand>;

}
