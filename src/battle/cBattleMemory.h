// The memory of one battle. Cards go on acting after they have left play, so whatever is made here lives until the
// battle ends, and everybody may hold plain pointers to it.
#pragma once
#include <cstddef>
#include <initializer_list>
#include <memory_resource>
#include <new>
#include <utility>
#include <vector>

class cBattleMemory {
public:
    static inline cBattleMemory* Current = nullptr;      // where new objects and new lists take their memory
    std::pmr::memory_resource& Resource;

    explicit cBattleMemory(std::pmr::memory_resource& resource) : Resource(resource) {}
    cBattleMemory(const cBattleMemory&) = delete;
    cBattleMemory& operator=(const cBattleMemory&) = delete;
    ~cBattleMemory() {
        while (cOwned* owned = mOwned) {
            mOwned = owned->Next;
            owned->Destroy(owned + 1);
            Resource.deallocate(owned, owned->Size, alignof(cOwned));
        }
    }

    template<class T, class... Args> T& New(Args&&... args) {
        static_assert(alignof(T) <= alignof(cOwned));
        constexpr std::size_t size = sizeof(cOwned) + sizeof(T);
        void* place = Resource.allocate(size, alignof(cOwned));
        T* object = nullptr;
        try {
            object = new (static_cast<cOwned*>(place) + 1) T(std::forward<Args>(args)...);
        } catch (...) {
            Resource.deallocate(place, size, alignof(cOwned));
            throw;
        }
        mOwned = new (place) cOwned{mOwned, [](void* o) { static_cast<T*>(o)->~T(); }, size};
        return *object;
    }

private:
    struct alignas(16) cOwned {
        cOwned* Next;
        void (*Destroy)(void*);
        std::size_t Size;
    };
    cOwned* mOwned = nullptr;
};

// A std::vector in the battle's memory, for what a battle keeps. The memory gives nothing back before its end, so a
// list that is only worked with is a std::vector. Never exchange two of these across battles.
template<class T> struct cList : std::pmr::vector<T> {
    using cBase = std::pmr::vector<T>;
    cList() : cBase(&cBattleMemory::Current->Resource) {}
    cList(const cList& from) : cBase(from, &cBattleMemory::Current->Resource) {}
    cList& operator=(const cList&) = default;
    cList& operator=(std::initializer_list<T> list) { cBase::operator=(list); return *this; }
    cList& operator=(const std::vector<T>& list) { cBase::assign(list.begin(), list.end()); return *this; }
};
