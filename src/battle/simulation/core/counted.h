/*
 * Shares ownership of an object through a count kept inside the object itself. Each non-null
 * Counted adds one when it takes a pointer and subtracts one when it goes, and the last one
 * deletes the object. A raw pointer can therefore be wrapped again at any time without starting a
 * second count.
 */
#pragma once

#include <cstdint>
#include <utility>

#include "battle/simulation/core/recycler.h"

namespace battle {

/// An object that lives as long as a Counted pointer refers to it. A battle runs in one thread, and so does its
/// counting.
class RefCounted : public Recycled {
public:
    RefCounted() = default;
    RefCounted(const RefCounted&) = delete;
    RefCounted& operator=(const RefCounted&) = delete;
    virtual ~RefCounted() = default;

private:
    template <class T>
    friend class Counted;
    // Zero until the first Counted takes the object; mutable so that pointers to const objects
    // count too.
    mutable uint32_t references_ = 0;
};

template <class T>
class Counted {
public:
    Counted() = default;
    Counted(T* object) : object_(object) {
        if (object_) ++Count();
    }
    Counted(const Counted& other) : Counted(other.object_) {}
    Counted(Counted&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    Counted(const Counted<U>& other) : Counted(static_cast<T*>(other.Get())) {}
    // Taking the argument by value serves copy and move alike; the old object is released when it
    // goes out of scope.
    Counted& operator=(Counted other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }
    ~Counted() {
        if (object_ && --Count() == 0) delete object_;
    }

    T* Get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    explicit operator bool() const { return object_ != nullptr; }
    bool operator==(const Counted& other) const { return object_ == other.object_; }

private:
    uint32_t& Count() const { return static_cast<const RefCounted*>(object_)->references_; }

    T* object_ = nullptr;
};

}  // namespace battle
