/*
 * Declares the requests for marking a hero or its story as seen and for collecting progression;
 * those for stories and progression also return a RewardsOutput directly, beside the callbacks
 * that each request takes.
 */
#pragma once

#include <string>

#include "metagame/economy/rewards/rewarding_client.h"

namespace metagame {

class Hero;

// What is done already succeeds at once.
class MetagamePortraitClient final : public RewardingClient {
public:
    using RewardingClient::RewardingClient;

    void MarkHeroSeen(const Hero& hero, SuccessCallback success = {}, FailureCallback failure = {});
    RewardsOutput MarkStorySeen(const std::string& heroKey, SuccessCallback success = {}, FailureCallback failure = {});
    RewardsOutput CollectProgression(const std::string& heroKey, SuccessCallback success = {},
                                     FailureCallback failure = {});
};

}  // namespace metagame
