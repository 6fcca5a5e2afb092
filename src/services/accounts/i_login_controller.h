#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/task.h"
#include "metagame/framework/result.h"
#include "services/accounts/login_provider.h"

namespace protos {
class PlayerInfoResponse;
}

namespace services {

enum class LoginControllerError { NotAvailable, NotLoggedIn, FailedToLogin, ProviderNotFound };

session::MetagameError ToMetagameError(LoginControllerError error, ProviderType providerType,
                                       const std::string& additionalMsg = {});

// Links the game's account to the player's identities, and finds the account that an identity leads to. Choosing
// between two accounts is the caller's matter. It outlasts restarts of the game.
class ILoginController {
public:
    template <class... Answer>
    using Success = std::function<void(const Answer&...)>;
    using Failure = std::function<void(const session::MetagameError&)>;
    template <class T = void>
    using Outcome = engine::Task<metagame::Result<T>>;

    virtual ~ILoginController() { current_ = outer_; }
    // The one made last; there is one as long as the game runs.
    static ILoginController& Current() { return *current_; }

    // These three take any type; all others need one that there is a provider for.
    virtual bool IsEnabled(ProviderType type) const = 0;
    virtual void AssociateProvider(ProviderType type) = 0;
    virtual void DisassociateProvider(ProviderType type) = 0;

    // On this device alone; the server hears of none of them.
    virtual void Login(ProviderType type, Success<PlayerInfoFromProvider> success, Failure failure) = 0;
    virtual bool Logout(ProviderType type) = 0;
    virtual bool IsLogged(ProviderType type) const = 0;
    virtual bool IsAssociated(ProviderType type) const = 0;
    virtual bool IsWaitingLoginResponse(ProviderType type) const = 0;
    virtual std::string GetUserId(ProviderType type) const = 0;

    // The account that the signed-in identity leads to; its id is empty when there is none. Either way the provider
    // counts as associated afterwards.
    virtual void RecoverAccount(ProviderType type, Success<protos::PlayerInfoResponse> success, Failure failure) = 0;
    // Those that the server lists count as associated, and no others. Each name that means nothing here is a failure, and
    // the success follows all the same.
    virtual void GetPlayerProviders(Success<std::vector<ProviderType>> success, Failure failure) = 0;
    virtual void AssociateAccountToPlayer(ProviderType type, Success<> success, Failure failure) = 0;

    // The same to await, each with its first outcome.
    Outcome<PlayerInfoFromProvider> Login(ProviderType type);
    Outcome<protos::PlayerInfoResponse> RecoverAccount(ProviderType type);
    Outcome<std::vector<ProviderType>> GetPlayerProviders();
    Outcome<> AssociateAccountToPlayer(ProviderType type);

    bool IsLinked(ProviderType type) const { return IsEnabled(type) && IsAssociated(type); }
    // Another account is played from now on. Whoever is signed in led to the former one, except where the new one was
    // found.
    void ChangeAccount(std::optional<ProviderType> foundBy = {});

protected:
    ILoginController() : outer_(std::exchange(current_, this)) {}

    // Runs a callback form. When its callbacks are dropped unused, the wait is cancelled. A failure's message is for
    // the log: screens have their own words for it.
    template <class T = void>
    static Outcome<T> Await(const auto& start) {
        const engine::CompletionSource<metagame::Result<T>> outcome;
        start([outcome](const auto&... answer) { outcome.SetValue(answer...); },
              [outcome](const session::MetagameError& error) {
                  outcome.SetValue(metagame::Error(error.Code, error.Msg));
              });
        return outcome.Task();
    }

private:
    static inline ILoginController* current_ = nullptr;
    ILoginController* const outer_;
};

}  // namespace services
