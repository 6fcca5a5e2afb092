#pragma once

#include <coroutine>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "ui/framework/forward.h"

namespace ui {

// The base of controllers, their parts and flows. It makes `this` safe in whatever they wait for:
//
// - A coroutine that is a member keeps its object, and those it belongs to, alive until it ends. It may go on after its
//   screen has closed; a wait that should not takes the screen's DismissCancellationToken().
// - When the life is over (the game restarts), each of these coroutines ends cancelled at the co_await where it stands.
// - Guard() does the like for callbacks.
class Lifetime : public std::enable_shared_from_this<Lifetime> {
public:
    using HasLifetime = void;

    Lifetime() = default;
    Lifetime(const Lifetime&) = delete;
    Lifetime& operator=(const Lifetime&) = delete;
    virtual ~Lifetime();

    CancellationToken LifeToken() const { return life_.Token(); }
    // The life is over at the latest when this token is cancelled.
    void EndWith(const CancellationToken& token);
    // From now on this is a part of the owner, and ends with it.
    void BelongTo(Lifetime& owner);
    // Keeps this and its owners alive.
    using Hold = std::vector<std::shared_ptr<const Lifetime>>;
    Hold KeepAlive() const;

    // A callback for whoever may call it later, as feature clients do. It does nothing once the life is over. It may
    // take no arguments where it needs none, and may give a task.
    template <class F>
    auto Guard(F callback) const {
        return Guarded<F>{LifeToken(), std::move(callback)};
    }

protected:
    void EndLife() { life_.Cancel(); }
    Lifetime* Owner() const { return owner_; }

private:
    template <class F>
    struct Guarded {
        using OutlivesItsMaker = void;

        CancellationToken life;
        F callback;

        template <class... Args>
        requires std::is_invocable_v<const F&, Args...> || std::is_invocable_v<const F&>
        void operator()([[maybe_unused]] Args&&... args) const {
            if (life.IsCancelled()) return;
            if constexpr (!std::is_invocable_v<const F&, Args...>)
                (*this)();
            else if constexpr (std::is_void_v<std::invoke_result_t<const F&, Args...>>)
                callback(std::forward<Args>(args)...);
            else
                callback(std::forward<Args>(args)...).Forget();
        }
    };

    CancellationSource life_;
    std::vector<Subscription> links_;
    Lifetime* owner_ = nullptr;
};

namespace detail {

// Resumes a coroutine once: when its task has ended, or before that when the life is over.
class Waker {
public:
    Waker(std::coroutine_handle<> handle, const CancellationToken& life);
    bool IsWaiting() const { return static_cast<bool>(handle_); }
    static void Wake(const std::shared_ptr<Waker>& waker, Resume when);

private:
    void WakeNow();

    std::coroutine_handle<> handle_;
    Subscription ended_;
};

template <class T>
struct WaitWithinLife {
    Task<T> task;
    CancellationToken life;

    bool await_ready() const { return task.IsDone() || life.IsCancelled(); }
    void await_suspend(std::coroutine_handle<> handle) {
        task.Then([this, waker = std::make_shared<Waker>(handle, life)] {
            if (waker->IsWaiting()) Waker::Wake(waker, task.IsCancelled() ? Resume::AtOnce : task.ResumesWaiting());
        });
    }
    T await_resume() {
        life.ThrowIfCancelled();
        return task.operator co_await().await_resume();
    }
};

template <class T>
class MemberPromise : public Task<T>::promise_type {
public:
    template <class Self, class... Args>
    explicit MemberPromise(Self&& self, Args&&...) : hold_(self.KeepAlive()), life_(self.LifeToken()) {}

    template <class U>
    WaitWithinLife<U> await_transform(const Task<U>& task) {
        return {task, life_};
    }
    // For what wraps a task and knows how to wait for it within a life.
    template <class Wrapper>
    auto await_transform(const Wrapper& wrapper) -> decltype(wrapper.Within(CancellationToken())) {
        return wrapper.Within(life_);
    }

    auto final_suspend() noexcept {
        struct Finish {
            bool await_ready() noexcept { return false; }
            void await_suspend(std::coroutine_handle<MemberPromise> handle) noexcept {
                const auto finished = std::move(handle.promise().state);
                handle.destroy();
                finished->Finish();
            }
            void await_resume() noexcept {}
        };
        return Finish{};
    }

private:
    Lifetime::Hold hold_;
    CancellationToken life_;
};

}  // namespace detail

}  // namespace ui

template <class T, class Self, class... Args>
requires requires {
    typename Self::HasLifetime;
}
struct std::coroutine_traits<engine::Task<T>, Self&, Args...> {
    using promise_type = ui::detail::MemberPromise<T>;
};
