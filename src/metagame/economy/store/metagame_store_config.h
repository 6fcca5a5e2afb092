#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/rewards/reward.h"

namespace metagame {

// What the client itself knows about the store; the products come from the server's catalogue.
struct MetagameStoreConfig {
    // A section whose products change from time to time, and what it costs to change them now.
    struct StoreOfferConfig {
        bool HasResetCost() const { return !ResetCostType.empty(); }

        std::string Id;
        std::string ResetCostType;
        std::vector<std::int64_t> ResetCostAmounts;  // of the first, second, … reset; the last one goes for all further
        std::vector<std::string> SelectableHeroKeys;
        FIELDS(Id, ResetCostType, ResetCostAmounts, SelectableHeroKeys)
    };
    struct MonthlyCardConfig {
        std::string MonthlyCardKey;
        std::int32_t Days = 0;
        std::vector<Reward> PurchaseRewards;
        std::vector<Reward> DailyRewards;
        FIELDS(MonthlyCardKey, Days, PurchaseRewards, DailyRewards)
    };
    // A currency that can be turned into one of several rewards.
    struct StoreConsumeItemOptionConfig {
        std::string OptionKey;
        std::vector<Reward> Rewards;
        FIELDS(OptionKey, Rewards)
    };
    struct StoreConsumeItemConfig {
        const StoreConsumeItemOptionConfig* GetOption(std::string_view optionKey) const;

        std::string ItemKey;
        std::vector<StoreConsumeItemOptionConfig> Options;
        FIELDS(ItemKey, Options)
    };
    // A product of the VIP shop.
    struct StorePriceConfig {
        base::OrderedMap<std::string, std::int64_t> Currencies;
        FIELDS(Currencies)
    };
    struct StoreProductConfig {
        std::int32_t Supply() const { return InitialSupply; }

        std::string Id;
        std::string SectionId;
        StorePriceConfig Price;
        std::vector<Reward> Rewards;
        std::vector<std::uint8_t> Metadata;  // JSON
        float DiscountRatio = 0;
        std::int32_t InitialSupply = 0;  // 0: without limit
        FIELDS(Id, SectionId, Price, Rewards, Metadata, DiscountRatio, InitialSupply)
    };

    // Null when there is none of that key.
    const StoreOfferConfig* GetOfferConfig(std::string_view offerId) const;
    const MonthlyCardConfig* GetMonthlyCardConfig(std::string_view cardKey) const;
    const StoreConsumeItemConfig* GetConsumeItemConfig(std::string_view itemType) const;
    // The stage of the campaign at which a section's content changes next.
    std::optional<std::int32_t> GetSectionNextProgressionCampaignStageId(std::string_view sectionId,
                                                                         std::int32_t campaignStageId) const;

    bool Enabled = false;
    std::vector<StoreOfferConfig> Offers;
    std::vector<MonthlyCardConfig> MonthlyCards;
    std::vector<std::vector<StoreProductConfig>> Vips;  // for each VIP level, from 1
    std::vector<StoreConsumeItemConfig> ConsumeItemConfigs;
    base::OrderedMap<std::string, std::vector<std::int32_t>> StoreSectionProgression;

    FIELDS(Enabled, Offers, MonthlyCards, Vips, ConsumeItemConfigs, StoreSectionProgression)
};

}  // namespace metagame
