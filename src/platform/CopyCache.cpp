#include "CopyCache.h"
#include "ThreadPool.h"
#include "canvas.h"
#include <utility>

namespace ui {

std::size_t CopyCache::Hash::operator()(const Key& key) const {
    std::size_t hash = std::hash<const void*>()(key.image);
    auto mix = [&](std::size_t value) { hash = (hash ^ value) * 0x9E3779B97F4A7C15u; };
    mix(key.version), mix(std::size_t(key.w)), mix(std::size_t(key.h));
    for (float value : key.colours) mix(std::hash<float>()(value));
    for (float value : key.matrix) mix(std::hash<float>()(value));
    return hash;
}

static void recolour(Bitmap& bitmap, const ColourTransform& colour) {
    std::uint32_t* pixels = bitmap.Write();
    for (std::size_t i = 0, count = std::size_t(bitmap.w) * std::size_t(bitmap.h); i < count; ++i) {
        std::uint32_t pixel = pixels[i];
        auto alpha = float(pixel >> 24);
        if (alpha == 0) continue;
        if (colour.add[3] == 0) {                       // it keeps its alpha, so no colour needs to be taken out of it
            auto channel = [&](std::size_t index, int shift) {
                float value = float(pixel >> shift & 255) * colour.mul[index] + colour.add[index] * alpha / 255;
                return std::uint32_t(std::clamp(value, 0.f, alpha) + .5f) << shift;
            };
            pixels[i] = (pixel & 0xFF000000) | channel(0, 16) | channel(1, 8) | channel(2, 0);
            continue;
        }
        float newAlpha = std::clamp(alpha * colour.mul[3] + colour.add[3], 0.f, 255.f);
        auto channel = [&](std::size_t index, int shift) {              // sums in full colours, kept as premultiplied ones
            float full = float(pixel >> shift & 255) * 255 / alpha * colour.mul[index] + colour.add[index];
            return std::uint32_t(std::clamp(full, 0.f, 255.f) * newAlpha / 255 + .5f) << shift;
        };
        pixels[i] = std::uint32_t(newAlpha + .5f) << 24 | channel(0, 16) | channel(1, 8) | channel(2, 0);
    }
}

static void makeCopy(const Bitmap& source, Bitmap& copy, const Matrix& matrix, const ColourTransform& colour, bool isSmooth) {
    {
        Surface surface = SurfaceOf(source);
        Canvas canvas = CanvasOn(copy);
        cairo_matrix_t toCopy = ForCairo(matrix);
        cairo_set_matrix(canvas.get(), &toCopy);
        cairo_set_source_surface(canvas.get(), surface.get(), 0, 0);
        cairo_pattern_t* pattern = cairo_get_source(canvas.get());
        if (matrix.Upright()) cairo_pattern_set_extend(pattern, CAIRO_EXTEND_PAD);      // no pale rim
        cairo_pattern_set_filter(pattern, isSmooth && matrix != Matrix{} ? CAIRO_FILTER_GOOD : CAIRO_FILTER_NEAREST);
        cairo_set_operator(canvas.get(), CAIRO_OPERATOR_SOURCE);
        cairo_paint(canvas.get());
    }
    if (!colour.KeepsColours()) recolour(copy, colour);
}

BitmapRef CopyCache::Find(const DrawCommand& command, const Matrix& m, int w, int h) {
    const ColourTransform& colour = command.colour;
    Key key{command.image.get(), command.version, w, h, command.smooth,
            {colour.mul[0], colour.mul[1], colour.mul[2], colour.add[3] == 0 ? 1 : colour.mul[3],
             colour.add[0], colour.add[1], colour.add[2], colour.add[3]},
            {float(m.a), float(m.b), float(m.c), float(m.d), float(m.tx), float(m.ty)}};
    if (auto found = mByKey.find(key); found != mByKey.end()) {
        if (!found->second->source.expired()) {
            return Use(found->second);
        }
        mBytes -= found->second->image->Bytes();        // of a picture that is gone, and whose address is in use again
        mCopies.erase(found->second);
        mByKey.erase(found);
    }
    if (auto fading = LastFrames(key); fading != mCopies.end()) {
        mByKey.erase(fading->key);
        fading->key = key;
        mByKey[key] = fading;
        Draw(command, m, fading->image);
        return Use(fading);
    }
    auto copy = std::make_shared<Bitmap>(w, h);
    Draw(command, m, copy);
    mCopies.push_front({key, command.image, copy, mFrame});
    mByKey[key] = mCopies.begin();
    mBytes += copy->Bytes();
    MakeRoom();
    return copy;
}

BitmapRef CopyCache::Use(std::list<Copy>::iterator copy) {
    mCopies.splice(mCopies.begin(), mCopies, copy);
    copy->frame = mFrame;
    return copy->image;
}

void CopyCache::Draw(const DrawCommand& command, const Matrix& m, const BitmapRef& copy) {
    copy->opaque = command.image->opaque && m.Upright() && command.colour.add[3] == 0;
    mJobs.push_back([source = command.image, copy, m, colour = command.colour, isSmooth = command.smooth] {
        makeCopy(*source, *copy, m, colour, isSmooth);
    });
}

// The copy that the same picture had in the same place a frame ago, in other colours. It is changing them, so nobody will ask
// for the old ones again.
std::list<CopyCache::Copy>::iterator CopyCache::LastFrames(Key key) {
    auto copy = std::ranges::find_if(mCopies, [&](const Copy& it) {
        key.colours = it.key.colours;
        return it.frame + 1 < mFrame || (it.frame + 1 == mFrame && it.key == key && !it.source.expired());
    });
    return copy != mCopies.end() && copy->frame + 1 == mFrame ? copy : mCopies.end();
}

void CopyCache::MakeRoom() {
    while (mBytes > mMostBytes && mCopies.size() > 1) {
        mBytes -= mCopies.back().image->Bytes();
        mByKey.erase(mCopies.back().key);
        mCopies.pop_back();
    }
}

namespace {

struct Place {                                          // of a copy, in whole device pixels
    double left, top, right, bottom;
    Matrix toCopy;                                      // from the picture's own pixels
};

Place turnedPlace(const Matrix& m, const Rect& box) {
    double left = std::floor(box.x), top = std::floor(box.y);
    return {left, top, std::ceil(box.Right()), std::ceil(box.Bottom()), {m.a, m.b, m.c, m.d, m.tx - left, m.ty - top}};
}

Place uprightPlace(const Matrix& m, const Rect& box) {  // fills its pixels, so that neighbours meet
    double left = std::round(box.x), top = std::round(box.y);
    double right = std::max(left + 1, std::round(box.Right())), bottom = std::max(top + 1, std::round(box.Bottom()));
    double stretchX = (right - left) / box.w, stretchY = (bottom - top) / box.h;
    return {left, top, right, bottom,
            {m.a * stretchX, 0, 0, m.d * stretchY, m.a < 0 ? right - left : 0, m.d < 0 ? bottom - top : 0}};
}

}

void CopyCache::Replace(DrawCommand& command) {
    if (!command.image || !command.image->Read()) return;
    const Matrix m = command.matrix;
    const Rect box = m.Bounds(command.area);
    bool isScaled = m != Matrix{1, 0, 0, 1, m.tx, m.ty};
    const bool isHuge = box.w * box.h > std::max(MANY_PIXELS, command.area.w * command.area.h * MOST_GROWTH);
    if (isScaled && command.resting && !isHuge) {
        Place place = m.Upright() ? uprightPlace(m, box) : turnedPlace(m, box);
        command.area = {0, 0, place.right - place.left, place.bottom - place.top};
        command.image = Find(command, place.toCopy, int(command.area.w), int(command.area.h));
        command.matrix = {1, 0, 0, 1, place.left, place.top};
    } else if (!command.colour.KeepsColours()) {
        command.image = Find(command, {}, command.image->w, command.image->h);
    }
    bool isAlphaInCopy = command.colour.add[3] != 0;
    command.colour = ColourTransform{{1, 1, 1, isAlphaInCopy ? 1 : command.colour.mul[3]}, {}};
}

void CopyCache::Make(ThreadPool* threads) {
    auto jobs = std::exchange(mJobs, {});
    ++mFrame;
    auto run = [&](int i) { jobs[std::size_t(i)](); };
    if (threads) return threads->Run(int(jobs.size()), run);
    for (int i = 0; i < int(jobs.size()); ++i) run(i);
}

}
