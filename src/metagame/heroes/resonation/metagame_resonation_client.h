#pragma once

#include <string>

#include "metagame/framework/metagame_client.h"

namespace metagame {

// What isn't possible fails with the text to show, and nothing is sent.
class MetagameResonationClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;

    // A single slot may also be paid for in the other currency.
    void UnlockSlot(std::int32_t numberOfSlots, SuccessCallback success = {}, FailureCallback failure = {});
    void SetHeroToResonated(const std::string& heroId, SuccessCallback success = {}, FailureCallback failure = {});
    void SetHeroToNotResonated(const std::string& heroId, SuccessCallback success = {}, FailureCallback failure = {});
};

}  // namespace metagame
