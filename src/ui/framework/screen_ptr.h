#pragma once

#include <memory>
#include <typeinfo>
#include <utility>

#include "ui/framework/lifetime.h"

namespace ui {

[[noreturn]] void ThrowWrongScreen(const ViewController& screen, const std::type_info& wanted);

// Shares a controller, and with it its view. The class T need only be declared for the screen to be passed on, pushed
// and waited for; `->` needs its header.
template <class T = ViewController>
class ScreenPtr {
public:
    ScreenPtr() = default;
    ScreenPtr(std::nullptr_t) {}
    explicit ScreenPtr(std::shared_ptr<ViewController> controller) : controller_(std::move(controller)) {}
    template <class U>
    requires std::is_same_v<T, ViewController> ScreenPtr(const ScreenPtr<U>& other) : controller_(other.Shared()) {}

    T* operator->() const { return &**this; }
    T& operator*() const {
        T* screen = dynamic_cast<T*>(controller_.get());
        if (!screen) ThrowWrongScreen(*controller_, typeid(T));
        return *screen;
    }
    // The controller as one of its bases or interfaces; throws when it isn't that. Null only for no screen.
    template <class Role>
    std::shared_ptr<Role> As() const {
        auto role = std::dynamic_pointer_cast<Role>(controller_);
        if (!role && controller_) ThrowWrongScreen(*controller_, typeid(Role));
        return role;
    }
    const std::shared_ptr<ViewController>& Shared() const { return controller_; }
    ViewController* Get() const { return controller_.get(); }
    explicit operator bool() const { return controller_ != nullptr; }

private:
    std::shared_ptr<ViewController> controller_;
};

// A screen that is being made; co_await gives a ScreenPtr<T>. Coroutines may return it.
template <class T = ViewController>
class [[nodiscard]] ScreenTask {
public:
    using promise_type = Task<ScreenPtr<>>::promise_type;

    ScreenTask(Task<ScreenPtr<>> task) : task_(std::move(task)) {}
    template <class U>
    requires std::is_same_v<T, ViewController> ScreenTask(const ScreenTask<U>& other) : task_(other.Untyped()) {}

    const Task<ScreenPtr<>>& Untyped() const { return task_; }

    struct Wait : detail::WaitWithinLife<ScreenPtr<>> {
        ScreenPtr<T> await_resume() { return ScreenPtr<T>(WaitWithinLife::await_resume().Shared()); }
    };
    Wait Within(CancellationToken life) const { return {{task_, std::move(life)}}; }
    Wait operator co_await() const { return Within({}); }

private:
    Task<ScreenPtr<>> task_;
};

}  // namespace ui
