#pragma once

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagameResonationClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
};

}  // namespace metagame
