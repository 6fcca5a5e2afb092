/*
 * Fetches the player's gauntlet run from the server, after log-in or on demand, and puts it into
 * the gauntlet cache.
 */
#pragma once

#include "metagame/framework/metagame_client.h"
#include "protocol/refresh_gauntlet.pb.h"

namespace metagame {

class MetagameGauntletClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;

    void OnLoggedIn() override;
    // A failed request leaves the cached run as it was; an answer without a run empties the cache.
    engine::Task<Result<protos::RefreshGauntletResponse>> RefreshGauntlet();
};

}  // namespace metagame
