#pragma once
#include "cKivoComponent.h"
#include <cmath>
#include <numbers>

// Puts the middle of what stands upright there, and turns it.
inline void turnAbout(cKivoComponent& component, ui::Point middle, double degrees) {
    const double angle = degrees * std::numbers::pi / 180, halfWide = component.Width() / 2, halfHigh = component.Height() / 2;
    component.rotation = degrees;
    component.x = middle.x - halfWide * std::cos(angle) + halfHigh * std::sin(angle);
    component.y = middle.y - halfWide * std::sin(angle) - halfHigh * std::cos(angle);
}
