#pragma once

#include <cstdint>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/progression/shooter/shooter_progress.h"

namespace metagame {

// The player's way through the shooter's stages. The stage reached is with the player's other stages.
class MetagameShooterCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return progress_.Stages.size(); }
    void UpdateCache(const protos::DataShooter& shooter);

    std::int32_t TotalStars() const { return progress_.TotalStars(); }
    std::int32_t CollectedStars() const { return progress_.CollectedStars; }
    // One that was never played has no stars.
    ShooterStage GetShooterStage(std::int32_t stageId) const;
    // What the campaign opens next; null when all is open.
    const MetagameShooterConfig::ShooterStageRequirement* TryGetNextStageRequirement(
        std::int32_t campaignStageId) const;
    const MetagameShooterConfig::ShooterStageRequirement* TryGetNextStageRequirement() const;
    bool HasStarRewardToCollect() const;
    // 0 when everything is collected.
    std::int32_t GetNextStarsToUnlockRewards() const;

    void OptSetPlayingShooterStage(std::int32_t stageId) { progress_.PlayingStageId = stageId; }
    // A run was won: returns what it pays.
    std::vector<Reward> OptAdvanceStage(std::int32_t heroesCount);
    std::vector<Reward> OptCollectStarRewards();

private:
    ShooterProgress progress_;
};

}  // namespace metagame
