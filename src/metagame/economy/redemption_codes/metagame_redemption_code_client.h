#pragma once

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagameRedemptionCodeClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
};

}  // namespace metagame
