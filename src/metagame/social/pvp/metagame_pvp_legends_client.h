#pragma once

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagamePvPLegendsClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
};

}  // namespace metagame
