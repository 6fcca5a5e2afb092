#pragma once

#include <functional>
#include <optional>
#include <utility>

#include "engine/core/event.h"

namespace engine {

// A question that only the newest of its subscribers answers. Once that one has left, the one before it answers again:
//
//     NewestHandler<Places()> destinations;
//     auto wallet = destinations.Subscribe([this] { return icons_; });
//     Places places = destinations.Ask().value_or(Places());
template <class Signature>
class NewestHandler;

template <class Result, class... Args>
class NewestHandler<Result(Args...)> {
public:
    using Handler = std::function<Result(Args...)>;

    Subscription Subscribe(Handler handler) {
        return handlers_.Subscribe([handler = std::move(handler)](Handler& newest) { newest = handler; });
    }

    // Nothing when nobody is there.
    std::optional<Result> Ask(Args... args) const {
        Handler newest;
        handlers_.Raise(newest);
        if (!newest) return std::nullopt;
        return newest(std::forward<Args>(args)...);
    }

private:
    Event<Handler&> handlers_;
};

}  // namespace engine
