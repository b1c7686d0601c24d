#include "ClipFile.h"
#include "BitmapCache.h"
#include "cGameError.h"
#include "json.h"
#include <algorithm>
#include <cmath>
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
    static auto* cache = new BitmapCache<FrameKey>(8 << 20);            // outlives the last clip
    return *cache;
}

}

// The drawing library believes every clip: depth, numbers and the use of shared parts are limited here, far beyond what
// the game's own need.
class ClipCheck {
public:
    explicit ClipCheck(const cJson& clip) : mAssets(member(clip, "assets")) {
        CheckNumbers(clip);
        if (LayersOf(clip, 0) > MOST_LAYERS) Fail();
    }

private:
    static constexpr double LARGEST_NUMBER = 1e6;
    static constexpr int MOST_LAYERS = 5000, DEEPEST_USE = 20;
    [[noreturn]] static void Fail() { throw cGameError("A clip asks for too much"); }

    static void CheckNumbers(const cJson& value) {
        if (value.is_number() && !(std::abs(value.get<double>()) <= LARGEST_NUMBER)) Fail();
        if (value.is_structured())
            for (const cJson& item : value) CheckNumbers(item);
    }
    int LayersOf(const cJson& part, int depth) const {  // as often as they are drawn
        if (depth > DEEPEST_USE) Fail();
        int count = 0;
        for (const cJson& layer : member(part, "layers")) {
            ++count;
            const std::string used = asText(member(layer, "refId"));
            for (const cJson& asset : mAssets)
                if (!used.empty() && asText(member(asset, "id")) == used) count += LayersOf(asset, depth + 1);
            if (count > MOST_LAYERS) Fail();
        }
        return count;
    }
    const cJson& mAssets;
};

struct ClipFile::Animation {
    std::unique_ptr<rlottie::Animation> lottie;
};

ClipFile::ClipFile() = default;
ClipFile::~ClipFile() { frameCache().Forget([this](const FrameKey& key) { return key.file == this; }); }

std::shared_ptr<ClipFile> ClipFile::Decode(std::string json) {
    constexpr std::size_t LARGEST_FILE = 4 << 20, LARGEST_SIDE = 4096, MOST_FRAMES = 100000;
    if (json.size() > LARGEST_FILE) throw cGameError("A clip is too large");
    ClipCheck(parseJson(json));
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
