/*
 * Supplies looks that widgets share: a colour multiplier for each button state, and the filters
 * for text outlines and drop shadows.
 */
#include "cKivoConstants.h"
#include <array>

static ui::ColourTransform brightness(float factor) { return {.mul = {factor, factor, factor, 1}}; }

const ui::ColourTransform& cKivoConstants::ButtonColorTransforms(eKivoButtonState state) {
    // Ordered as eKivoButtonState, whose value is the index: HOVER gives 1.5, DISABLED .4. A new
    // state needs an entry here.
    static const std::array looks{brightness(1), brightness(1.5f), brightness(1), brightness(.4f), brightness(.7f)};
    return looks[std::size_t(state)];
}

ui::Filter cKivoConstants::GetTextOutlineFilter(std::uint32_t colour, double size) {
    return {.colour = opaque(colour), .blur = float(size), .strength = 20};
}

ui::Filter cKivoConstants::DropShadow() {
    return {.kind = ui::Filter::Shadow, .colour = 0xB3000000, .blur = 4, .strength = 1, .distance = 2, .angle = 90};
}
