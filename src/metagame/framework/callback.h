#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <type_traits>
#include <utility>

namespace metagame {

// What may be called long after whoever made it has gone: a screen's Guard(…), a Reply's two, another callback, or a
// function that captures nothing.
template <class F>
concept OutlivesItsMaker = std::is_empty_v<F> || requires {
    typename F::OutlivesItsMaker;
};

// What a feature client calls when the server has answered, and the screen that asked may have closed by then. So the
// compiler takes only what knows this, or is marked as Unguarded. Callers may leave it empty.
template <class... Args>
class Callback {
public:
    using OutlivesItsMaker = void;

    Callback() = default;
    Callback(std::nullptr_t) {}
    template <metagame::OutlivesItsMaker F>
    requires(std::invocable<const F&, Args...> && !std::same_as<F, Callback>) Callback(F function) {
        if constexpr (!std::is_empty_v<F> && std::constructible_from<bool, F>) {
            if (!function) return;
        }
        function_ = std::move(function);
    }

    explicit operator bool() const { return static_cast<bool>(function_); }
    void operator()(Args... args) const {
        if (function_) function_(std::forward<Args>(args)...);
    }

private:
    std::function<void(Args...)> function_;
};

using SuccessCallback = Callback<>;
using FailureCallback = Callback<const std::string&>;

// A function whose captures are certain to live until the answer has come: those of a client, or of a test that waits.
template <class F>
struct Unguarded : F {
    using OutlivesItsMaker = void;
    Unguarded(F function) : F(std::move(function)) {}
};

}  // namespace metagame
