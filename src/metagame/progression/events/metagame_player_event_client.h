#pragma once

#include <optional>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

struct PlayerEvent;

class MetagamePlayerEventClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    void SubscribeToRoutes() override;
    // The server opens the events that are due.
    engine::Task<Result<>> GetAndCreateEvents();
    // Nothing when there is nothing to collect; the server isn't asked then.
    std::optional<RewardsOutput> CollectPlayerEventRewards(const PlayerEvent& playerEvent, SuccessCallback success,
                                                           FailureCallback failure);

private:
    bool IsAnyQuestMissing() const;
};

}  // namespace metagame
