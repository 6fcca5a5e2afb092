#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/heroes/tier_type.h"

namespace protos {
class DataPortrait;
}

namespace metagame {

struct MetagamePortraitConfig;

// What stays of a kind of hero once the player has owned one.
struct Portrait {
    Portrait() = default;
    explicit Portrait(const protos::DataPortrait& message);

    // The tier whose prize comes next, skipping those before it; X when there is nothing to collect at all.
    TierType GetProgressionTierToCollect(std::int32_t rarity, const MetagamePortraitConfig& config) const;
    bool HasPrizeToCollect(std::int32_t rarity, const MetagamePortraitConfig& config) const {
        return CollectedTier < GetProgressionTierToCollect(rarity, config);
    }
    // Takes the prize. Rewards come with the first one alone; after that it is the bonus that grows.
    std::vector<Reward> CollectProgression(std::int32_t rarity, const MetagamePortraitConfig& config);

    std::string HeroInfoID;  // the hero's key
    bool SeenHero = false;
    bool SeenStory = false;
    TierType MaxTier = TierType::X;        // that any of its heroes reached
    TierType CollectedTier = TierType::X;  // of the last prize
};

}  // namespace metagame
