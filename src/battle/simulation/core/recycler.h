#pragma once

#include <cstddef>
#include <memory>
#include <utility>

namespace battle {

/// Memory that goes round inside the simulation: freed blocks are kept by size and handed out again, so that a tick
/// asks the heap for nothing once a battle is warm. Builds with sanitizers use the heap, to find wrong accesses.
class Recycler {
public:
    static void* Take(std::size_t size);
    static void Give(void* block, std::size_t size) noexcept;
};

/// A standard allocator over the recycler.
template <class T>
struct Recycling {
    using value_type = T;

    Recycling() = default;
    template <class U>
    Recycling(const Recycling<U>&) {}

    T* allocate(std::size_t count) { return static_cast<T*>(Recycler::Take(count * sizeof(T))); }
    void deallocate(T* block, std::size_t count) noexcept { Recycler::Give(block, count * sizeof(T)); }

    template <class U>
    bool operator==(const Recycling<U>&) const {
        return true;
    }
};

/// std::make_shared with recycled memory.
template <class T, class... Args>
std::shared_ptr<T> MakeRecycled(Args&&... args) {
    return std::allocate_shared<T>(Recycling<T>(), std::forward<Args>(args)...);
}

/// Base of classes whose objects come and go during a battle.
struct Recycled {
    static void* operator new(std::size_t size) { return Recycler::Take(size); }
    static void operator delete(void* object, std::size_t size) noexcept { Recycler::Give(object, size); }
};

}  // namespace battle
