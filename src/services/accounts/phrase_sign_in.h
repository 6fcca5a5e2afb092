#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/task.h"

// Stands in for the outside sign-in services. The player names an identity and a phrase; the phrase is stretched into a
// token, which is the same on every device and which the game's server checks. The phrase itself goes nowhere.
namespace services {

class IFacebookSdk;
class IPlayGamesSdk;

std::shared_ptr<IFacebookSdk> MakeFacebookStandIn();
std::unique_ptr<IPlayGamesSdk> MakePlayGamesStandIn();

// The stand-ins have no windows of their own: a screen lends them one for the sign-ins that begin while this lives.
class SignInWindow {
public:
    struct Typed {
        std::string Name, Phrase;
    };
    // Ends with nothing when the player declines.
    using Prompt = std::function<engine::Task<std::optional<Typed>>()>;

    explicit SignInWindow(Prompt prompt) : outer_(std::exchange(current_, std::move(prompt))) {}
    ~SignInWindow() { current_ = std::move(outer_); }
    SignInWindow(const SignInWindow&) = delete;
    SignInWindow& operator=(const SignInWindow&) = delete;

    static const Prompt& Current() { return current_; }

private:
    static inline Prompt current_;
    Prompt outer_;
};

}  // namespace services
