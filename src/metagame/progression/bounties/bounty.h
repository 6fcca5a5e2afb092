#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/rewards/reward.h"

namespace protos {
class DataBountySlot;
}

namespace metagame {

class Hero;

namespace Bounty {

enum class BountySlotState : std::int32_t { Waiting, OnGoing, ToCollect, Collected };

// One mission of the board.
struct BountySlot {
    BountySlot() = default;
    BountySlot(const protos::DataBountySlot& message, bool doubleRewards);

    BountySlotState GetState(std::int64_t now) const;
    // Only the player's own heroes go; otherwise friends help.
    bool IsSoloSlot() const { return FriendHeroSlotsAmount < 1; }
    bool IsTeamSlot() const { return !IsSoloSlot(); }
    bool FulfillAllRequirements(const std::vector<std::shared_ptr<Hero>>& heroes) const;
    // What collecting it counts as.
    std::string GetAccomplishment() const { return BountyRarity + (IsSoloSlot() ? "_solo" : "_team"); }

    std::string SlotID;
    std::int64_t LastUpdateTime = 0;
    bool Collected = false;
    std::int64_t FinishTime = 0;
    std::vector<std::string> HeroIDs;  // those that are away
    std::string MissionName;
    std::int32_t PlayerHeroSlotsAmount = 0;
    std::int32_t FriendHeroSlotsAmount = 0;
    std::int32_t BountyRank = 0;
    std::string BountyRarity;
    std::int64_t Duration = 0;                                       // seconds
    base::OrderedMap<std::string, std::int32_t> RarityRequirements;  // heroes of a tier or above it
    base::OrderedMap<std::string, std::int32_t> FactionRequirements;
    std::vector<Reward> Rewards;
};

}  // namespace Bounty

}  // namespace metagame
