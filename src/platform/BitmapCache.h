#pragma once
#include "Bitmap.h"
#include <list>
#include <map>

namespace ui {

// Pictures that can be made again at any time. Beyond its size, the longest unused go first.
template <class Key> class BitmapCache {
public:
    explicit BitmapCache(std::size_t mostBytes) : mMostBytes(mostBytes) {}

    BitmapRef Find(const Key& key) {
        auto found = mByKey.find(key);
        if (found == mByKey.end()) return nullptr;
        mBitmaps.splice(mBitmaps.begin(), mBitmaps, found->second);
        return found->second->image;
    }

    BitmapRef Keep(const Key& key, BitmapRef image) {
        if (auto old = mByKey.find(key); old != mByKey.end()) Drop(old->second);
        mBitmaps.push_front({key, image, image->Bytes()});
        mByKey[key] = mBitmaps.begin();
        mBytes += image->Bytes();
        while (mBytes > mMostBytes && mBitmaps.size() > 1) Drop(std::prev(mBitmaps.end()));
        return image;
    }

    template <class IsMeant> void Forget(IsMeant isMeant) {
        for (auto bitmap = mBitmaps.begin(); bitmap != mBitmaps.end();) {
            auto next = std::next(bitmap);
            if (isMeant(bitmap->key)) Drop(bitmap);
            bitmap = next;
        }
    }

private:
    struct Entry {
        Key key;
        BitmapRef image;
        std::size_t bytes;                              // when it came: it may be disposed of
    };
    using Bitmaps = std::list<Entry>;

    void Drop(typename Bitmaps::iterator bitmap) {
        mBytes -= bitmap->bytes;
        mByKey.erase(bitmap->key);
        mBitmaps.erase(bitmap);
    }

    Bitmaps mBitmaps;                                   // the last used first
    std::map<Key, typename Bitmaps::iterator> mByKey;
    std::size_t mMostBytes, mBytes = 0;
};

}
