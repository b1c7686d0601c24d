#include "ClipFile.h"
#include "BitmapCache.h"
#include "cGameError.h"
#include <algorithm>
#include <rlottie.h>

namespace ui {

namespace {

struct FrameKey {
    const ClipFile* file;
    int number;
    double density;
    auto operator<=>(const FrameKey&) const = default;
};

BitmapCache<FrameKey>& frameCache() {                   // of all clips
    static auto* cache = new BitmapCache<FrameKey>(32 << 20);           // outlives the last clip
    return *cache;
}

}

struct ClipFile::Animation {
    std::unique_ptr<rlottie::Animation> lottie;
};

ClipFile::ClipFile() = default;
ClipFile::~ClipFile() { frameCache().Forget([this](const FrameKey& key) { return key.file == this; }); }

std::shared_ptr<ClipFile> ClipFile::Decode(std::string json) {
    constexpr std::size_t LARGEST_SIDE = 4096, MOST_FRAMES = 100000;
    auto lottie = rlottie::Animation::loadFromData(std::move(json), "", "", false);
    if (!lottie) throw cGameError("A clip cannot be decoded");
    std::size_t w = 0, h = 0, count = lottie->totalFrame();
    lottie->size(w, h);
    if (!w || !h || w > LARGEST_SIDE || h > LARGEST_SIDE || !count || count > MOST_FRAMES || !(lottie->frameRate() > 0))
        throw cGameError("A clip has an impossible size");

    std::shared_ptr<ClipFile> file = Empty();
    file->width = double(w), file->height = double(h);
    file->rate = lottie->frameRate();
    file->frames = int(count);
    file->mAnimation.reset(new Animation{std::move(lottie)});
    return file;
}

std::shared_ptr<ClipFile> ClipFile::Empty() { return std::shared_ptr<ClipFile>(new ClipFile); }

BitmapRef ClipFile::Frame(int number, double density) {
    if (!mAnimation) return nullptr;
    number = std::clamp(number, 1, frames);
    FrameKey key{this, number, density};
    if (BitmapRef known = frameCache().Find(key)) return known;
    auto side = [density](double length) { return std::clamp(int(std::lround(length * density)), 1, Bitmap::LARGEST_SIDE); };
    auto image = std::make_shared<Bitmap>(side(width), side(height), density);
    auto w = std::size_t(image->w), h = std::size_t(image->h);
    rlottie::Surface surface(image->Write(), w, h, w * sizeof(std::uint32_t));
    mAnimation->lottie->renderSync(std::size_t(number - 1), surface);
    return frameCache().Keep(key, image);
}

}
