#pragma once

#include <cstdint>
#include <type_traits>
#include <utility>

namespace engine {

class Object;

// Counts the references to an object, and outlives it for as long as there are any.
struct LifeCell {
    Object* object;
    std::uint32_t references = 0;
};

// Nobody asks for the object any more, and it is gone.
void Forget(LifeCell* cell);

// The base of everything that references may outlive: nodes and their components.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { EndReferences(); }

protected:
    // From here on every Ref to this object is empty.
    void EndReferences();

private:
    template <class T>
    friend class Ref;
    LifeCell* Cell();

    LifeCell* cell_ = nullptr;
    bool ended_ = false;
};

// A pointer that turns empty when its target is destroyed. Hold one of these for whatever is kept across frames.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target)
        : cell_(target ? static_cast<Object*>(const_cast<std::remove_const_t<T>*>(target))->Cell() : nullptr),
          target_(target) {
        if (cell_) ++cell_->references;
    }
    Ref(const Ref& other) : cell_(other.cell_), target_(other.target_) {
        if (cell_) ++cell_->references;
    }
    Ref(Ref&& other) noexcept
        : cell_(std::exchange(other.cell_, nullptr)), target_(std::exchange(other.target_, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(cell_, other.cell_);
        std::swap(target_, other.target_);
        return *this;
    }
    ~Ref() {
        if (cell_ && --cell_->references == 0 && !cell_->object) Forget(cell_);
    }

    T* Get() const { return cell_ && cell_->object ? target_ : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

private:
    LifeCell* cell_ = nullptr;
    T* target_ = nullptr;
};

}  // namespace engine
