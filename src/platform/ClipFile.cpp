#include "ClipFile.h"
#include "cGameError.h"
#include <algorithm>
#include <list>
#include <map>
#include <rlottie.h>

namespace ui {

namespace {

// Drawn frames of all clips. The longest unused go first.
class FrameCache {
public:
    struct Key {
        const ClipFile* file;
        int number;
        double density;
        auto operator<=>(const Key&) const = default;
    };

    BitmapRef Find(const Key& key) {
        auto found = mByKey.find(key);
        if (found == mByKey.end()) return nullptr;
        mFrames.splice(mFrames.begin(), mFrames, found->second);
        return found->second->second;
    }

    void Keep(const Key& key, BitmapRef image) {
        mBytes += image->Bytes();
        mFrames.emplace_front(key, std::move(image));
        mByKey[key] = mFrames.begin();
        while (mBytes > MOST_BYTES && mFrames.size() > 1) Drop(std::prev(mFrames.end()));
    }

    void Forget(const ClipFile* file) {
        for (auto frame = mFrames.begin(); frame != mFrames.end();) {
            auto next = std::next(frame);
            if (frame->first.file == file) Drop(frame);
            frame = next;
        }
    }

private:
    static constexpr std::size_t MOST_BYTES = 32 << 20;
    using Frames = std::list<std::pair<Key, BitmapRef>>;

    void Drop(Frames::iterator frame) {
        mBytes -= frame->second->Bytes();
        mByKey.erase(frame->first);
        mFrames.erase(frame);
    }

    Frames mFrames;
    std::map<Key, Frames::iterator> mByKey;
    std::size_t mBytes = 0;
};

FrameCache& frameCache() {
    static auto* cache = new FrameCache;                // outlives the last clip
    return *cache;
}

}

struct ClipFile::Animation {
    std::unique_ptr<rlottie::Animation> lottie;
};

ClipFile::ClipFile() = default;
ClipFile::~ClipFile() { frameCache().Forget(this); }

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
    FrameCache::Key key{this, number, density};
    if (BitmapRef known = frameCache().Find(key)) return known;
    auto side = [density](double length) { return std::clamp(int(std::lround(length * density)), 1, Bitmap::LARGEST_SIDE); };
    auto image = std::make_shared<Bitmap>(side(width), side(height), density);
    auto w = std::size_t(image->w), h = std::size_t(image->h);
    rlottie::Surface surface(image->Write(), w, h, w * sizeof(std::uint32_t));
    mAnimation->lottie->renderSync(std::size_t(number - 1), surface);
    frameCache().Keep(key, image);
    return image;
}

}
