#pragma once

#include <string>
#include <vector>

#include "metagame/economy/rewards/rewarding_client.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

namespace metagame {

class MetagameMailboxClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    void SubscribeToRoutes() override;
    void OnLoggedIn() override;

    void GetAllValid(Callback<const std::vector<MailboxEntryPtr>&> success, FailureCallback failure);
    // Both give the rewards at once. When there is nothing to claim they send nothing and call nobody.
    RewardsOutput ClaimAll(SuccessCallback success, FailureCallback failure);
    RewardsOutput ClaimEntry(const std::string& id, SuccessCallback success, FailureCallback failure);

private:
    RewardsOutput Claim(const std::vector<std::string>& ids, SuccessCallback success, FailureCallback failure);
};

}  // namespace metagame
