#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/event.h"

namespace foundation {
struct AccountRecord;
}
namespace protos {
class AuthenticatePayload;
}

namespace metagame {

class MetagameProvider;

// What a log-in brings.
struct LoginData {
    const protos::AuthenticatePayload& Payload;
    const foundation::AccountRecord& Account;
};

// The player's state of one feature, as screens read it. Lives as long as the provider; each log-in fills it anew.
class MetagameCache {
public:
    explicit MetagameCache(MetagameProvider& provider) : provider_(provider) {}
    virtual ~MetagameCache() = default;
    MetagameCache(const MetagameCache&) = delete;
    MetagameCache& operator=(const MetagameCache&) = delete;

    // Takes the feature's part of the log-in.
    virtual void OnLogin(const LoginData&) {}
    // The server has named what the player was given: its ids take the place of provisional ones. Tells nobody.
    virtual void TakeSettledIds() {}
    // How many entries it holds, for a look at what a log-in brought.
    virtual std::size_t Count() const { return 0; }
    // The game restarts: ends waits and subscriptions. The next log-in begins them again.
    virtual void Dispose() {}

    // Calls back after every change, for as long as the subscription is held; unless `addOnly`, also at once.
    engine::Subscription AddCacheObserverCallback(std::function<void()> cacheChanged, bool addOnly = true);
    // Announces a change: once, at the end of each operation. An observer that throws is reported, so that it can't
    // stop a change halfway.
    void NotifyObservers() { CacheChanged.RaiseGuarded("CacheChanged"); }

    engine::Event<> CacheChanged;

protected:
    MetagameProvider& Provider() const { return provider_; }
    // The id that something bears by now: who asks may still have its provisional one.
    std::string CurrentId(std::string_view id) const;

private:
    MetagameProvider& provider_;
};

}  // namespace metagame
