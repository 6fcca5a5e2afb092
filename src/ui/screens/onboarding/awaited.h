#pragma once

#include <concepts>
#include <functional>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/ref.h"
#include "engine/ui/button.h"
#include "ui/framework/forward.h"

namespace ui {

// What the tutorial waits for: the click of a button, an ActionOnboarding or any other event, a condition, or the first
// of several of these: {view_->levelUp, TabChanged}. Events have to be there until the wait begins.
class Awaited {
public:
    using Listen = std::function<Subscription(std::function<void()>)>;

    Awaited() = default;
    template <class... Things>
    Awaited(Things&&... things) requires(!(std::same_as<std::remove_cvref_t<Things>, Awaited> && ...)) {
        (Add(things), ...);
    }

    explicit operator bool() const { return !Actions.empty() || !Conditions.empty(); }

    std::vector<Listen> Actions;
    std::vector<std::function<bool()>> Conditions;

private:
    template <class Thing>
    void Add(Thing& thing) {
        if constexpr (std::predicate<Thing&>) {
            Conditions.emplace_back(thing);
        } else if constexpr (std::derived_from<Thing, Button>) {
            Actions.emplace_back([button = Ref<Button>(&thing)](std::function<void()> heard) {
                return button ? button->OnClick().Subscribe(std::move(heard)) : Subscription();
            });
        } else if constexpr (requires { *thing; }) {
            if (thing) Add(*thing);
        } else {
            Actions.emplace_back([&thing](std::function<void()> heard) {
                return thing.Subscribe([heard](const auto&...) { heard(); });
            });
        }
    }
};

}  // namespace ui
