#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/metagame_cache.h"

namespace protos {
class DataPremium;
}

namespace metagame {

struct MetagameAdvancementRewardsConfig;

// Offers that the player has bought for good and whose prizes come one by one.
class MetagamePremiumCache final : public MetagameCache {
public:
    struct PremiumStatus {
        // The prizes of all chapters before the given one that were not collected yet, counted as collected from now
        // on.
        std::vector<Reward> CollectAdvancementRewards(const MetagameAdvancementRewardsConfig& config,
                                                      std::int32_t chapter);

        std::string Kind;
        std::int64_t Amount = 0;         // above 0: owned
        std::int64_t PrizeProgress = 0;  // the next prize to collect
    };

    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return statuses_.size(); }
    void UpdateCache(const protos::DataPremium& premium);

    std::int64_t GetPremiumAmount(std::string_view kind) const;
    std::int64_t GetPremiumPrizeProgress(std::string_view kind) const;
    void EarnPremium(const std::string& kind, std::int64_t amount);
    // Throws std::out_of_range for a kind without prizes, or one that the player doesn't have.
    std::vector<Reward> OptCollectRewards(const std::string& kind);

private:
    std::map<std::string, PremiumStatus, std::less<>> statuses_;
};

}  // namespace metagame
