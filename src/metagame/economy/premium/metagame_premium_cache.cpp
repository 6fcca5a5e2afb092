/*
 * Keeps for each kind of premium the amount owned and how far its prizes were collected. Server
 * data replaces all of it, EarnPremium adds to the amount, and OptCollectRewards moves the
 * progress on by the player's campaign chapter. Observers are told after each of these changes.
 */
#include "metagame/economy/premium/metagame_premium_cache.h"

#include <stdexcept>

#include "metagame/economy/premium/premium_kinds.h"
#include "metagame/economy/store/metagame_advancement_rewards_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/stages/campaign_place.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

std::vector<Reward> MetagamePremiumCache::PremiumStatus::CollectAdvancementRewards(
    const MetagameAdvancementRewardsConfig& config, std::int32_t chapter) {
    std::vector<Reward> rewards;
    // The loop counts with the field itself, which is left at the first reward not yet given. With
    // rewards for chapters 1 to 4, progress 1 and the player in chapter 4, those of chapters 2 and
    // 3 are given and progress ends at 3.
    for (; PrizeProgress >= 0 && PrizeProgress < std::ssize(config.Rewards); ++PrizeProgress) {
        const auto& prize = config.Rewards[static_cast<std::size_t>(PrizeProgress)];
        // Stops at the first reward not yet due, so later entries wait behind it whatever their
        // chapter.
        if (prize.Chapter >= chapter) break;
        rewards.push_back(prize.Reward);
    }
    return rewards;
}

void MetagamePremiumCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datapremium());
}

void MetagamePremiumCache::UpdateCache(const protos::DataPremium& premium) {
    statuses_.clear();
    for (const protos::PremiumStatus& status : premium.status()) {
        statuses_[status.kind()] = {status.kind(), status.amount(), status.prizeprogress()};
    }
    NotifyObservers();
}

std::int64_t MetagamePremiumCache::GetPremiumAmount(std::string_view kind) const {
    const auto status = statuses_.find(kind);
    return status == statuses_.end() ? 0 : status->second.Amount;
}

std::int64_t MetagamePremiumCache::GetPremiumPrizeProgress(std::string_view kind) const {
    const auto status = statuses_.find(kind);
    // An unknown kind reads like one of which nothing was collected yet.
    return status == statuses_.end() ? 0 : status->second.PrizeProgress;
}

void MetagamePremiumCache::EarnPremium(const std::string& kind, std::int64_t amount) {
    // Creates the status when the kind is new, which is why the kind is written into it next.
    PremiumStatus& status = statuses_[kind];
    status.Kind = kind;
    status.Amount += amount;
    NotifyObservers();
}

std::vector<Reward> MetagamePremiumCache::OptCollectRewards(const std::string& kind) {
    if (kind != PremiumKinds::AdvancementRewards) throw std::out_of_range("Invalid Premium Reward Kind: " + kind);
    const auto& config = Provider().ConfigCache().AdvancementRewardsConfig();
    std::vector<Reward> rewards =
        statuses_.at(kind).CollectAdvancementRewards(config, GetCampaignPlace(Provider()).Chapter);
    if (!rewards.empty()) NotifyObservers();
    return rewards;
}

}  // namespace metagame
