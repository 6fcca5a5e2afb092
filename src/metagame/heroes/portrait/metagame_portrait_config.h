#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "base/record.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// Stories of heroes, and what a portrait gives when its hero has risen.
struct MetagamePortraitConfig {
    struct HeroStoryMetadata {
        std::string Name;
        std::string Value;
        FIELDS(Name, Value)
    };
    // A step of a portrait. Only the last one reached counts, so it carries the whole bonus.
    struct PortraitProgressionConfig {
        std::string GetValueText() const;

        TierType Tier = TierType::X;
        std::string StatKey;
        std::int32_t Value = 0;
        FIELDS(Tier, StatKey, Value)
    };

    bool HeroHasStory(std::string_view heroKey) const;
    const std::vector<HeroStoryMetadata>& GetStoryMetadata(const std::string& heroKey) const;

    // Portraits of rare and elite heroes progress; for others the steps are none, and the key is an error.
    const std::string& GetProgressionKey(std::int32_t rarity) const;
    const std::vector<PortraitProgressionConfig>& GetProgressionConfigs(std::int32_t rarity) const;
    // The last step that a tier has reached; null when there is none.
    const PortraitProgressionConfig* FindProgressionConfig(std::int32_t rarity, TierType tier) const;
    // How many steps it has reached.
    std::int32_t GetPortraitPrizeNumber(TierType tier, std::int32_t rarity) const;

    std::vector<std::string> HeroesWithStory;
    base::OrderedMap<std::string, std::vector<HeroStoryMetadata>> HeroesStoryMetadata;
    std::vector<Reward> RareSeenRewards;
    std::vector<Reward> EliteSeenRewards;
    std::string DefaultRareProgressionKey;
    std::string DefaultEliteProgressionKey;
    base::OrderedMap<std::string, std::vector<PortraitProgressionConfig>> Progression;
    FIELDS(HeroesWithStory, HeroesStoryMetadata, RareSeenRewards, EliteSeenRewards, DefaultRareProgressionKey,
           DefaultEliteProgressionKey, Progression)
};

}  // namespace metagame
