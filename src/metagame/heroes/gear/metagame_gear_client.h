#pragma once

#include <string>

#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/heroes/gear/wardrobe.h"

namespace metagame {

// What the player does with gear. What isn't possible fails without a code, and nothing is sent.
class MetagameGearClient final : public MetagameClient {
public:
    explicit MetagameGearClient(MetagameProvider& provider) : MetagameClient(provider), rewards_(provider) {}

    bool EquipGear(const std::string& heroId, const std::string& gearId, SuccessCallback success = {},
                   FailureCallback failure = {});
    void RemoveGear(const std::string& heroId, const std::string& gearId, SuccessCallback success = {},
                    FailureCallback failure = {});
    // The best piece for each slot. Those that were put on; none when the hero wears the best already, which is a
    // success too.
    GearList EquipAllGears(const std::string& heroId, SuccessCallback success = {}, FailureCallback failure = {});
    // False when the hero wears nothing.
    bool RemoveAllGears(const std::string& heroId, SuccessCallback success = {}, FailureCallback failure = {});
    // Tokens that were too many come back.
    RewardsOutput EnhanceGear(const EnhanceGearInfo& info, SuccessCallback success = {}, FailureCallback failure = {});

private:
    RewardApplier rewards_;
};

}  // namespace metagame
