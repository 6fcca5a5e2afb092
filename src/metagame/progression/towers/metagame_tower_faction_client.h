/*
 * Refreshes the cached faction towers through one request, which a new day starts and callers can
 * also await.
 */
#pragma once

#include "metagame/framework/metagame_client.h"
#include "protocol/refresh_faction_towers.pb.h"

namespace metagame {

class MetagameTowerFactionClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;

    void OnNewDay() override;

    engine::Task<Result<protos::RefreshFactionTowersResponse>> RefreshFactionTowers();
};

}  // namespace metagame
