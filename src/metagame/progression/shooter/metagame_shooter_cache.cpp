/*
 * Holds the player's shooter progress and answers questions about it with the help of the configs
 * and the player cache. Login and UpdateCache replace the progress as a whole, while the Opt
 * methods change it in place. The rules for wins and rewards are in ShooterProgress; this class
 * supplies their inputs, stores the stage reached with the player and tells observers.
 */
#include "metagame/progression/shooter/metagame_shooter_cache.h"

#include <algorithm>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

using battle::MatchType;

void MetagameShooterCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datashooter());
}

void MetagameShooterCache::UpdateCache(const protos::DataShooter& shooter) {
    progress_ = ShooterProgress(shooter);
    NotifyObservers();
}

ShooterStage MetagameShooterCache::GetShooterStage(std::int32_t stageId) const {
    const auto stage = std::ranges::find(progress_.Stages, stageId, &ShooterStage::StageId);
    // The substitute isn't added to the progress, so asking changes nothing.
    return stage == progress_.Stages.end() ? ShooterStage{stageId, 0} : *stage;
}

const MetagameShooterConfig::ShooterStageRequirement* MetagameShooterCache::TryGetNextStageRequirement(
    std::int32_t campaignStageId) const {
    return Provider().ConfigCache().ShooterConfig().TryGetNextStageRequirement(campaignStageId);
}

const MetagameShooterConfig::ShooterStageRequirement* MetagameShooterCache::TryGetNextStageRequirement() const {
    return TryGetNextStageRequirement(Provider().PlayerCache().GetStageId(MatchType::Campaign));
}

// With 10 stars collected and steps at 10 and 20, the next is 20: a total of 19 gives false, 20
// gives true. The 0 for no step left is ruled out first.
bool MetagameShooterCache::HasStarRewardToCollect() const {
    const std::int32_t next = GetNextStarsToUnlockRewards();
    return next > 0 && next <= TotalStars();
}

std::int32_t MetagameShooterCache::GetNextStarsToUnlockRewards() const {
    for (const auto& step : Provider().ConfigCache().ShooterConfig().StarRewards) {
        // The first match is the nearest step only if the config lists them by rising stars.
        if (step.Stars > CollectedStars()) return step.Stars;
    }
    return 0;
}

std::vector<Reward> MetagameShooterCache::OptAdvanceStage(std::int32_t heroesCount) {
    MetagamePlayerCache& player = Provider().PlayerCache();
    ShooterProgress::Win win = progress_.AdvanceStage(Provider().ConfigCache().StagesConfig(), player.ShooterStageId(),
                                                      player.ForestRunStageId(), heroesCount);
    // Set before observers are told below, so that they find progress and stage in agreement.
    if (win.NextStageId) player.SetStageId(MatchType::Shooter, *win.NextStageId);
    NotifyObservers();
    return win.Rewards;
}

std::vector<Reward> MetagameShooterCache::OptCollectStarRewards() {
    std::vector<Reward> rewards = progress_.CollectStarRewards(Provider().ConfigCache().ShooterConfig());
    if (!rewards.empty()) NotifyObservers();
    return rewards;
}

}  // namespace metagame
