#pragma once

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagameTimeConsumableClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
};

}  // namespace metagame
