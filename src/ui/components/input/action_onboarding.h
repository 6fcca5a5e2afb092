#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/task.h"

namespace ui {

using namespace engine;

// Something the player does that the tutorial may wait for. It differs from an Event in three ways: a handler may take
// only the first of the arguments, or none; those that take fewer are called first, and among equals the latest; and
// the next time can be awaited.
template <class... Args>
class ActionOnboarding {
public:
    // Leaves when the subscription is dropped.
    template <class F>
    Subscription Subscribe(F handler) {
        constexpr std::size_t taken = CountTaken<F, sizeof...(Args)>();
        return Enter(taken, [call = std::move(handler)](Args... args) mutable {
            CallWith(call, std::forward_as_tuple(args...), std::make_index_sequence<taken>());
        });
    }
    // Listens for as long as the action lives.
    template <class F>
    void Add(F handler) {
        Subscribe(std::move(handler)).Detach();
    }
    // Invokes another action after all handlers of this one.
    Subscription ForwardTo(ActionOnboarding& other) {
        return Enter(sizeof...(Args) + 1, [&other](Args... args) { other.Invoke(args...); });
    }

    void Invoke(Args... args) const {
        Calls calls;
        listeners_.Raise(calls);
        std::ranges::reverse(calls);
        std::ranges::stable_sort(calls, {}, &Call::rank);
        for (const Call& call : calls) {
            // A handler may end the others, or the action itself.
            if (const auto handler = call.handler.lock()) (*handler)(args...);
        }
    }

    // Ends with the next Invoke; cancelled if the action goes before.
    Task<> GetNextActionTask() {
        if (!next_ || next_->IsDone()) {
            next_.emplace();
            waiting_ = Subscribe([this] {
                waiting_.Reset();
                next_->SetValue();
            });
        }
        return next_->Task();
    }

private:
    using Handler = std::function<void(Args...)>;
    struct Call {
        std::size_t rank;
        std::weak_ptr<Handler> handler;
    };
    using Calls = std::vector<Call>;

    template <class F, std::size_t... Index>
    static constexpr bool Takes(std::index_sequence<Index...>) {
        return std::is_invocable_v<F&, std::tuple_element_t<Index, std::tuple<Args&...>>...>;
    }
    template <class F, std::size_t Count>
    static constexpr std::size_t CountTaken() {
        if constexpr (Count == 0 || Takes<F>(std::make_index_sequence<Count>()))
            return Count;
        else
            return CountTaken<F, Count - 1>();
    }
    template <class F, class Tuple, std::size_t... Index>
    static void CallWith(F& handler, [[maybe_unused]] const Tuple& args, std::index_sequence<Index...>) {
        handler(std::get<Index>(args)...);
    }

    Subscription Enter(std::size_t rank, Handler handler) {
        return listeners_.Subscribe([rank, held = std::make_shared<Handler>(std::move(handler))](Calls& calls) {
            calls.push_back({rank, held});
        });
    }

    Event<Calls&> listeners_;
    std::optional<CompletionSource<>> next_;
    Subscription waiting_;
};

}  // namespace ui
