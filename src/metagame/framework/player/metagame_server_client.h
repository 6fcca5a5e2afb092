#pragma once

#include <cstdint>
#include <string>

#include "metagame/framework/metagame_client.h"

namespace metagame {

// Accounts on other servers. After either call, hand what it gives to the player cache's ReplaceAuthToken() and restart
// the game: the next log-in is with that account.
class MetagameServerClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
    using AccountCallback = Callback<const std::string& /*playerId*/, const std::string& /*securityToken*/>;

    void CreateAdditionalAccount(std::int32_t serverNum, AccountCallback success, FailureCallback failure = {});
    void SwitchAccount(const std::string& playerId, AccountCallback success, FailureCallback failure = {});
};

}  // namespace metagame
