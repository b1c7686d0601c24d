// What the UI thread shares by reference. Objects count their own references, so `this` may be handed out anywhere,
// even in a constructor.
#pragma once
#include <concepts>
#include <cstddef>
#include <memory>
#include <utility>

namespace ui {

class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    void Retain() const { ++mReferences; }
    void Release() const {
        if (--mReferences) return;
        mReferences = 1 << 30;                          // from here on references change nothing,
        *Anchor() = nullptr;                            // and weak ones are empty
        delete this;
    }
    const std::shared_ptr<const Object*>& Anchor() const {              // outlives the object, and then holds nothing
        if (!mAnchor) mAnchor = std::make_shared<const Object*>(this);
        return mAnchor;
    }
protected:
    Object() = default;
    virtual ~Object() = default;
private:
    mutable int mReferences = 1;                        // from birth, until `New` has returned it
    mutable std::shared_ptr<const Object*> mAnchor;
};

template <class T> class Ref {                          // strong; made from a plain pointer at any time
public:
    Ref(T* object = nullptr) : mObject(object) { if (mObject) mObject->Retain(); }
    Ref(const Ref& other) : Ref(other.mObject) {}
    Ref(Ref&& other) noexcept : mObject(std::exchange(other.mObject, nullptr)) {}
    template <class U> requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
    ~Ref() { if (mObject) mObject->Release(); }
    Ref& operator=(Ref other) noexcept { std::swap(mObject, other.mObject); return *this; }

    T* get() const { return mObject; }
    T* operator->() const { return mObject; }
    T& operator*() const { return *mObject; }
    explicit operator bool() const& { return mObject; }
    explicit operator bool() && { return mObject; }
    operator T*() const& { return mObject; }
    operator T*() && = delete;                          // `T* p = New<T>()` would dangle
    friend bool operator==(const Ref& a, const Ref& b) { return a.mObject == b.mObject; }
    template <class U> friend bool operator==(const Ref& a, U* b) { return a.mObject == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.mObject; }
private:
    T* mObject;
};

template <class T> class Weak {                         // `Get` is empty once the object is gone
public:
    Weak(T* object = nullptr) : mObject(object) { if (object) mAnchor = object->Anchor(); }
    Ref<T> Get() const { return mAnchor && *mAnchor ? mObject : nullptr; }
    bool Gone() const { return mAnchor && !*mAnchor; }
private:
    T* mObject;
    std::shared_ptr<const Object*> mAnchor;
};

template <class T, class... Arguments> Ref<T> New(Arguments&&... arguments) {
    Ref<T> made(new T(std::forward<Arguments>(arguments)...));
    made->Release();                                    // the reference from birth
    made->Init();                                       // virtual calls reach the derived class from here on
    return made;
}

}
