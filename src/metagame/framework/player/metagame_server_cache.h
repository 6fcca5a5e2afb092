#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "metagame/framework/metagame_cache.h"

namespace protos {
class DataServer;
class Server;
}  // namespace protos

namespace metagame {

// The game's numbered servers and the player's accounts on them.
class MetagameServerCache final : public MetagameCache {
public:
    explicit MetagameServerCache(MetagameProvider& provider);
    ~MetagameServerCache() override;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return servers_.size(); }
    void UpdateCache(const protos::DataServer& dataServer);

    // The newest server, which new accounts join; those below it exist too.
    std::int32_t CurrentServer() const;
    bool HasPlayerInCurrentServer() const;
    // The player's accounts, by server.
    const std::vector<const protos::Server*>& Servers() const { return servers_; }
    // The account that is logged in; null when the server doesn't list it.
    const protos::Server* LoggedServer() const;

    // Shown before the next log-in brings the same.
    void UpdateCurrentName(const std::string& name);
    void UpdateCurrentClubBadgeMask(std::uint64_t mask);

private:
    protos::Server* Logged();

    std::unique_ptr<protos::DataServer> dataServer_;  // as received
    std::vector<const protos::Server*> servers_;
};

}  // namespace metagame
