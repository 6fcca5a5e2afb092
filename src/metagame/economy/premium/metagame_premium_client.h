#pragma once

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagamePremiumClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
};

}  // namespace metagame
