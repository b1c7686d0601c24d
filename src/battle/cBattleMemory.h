// The memory of one battle. Cards go on acting after they have left play, so whatever is made here lives until the
// battle ends, and everybody may hold plain pointers to it.
#pragma once
#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <memory>
#include <new>
#include <span>
#include <type_traits>
#include <utility>
#include <vector>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define __SANITIZE_ADDRESS__
#endif
#endif

class cBattleMemory {
public:
    static inline cBattleMemory* Current = nullptr;      // where new objects and new lists take their memory

    // The objects of a clone are never destroyed: they own nothing outside this memory. Those of the battle that is
    // played also keep lists for the screen.
    cBattleMemory(std::span<std::byte> first, bool isClone) : mNext(first.data()), mEnd(mNext + first.size()), mIsClone(isClone) {}
    cBattleMemory(const cBattleMemory&) = delete;
    cBattleMemory& operator=(const cBattleMemory&) = delete;
    ~cBattleMemory() {
        for (const cOwned* owned = mOwned; owned; owned = owned->Next) owned->Destroy(owned->Object);
    }

    [[gnu::always_inline]] void* Allocate(std::size_t size) {           // nothing is given back before the battle ends
        size = (size + ALIGNMENT - 1) / ALIGNMENT * ALIGNMENT;
#ifdef __SANITIZE_ADDRESS__
        return AddBlock(size);                           // each by itself, so that the sanitiser sees where it ends
#else
        if (size > std::size_t(mEnd - mNext)) [[unlikely]] {
            mNext = AddBlock(std::max(size, BLOCK));
            mEnd = mNext + std::max(size, BLOCK);
        }
        return std::exchange(mNext, mNext + size);
#endif
    }

    template<class T, class... Args> T& New(Args&&... args) {
        static_assert(alignof(T) <= ALIGNMENT);
        T* const object = new (Allocate(sizeof(T))) T(std::forward<Args>(args)...);
        if (!mIsClone) mOwned = new (Allocate(sizeof(cOwned))) cOwned{mOwned, object, [](void* o) { static_cast<T*>(o)->~T(); }};
        return *object;
    }

private:
    static constexpr std::size_t ALIGNMENT = 16, BLOCK = 32 * 1024;
    struct cOwned {
        cOwned* Next;
        void* Object;
        void (*Destroy)(void*);
    };
    [[gnu::noinline]] std::byte* AddBlock(std::size_t size) { return mBlocks.emplace_back(std::make_unique_for_overwrite<std::byte[]>(size)).get(); }

    std::byte *mNext, *mEnd;
    cOwned* mOwned = nullptr;
    bool mIsClone;
    std::vector<std::unique_ptr<std::byte[]>> mBlocks;   // beyond the first
};

template<class T> struct cBattleAllocator {
    using value_type = T;
    cBattleMemory* Memory = cBattleMemory::Current;
    cBattleAllocator() = default;
    template<class U> cBattleAllocator(const cBattleAllocator<U>& other) : Memory(other.Memory) {}
    T* allocate(std::size_t count) { return static_cast<T*>(Memory->Allocate(count * sizeof(T))); }
    void deallocate(T*, std::size_t) {}
    template<class U> void construct(U*) {}              // a list that grows by its size alone is written at once
    template<class U, class... Args> void construct(U* place, Args&&... args) { std::construct_at(place, std::forward<Args>(args)...); }
    bool operator==(const cBattleAllocator&) const = default;
};

// A std::vector in the battle's memory, for what a battle keeps. The memory gives nothing back before its end, so a
// list that is only worked with is a std::vector. Never exchange two of these across battles.
template<class T> struct cList : std::vector<T, cBattleAllocator<T>> {
    static_assert(std::is_trivially_copyable_v<T>);
    using cBase = std::vector<T, cBattleAllocator<T>>;
    cList() = default;
    cList(const cList& from) : cBase() { *this = from; }
    cList& operator=(const cList& from) { return Take(from); }
    cList& operator=(std::initializer_list<T> list) { return Take(list); }
    cList& operator=(const std::vector<T>& list) { return Take(list); }

private:
    template<class List> cList& Take(const List& list) { // one copy of all bytes, which a foreign allocator's vector does not make
        this->resize(list.size());
        std::copy(list.begin(), list.end(), this->begin());
        return *this;
    }
};
