#pragma once
#include "Bitmap.h"
#include <array>

namespace ui {

// What is done to the finished picture of a node. Filters are kept as pictures while the content below them stays the
// same: put them on what stands still, not around a running clip. A shadow without blur is a plain copy in one colour,
// which follows a text input in all that it shows.
struct Filter {
    enum Kind : std::uint8_t { Glow, Shadow, Recolour } kind = Glow;    // as it stands: the black outline of texts
    Colour colour = 0xFF000000;
    float blur = 2, strength = 20, distance = 0, angle = 0;             // game units; degrees, 90 is down
    std::array<float, 20> matrix{};                     // Recolour: four rows (r, g, b, a) of factors for r, g, b, a, 255
    bool operator==(const Filter&) const = default;

    double Reach() const { return kind == Recolour ? 0 : blur * 1.5 + distance; }       // beyond the content
    void Apply(Bitmap&) const;
};

}
