#pragma once
#include "DrawCommand.h"
#include <functional>
#include <list>
#include <unordered_map>

namespace ui {

class ThreadPool;

// Copies of pictures, already scaled, turned and coloured: copying them is three times faster than filtering in every
// frame. The longest unused go first.
class CopyCache {
public:
    explicit CopyCache(std::size_t mostBytes) : mMostBytes(mostBytes) {}
    void Limit(std::size_t mostBytes) { mMostBytes = mostBytes; }
    // Lets the command show a copy instead of its picture, where that helps. The pixels come with `Make`.
    void Replace(DrawCommand&);
    void Make(ThreadPool*);

private:
    static constexpr double MANY_PIXELS = 1 << 20, MOST_GROWTH = 8;     // what is zoomed beyond both is filtered where it shows
    struct Key {
        const Bitmap* image;
        std::uint32_t version;
        int w, h;
        bool smooth;
        std::array<float, 8> colours;
        std::array<float, 6> matrix;
        bool operator==(const Key&) const = default;
    };
    struct Hash { std::size_t operator()(const Key&) const; };
    struct Copy {
        Key key;
        std::weak_ptr<Bitmap> source;
        BitmapRef image;
        std::uint64_t frame;                            // in which it was last used
    };
    BitmapRef Find(const DrawCommand&, const Matrix&, int w, int h);
    BitmapRef Use(std::list<Copy>::iterator);
    void Draw(const DrawCommand&, const Matrix&, const BitmapRef& copy);
    std::list<Copy>::iterator LastFrames(Key);
    void MakeRoom();

    std::size_t mMostBytes, mBytes = 0;
    std::list<Copy> mCopies;                            // the last used first
    std::unordered_map<Key, std::list<Copy>::iterator, Hash> mByKey;
    std::vector<std::function<void()>> mJobs;
    std::uint64_t mFrame = 0;
};

}
