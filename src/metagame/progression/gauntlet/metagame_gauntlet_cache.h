#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "foundation/time/alarm.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/framework/result.h"
#include "metagame/progression/gauntlet/gauntlet.h"

namespace metagame {

class RewardApplier;

// The present run through the gauntlet. What tells of the run throws when there is none: see HasGauntlet().
class MetagameGauntletCache final : public MetagameCache {
public:
    explicit MetagameGauntletCache(MetagameProvider& provider);

    // A log-in brings no run: the game asks for it. Until it has come, the same player goes on with the one that was there.
    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return gauntlet_ ? 1 : 0; }
    // Null when the player has no run.
    void UpdateCache(const protos::DataGauntlet* gauntlet);
    void ClearCache();

    bool HasGauntlet() const { return gauntlet_.has_value(); }
    std::int32_t CampaignStageId() const { return gauntlet_.value().CampaignStageId; }
    std::int32_t CurrentPhase() const { return gauntlet_.value().CurrentPhase; }
    std::int32_t CurrentPhaseIndex() const { return CurrentPhase() - 1; }
    std::int32_t CurrentStage() const;
    std::int32_t CurrentWave() const { return gauntlet_.value().CurrentWave; }
    std::int32_t MaxWave() const { return gauntlet_.value().MaxWave; }
    Gauntlet::State CurrentState() const { return gauntlet_.value().CurrentState; }
    std::int64_t UnixFinishAt() const { return gauntlet_.value().UnixFinishAt; }
    // The server has a newer run.
    bool ShouldRefresh() const;
    bool HasFinished() const { return gauntlet_ && gauntlet_->CurrentState == Gauntlet::State::FinishedByWin; }
    // The text to show otherwise.
    Result<> ValidateHasGauntlet() const;

    std::int32_t CalculateNumberOfStages() const;
    std::vector<Reward> GetCurrentPhaseRewards() const;
    std::vector<Reward> GenerateGauntletRewards(std::int32_t rewardWaveNumber, bool hasCompletedStage) const;
    // The stage to play next, with the buffs chosen so far.
    const MetagameStagesConfig::StageConfig& GenerateStageConfig();

    // Rewards that the player has received and that the screens have yet to show.
    bool HasLostStageRewards() const { return !lostStageRewards_.empty(); }
    bool HasCompletePhaseRewards() const { return !completePhaseRewards_.empty(); }
    std::vector<Reward> ConsumeLostStageRewards() { return std::exchange(lostStageRewards_, {}); }
    std::vector<Reward> ConsumeCompletePhaseRewards() { return std::exchange(completePhaseRewards_, {}); }

    // Returns what the stage pays, for the caller to apply.
    std::vector<Reward> OptAdvanceStage(const std::vector<BuffInfo>& buffs, RewardApplier& applier);
    // After so many waves of the stage.
    void OptLoseStage(std::int32_t stageWaveIndex, RewardApplier& applier);

private:
    GauntletRules GetRules() const;

    std::string playerId_;
    std::optional<Gauntlet> gauntlet_;
    foundation::Alarm end_;
    std::vector<Reward> lostStageRewards_;
    std::vector<Reward> completePhaseRewards_;
};

}  // namespace metagame
