#pragma once

#include <string>

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagamePlayerSummonClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;

    // The hero that the player hopes for.
    engine::Task<Result<>> SetPlayerSummonSelectedHeroType(std::string summonType, std::string heroType);
};

}  // namespace metagame
