#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/event.h"

namespace foundation {
class AccountStore;
class ConfigurationStore;
class LocalPersistencePlayer;
struct PlayerRun;
class SafeClock;
}  // namespace foundation
namespace session {
class IMetagameClient;
class IMetagameRequestHandler;
}  // namespace session

namespace metagame {

class DayWatch;
class MetagameCache;
class MetagameClient;
class MetagameConfigCache;
struct LoginData;

#define HC_CACHE(accessor, Class, filled, disposed) class Class;
#define HC_CLIENT(accessor, Class, greeted, disposed) class Class;
#include "metagame/framework/metagame_provider.inc"

// What the metagame asks of the program around it.
class IMetagameFlowControl {
public:
    virtual ~IMetagameFlowControl() = default;
    // Client and server no longer agree: connect and log in anew.
    virtual void Resync() = 0;
};

// All of one player's metagame: configurations, caches, feature clients, clock and line of requests. Whoever has the
// provider reaches everything: provider.HeroCache(), provider.ConfigCache().HeroConfig(). There can be several at once,
// for several players.
class MetagameProvider {
public:
    // What is passed has to outlive the provider.
    struct Services {
        session::IMetagameClient& Session;
        session::IMetagameRequestHandler& Queue;
        foundation::SafeClock& SafeClock;
        const foundation::AccountStore& Accounts;
        const foundation::ConfigurationStore& Configurations;
        IMetagameFlowControl& FlowControl;
    };

    // Makes the caches, which are empty until the first log-in.
    explicit MetagameProvider(const Services& services);
    ~MetagameProvider();

    session::IMetagameClient& Session() const { return services_.Session; }
    session::IMetagameRequestHandler& Queue() const { return services_.Queue; }
    foundation::SafeClock& SafeClock() const { return services_.SafeClock; }
    const foundation::AccountStore& Accounts() const { return services_.Accounts; }
    IMetagameFlowControl& FlowControl() const { return services_.FlowControl; }
    // What this device keeps for the player: marks of what was seen, choices, counts.
    foundation::LocalPersistencePlayer& LocalPersistence() const { return *localPersistence_; }
    // The same for this run of the app alone.
    foundation::PlayerRun& ThisRun() const { return *thisRun_; }
    MetagameConfigCache& ConfigCache() const { return *configCache_; }

    // The caches, and the clients, which are there from Setup() on.
#define HC_CACHE(accessor, Class, filled, disposed) \
    Class& accessor() const {                       \
        return *accessor##_;                        \
    }
#define HC_CLIENT(accessor, Class, greeted, disposed) \
    Class& accessor() const {                         \
        return *accessor##_;                          \
    }
#include "metagame/framework/metagame_provider.inc"

    // Every cache by its name, as "HeroCache".
    std::vector<std::pair<std::string_view, MetagameCache*>> Caches() const;

    // A request is about to join the line: whoever holds changes back sends them now, so that the server hears of all
    // in the order in which they were made.
    engine::Event<> BeforeRequest;
    // The server's day has turned, while the player was here or away. With it all caches announce a change, so that
    // whatever is drawn from them is drawn for the new day.
    engine::Event<> NewDay;

    // The game starts, or starts anew: makes the feature clients, which listen for pushes from then on.
    void Setup();
    // Fills the configurations and every cache. Throws when the payload or a configuration can't be used.
    void UpdateCaches(const LoginData& login);
    // The server has named what the player was given: everything is the same, under the server's ids.
    void TakeSettledIds();
    // The caches are filled: lets the clients ask the server for what the log-in didn't bring.
    void OnLoggedIn();
    // The game restarts: clients and caches end what they wait for, and nobody listens for pushes.
    void Dispose();

private:
    void AnnounceNewDay();

    Services services_;
    std::unique_ptr<foundation::LocalPersistencePlayer> localPersistence_;
    std::unique_ptr<foundation::PlayerRun> thisRun_;
    std::unique_ptr<MetagameConfigCache> configCache_;
    std::vector<std::unique_ptr<MetagameCache>> caches_;
    std::vector<std::unique_ptr<MetagameClient>> clients_;
    engine::Subscription beforeRefreshCounts_;
    std::unique_ptr<DayWatch> dayWatch_;

#define HC_CACHE(accessor, Class, filled, disposed) Class* accessor##_ = nullptr;
#define HC_CLIENT(accessor, Class, greeted, disposed) Class* accessor##_ = nullptr;
#include "metagame/framework/metagame_provider.inc"
};

}  // namespace metagame
