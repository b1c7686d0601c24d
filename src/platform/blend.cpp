#include "blend.h"
#include <cstring>

namespace ui {

namespace {

// Two pixels at a time. GCC and Clang turn these into the vector instructions of the processor.
typedef std::uint16_t Values __attribute__((vector_size(16)));
typedef std::int16_t SignedValues __attribute__((vector_size(16)));
typedef std::uint8_t Bytes __attribute__((vector_size(8)));

Values times(Values a, Values b) {                      // of 255ths, rounded
    Values product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

Values load(const std::uint32_t* pixels) {
    Bytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Values);
}

Values alphaOf(Values pixels) { return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7); }

Values multiply(Values source, Values below) { return times(source, below); }

Values overlay(Values source, Values below) {
    Values sourceAlpha = alphaOf(source), belowAlpha = alphaOf(below);
    Values dark = times(source, below) * 2;
    Values light = times(sourceAlpha, belowAlpha) - times(belowAlpha - below, sourceAlpha - source) * 2;
    auto isLight = Values(SignedValues(below * 2) > SignedValues(belowAlpha));
    return (light & isLight) | (dark & ~isLight);
}

template <Values (*Mix)(Values, Values)> Values blend(Values source, Values below) {
    Values mixed = Mix(source, below) + times(source, 255 - alphaOf(below)) + times(below, 255 - alphaOf(source));
    auto isTooHigh = Values(SignedValues(mixed) > 255), isTooLow = Values(SignedValues(mixed) < 0);
    return ((mixed & ~isTooHigh) | (isTooHigh & 255)) & ~isTooLow;
}

template <Values (*Mix)(Values, Values)> void blendRows(PixelRows to, SourceRows from, int wide, int high, int alpha) {
    Values fade = Values{} + std::uint16_t(alpha);
    for (int y = 0; y < high; ++y, to.first += to.stride, from.first += from.stride) {
        for (int x = 0; x < wide; x += 2) {
            std::uint32_t source[2] = {from.first[x], 0}, below[2] = {to.first[x], 0};
            std::size_t bytes = x + 1 < wide ? 8 : 4;   // an odd last pixel goes alone
            if (bytes == 8) source[1] = from.first[x + 1], below[1] = to.first[x + 1];
            auto mixed = __builtin_convertvector(blend<Mix>(times(load(source), fade), load(below)), Bytes);
            std::memcpy(to.first + x, &mixed, bytes);
        }
    }
}

}

void MultiplyRows(PixelRows to, SourceRows from, int wide, int high, int alpha) {
    blendRows<multiply>(to, from, wide, high, alpha);
}

void OverlayRows(PixelRows to, SourceRows from, int wide, int high, int alpha) {
    blendRows<overlay>(to, from, wide, high, alpha);
}

}
