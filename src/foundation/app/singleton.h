#pragma once

#include <functional>
#include <stdexcept>
#include <vector>

namespace foundation {

// Keeps the singletons that came into being while it lives, and ends them with itself, the latest first. The game has
// one; without one, and while it ends, nothing is made.
class Singletons {
public:
    Singletons();
    ~Singletons();
    Singletons(const Singletons&) = delete;
    Singletons& operator=(const Singletons&) = delete;

private:
    template <class T>
    friend class Singleton;

    static inline Singletons* current_ = nullptr;
    std::vector<std::function<void()>> endings_;
};

// The base of what exists once in a run of the app: `class Region : public Singleton<Region>`. One that somebody has
// made by hand is the instance for as long as it lives; otherwise the first who asks makes it.
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    // Null when there is none and the app is not running.
    static T* Instance() {
        Create();
        return static_cast<T*>(instance_);
    }
    static bool IsValid() { return instance_ != nullptr; }
    static void Create() {
        if (instance_ || !Singletons::current_) return;
        T* const made = new T();
        Singletons::current_->endings_.push_back([made] { delete made; });
    }

protected:
    Singleton() {
        if (instance_) throw std::logic_error("Duplicated manager");
        instance_ = this;
    }
    ~Singleton() { instance_ = nullptr; }

private:
    static inline Singleton* instance_ = nullptr;
};

}  // namespace foundation
