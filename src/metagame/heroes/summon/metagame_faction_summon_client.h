#pragma once

#include <string>

#include "metagame/framework/metagame_client.h"

namespace metagame {

class MetagameFactionSummonClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;

    void OnNewDay() override { GetFactionSummon(); }

    // Asks the server how things stand.
    void GetFactionSummon(SuccessCallback success = {}, FailureCallback failure = {});
    void SelectFaction(const std::string& faction, SuccessCallback success = {}, FailureCallback failure = {});
    // Doesn't look at the balance.
    void UnlockFaction(const std::string& faction, SuccessCallback success = {}, FailureCallback failure = {});
};

}  // namespace metagame
