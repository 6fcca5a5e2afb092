#pragma once

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagameGuildClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
};

}  // namespace metagame
