#include "Filter.h"
#include <algorithm>
#include <cmath>
#include <numbers>

namespace ui {

namespace {

struct Mask {                                           // how much of a colour shows at each pixel
    int w, h;
    std::vector<std::uint8_t> values;
    std::uint8_t* Row(int y) { return &values[std::size_t(y) * std::size_t(w)]; }
};

// Replaces each value by the mean of `size` neighbours, `before` of them above or to the left.
class RunningMean {
public:
    RunningMean(int size, int before) : mAhead(size - 1 - before), mBefore(before), mInverse(65536 / std::uint32_t(size) + 1) {}

    void Rows(Mask& mask) const {
        std::vector<std::uint8_t> line(std::size_t(mask.w));
        for (int y = 0; y < mask.h; ++y) {
            std::uint8_t* row = mask.Row(y);
            std::copy_n(row, mask.w, line.begin());
            std::uint32_t sum = 0;
            for (int x = -mAhead; x < mask.w; ++x) {
                if (x + mAhead < mask.w) sum += line[std::size_t(x + mAhead)];
                if (x - mBefore > 0) sum -= line[std::size_t(x - mBefore - 1)];
                if (x >= 0) row[x] = Mean(sum);
            }
        }
    }

    void Columns(Mask& mask) const {                    // a row at a time, which the compiler turns into vectors
        Mask source = mask;
        std::vector<std::uint32_t> sums(std::size_t(mask.w));
        for (int y = -mAhead; y < mask.h; ++y) {
            if (y + mAhead < mask.h)
                std::transform(sums.begin(), sums.end(), source.Row(y + mAhead), sums.begin(), std::plus<std::uint32_t>());
            if (y - mBefore > 0)
                std::transform(sums.begin(), sums.end(), source.Row(y - mBefore - 1), sums.begin(), std::minus<std::uint32_t>());
            if (y >= 0) std::ranges::transform(sums, mask.Row(y), [this](std::uint32_t sum) { return Mean(sum); });
        }
    }

private:
    std::uint8_t Mean(std::uint32_t sum) const { return std::uint8_t(std::min<std::uint32_t>(255, sum * mInverse >> 16)); }
    int mAhead, mBefore;
    std::uint32_t mInverse;
};

void soften(Mask& mask, int size) {                     // twice, which comes near a soft round brush
    if (size < 2) return;
    for (int before : {(size - 1) / 2, size / 2}) {
        RunningMean mean(size, before);
        mean.Rows(mask);
        mean.Columns(mask);
    }
}

Mask shapeOf(const Bitmap& bitmap, int moveX, int moveY) {
    Mask mask{bitmap.w, bitmap.h, std::vector<std::uint8_t>(std::size_t(bitmap.w) * std::size_t(bitmap.h))};
    int from = std::max(0, moveX), to = std::min(bitmap.w, bitmap.w + moveX);
    for (int y = std::max(0, moveY); y < std::min(bitmap.h, bitmap.h + moveY); ++y) {
        const std::uint32_t* source = bitmap.Read() + std::ptrdiff_t(y - moveY) * bitmap.w - moveX;
        std::uint8_t* row = mask.Row(y);
        for (int x = from; x < to; ++x) row[x] = std::uint8_t(source[x] >> 24);
    }
    return mask;
}

void putBehind(Bitmap& bitmap, const Mask& mask, Colour colour, float strength) {
    std::uint32_t alpha = colour >> 24, red = colour >> 16 & 255, green = colour >> 8 & 255, blue = colour & 255;
    auto factor = std::uint32_t(strength * 256);
    std::uint32_t* pixel = bitmap.Write();
    for (std::uint8_t value : mask.values) {
        std::uint32_t free = 255 - (*pixel >> 24);      // what lies behind an opaque pixel never shows
        std::uint32_t shown = std::min<std::uint32_t>(255, value * factor >> 8) * alpha / 255 * free / 255;
        *pixel++ += shown << 24 | shown * red / 255 << 16 | shown * green / 255 << 8 | shown * blue / 255;
    }
}

void recolour(Bitmap& bitmap, const std::array<float, 20>& matrix) {
    std::uint32_t* pixels = bitmap.Write();
    for (std::size_t i = 0, count = std::size_t(bitmap.w) * std::size_t(bitmap.h); i < count; ++i) {
        std::uint32_t pixel = pixels[i];
        auto alpha = float(pixel >> 24);
        if (alpha == 0) continue;
        auto in = [&](int shift) { return float(pixel >> shift & 255) * 255 / alpha; };
        float from[] = {in(16), in(8), in(0), alpha, 255}, to[4];
        for (std::size_t row = 0; row < 4; ++row) {
            float sum = 0;
            for (std::size_t column = 0; column < 5; ++column) sum += matrix[row * 5 + column] * from[column];
            to[row] = std::clamp(sum, 0.f, 255.f);
        }
        auto out = [&](int channel) { return std::uint32_t(to[channel] * to[3] / 255 + .5f); };
        pixels[i] = std::uint32_t(to[3] + .5f) << 24 | out(0) << 16 | out(1) << 8 | out(2);
    }
}

}

void Filter::Apply(Bitmap& bitmap) const {
    if (kind == Recolour) return recolour(bitmap, matrix);
    double away = kind == Shadow ? distance * bitmap.density : 0, radians = angle * std::numbers::pi / 180;
    Mask mask = shapeOf(bitmap, int(std::lround(std::cos(radians) * away)), int(std::lround(std::sin(radians) * away)));
    soften(mask, int(std::lround(blur * bitmap.density)));
    putBehind(bitmap, mask, colour, strength);
}

}
