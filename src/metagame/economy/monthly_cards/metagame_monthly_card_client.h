#pragma once

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagameMonthlyCardClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;
};

}  // namespace metagame
