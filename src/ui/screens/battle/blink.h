#pragma once
#include "frame/shortcuts.h"

// Fades out and in again without end: what waits for a tap.
inline auto blink(ui::Node& node) {
    constexpr double SECONDS = .95;
    return timer().Animate(&node, SECONDS).To<&ui::Node::alpha>(0).Repeat(-1, true);
}
