#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/cancellation.h"
#include "engine/core/task.h"
#include "metagame/framework/login/metagame_authentication_client.h"
#include "metagame/framework/result.h"

namespace foundation {
class ConfigurationStore;
class MetagameConfigurationClient;
class SafeClock;
}  // namespace foundation
namespace session {
class IMetagameRequestHandler;
}

namespace metagame {

class IMetagameFlowControl;
class MetagameProvider;

// Where a player's things are kept. Unless given, where the device keeps them.
struct MetagameFiles {
    static MetagameFiles OfDevice();

    std::string Account;
    std::string Key;
    std::string Configurations;
};

// The code with which a log-in ends when the device can't read its own account record.
inline constexpr const char* DamagedAccountCode = "damaged-account";
// That of any other log-in that fails on this side. The log tells why.
inline constexpr const char* UnusableLoginCode = "invalid-login";
// The server's, when it doesn't know the account or no longer takes its token.
inline constexpr const char* UnknownAccountCode = "401";

// Starts a player's metagame and logs in. Made once, with the provider; Initialize() at every start of the game, Load()
// on every connection.
class MetagameInitializer {
public:
    // What is passed has to outlive this.
    MetagameInitializer(session::IMetagameClient& client, session::IMetagameRequestHandler& queue,
                        foundation::SafeClock& safeClock, IMetagameFlowControl& flowControl,
                        const MetagameFiles& files = MetagameFiles::OfDevice());
    ~MetagameInitializer();

    MetagameProvider& Provider() const { return *provider_; }

    // Makes the feature clients.
    void Initialize();

    // Logs in or creates the account, sets the clock, brings the configurations up to date and fills every cache. Ends
    // with an error if any of that fails, and cancelled if the connection is lost or another Load() begins.
    engine::Task<std::optional<MetagameError>> Load();

    // The next log-in makes a new account. The record of the one before is kept aside.
    void LeaveAccount() const { accounts_.SetAside(); }

    // Whether the caches hold all that was done. What a log-in misses is fetched once more.
    bool IsUpToDate() const { return !completion_ || completion_.IsDone(); }

    // The game restarts.
    void Dispose();

private:
    engine::Task<std::optional<MetagameError>> LogIn(engine::CancellationToken token);
    engine::Task<std::optional<MetagameError>> DownloadConfigurations(foundation::AccountRecord account,
                                                                      engine::CancellationToken token);
    void Accept(const Authentication& login);
    engine::Task<bool> CatchUp(engine::CancellationToken token);
    engine::Task<bool> LogInAgainWhenIdle(engine::CancellationToken token);

    session::IMetagameClient& client_;
    session::IMetagameRequestHandler& queue_;
    foundation::AccountStore accounts_;
    std::shared_ptr<const foundation::ConfigurationStore> configurations_;
    std::vector<std::shared_ptr<foundation::MetagameConfigurationClient>> configClients_;
    std::unique_ptr<MetagameProvider> provider_;
    MetagameAuthenticationClient authenticationClient_;
    engine::CancellationSource load_;
    engine::Task<bool> completion_;
    bool hasState_ = false;  // since the start of the game
    engine::Subscription disconnected_;
    engine::Subscription kicked_;
    engine::Subscription textsChanged_;
};

}  // namespace metagame
