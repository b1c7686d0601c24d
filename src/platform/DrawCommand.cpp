#include "DrawCommand.h"

namespace ui {

bool ColourTransform::KeepsColours() const {
    return mul[0] == 1 && mul[1] == 1 && mul[2] == 1 && add == std::array<float, 4>{};
}

ColourTransform ColourTransform::After(const ColourTransform& inner) const {
    ColourTransform both;
    for (std::size_t i = 0; i < 4; ++i) {
        both.mul[i] = mul[i] * inner.mul[i];
        both.add[i] = mul[i] * inner.add[i] + add[i];
    }
    return both;
}

}
