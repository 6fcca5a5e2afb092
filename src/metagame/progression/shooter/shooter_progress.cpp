/*
 * Keeps the stars won per shooter stage and works out what a win or the star track pays. The
 * message constructor and ToProto carry the same fields both ways. AdvanceStage raises stars,
 * TotalStars sums them, and CollectStarRewards pays the steps above CollectedStars up to that sum.
 */
#include "metagame/progression/shooter/shooter_progress.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "protocol/data_shooter.pb.h"

namespace metagame {

ShooterProgress::ShooterProgress(const protos::DataShooter& message)
    : PlayingStageId(message.playingstageid()), CollectedStars(message.collectedstars()) {
    for (const protos::DataShooterStage& stage : message.shooterstages())
        Stages.push_back({stage.stageid(), stage.stars()});
}

protos::DataShooter ShooterProgress::ToProto() const {
    protos::DataShooter message;
    message.set_playingstageid(PlayingStageId);
    message.set_collectedstars(CollectedStars);
    for (const ShooterStage& stage : Stages) {
        protos::DataShooterStage& data = *message.add_shooterstages();
        data.set_stageid(stage.StageId);
        data.set_stars(stage.Stars);
    }
    return message;
}

std::int32_t ShooterProgress::TotalStars() const {
    return std::accumulate(Stages.begin(), Stages.end(), 0,
                           [](std::int32_t sum, const ShooterStage& stage) { return sum + stage.Stars; });
}

// The reference holds only until another stage is added, which may move the vector's elements.
ShooterStage& ShooterProgress::GetStage(std::int32_t stageId) {
    const auto stage = std::ranges::find(Stages, stageId, &ShooterStage::StageId);
    return stage == Stages.end() ? Stages.emplace_back(ShooterStage{stageId, 0}) : *stage;
}

ShooterProgress::Win ShooterProgress::AdvanceStage(const MetagameStagesConfig& stages, std::int32_t stageId,
                                                   std::int32_t frontier, std::int32_t heroesCount) {
    const std::int32_t played = PlayingStageId < 1 ? stageId : PlayingStageId;
    const auto* stage = stages.GetStageConfig(battle::MatchType::Shooter, played);
    // Thrown before anything has changed, so the progress stays as it was.
    if (!stage) throw std::out_of_range("There is no shooter stage " + std::to_string(played));

    Win win;
    // Only the first time.
    const bool isOfCampaign = stage->Chapter == 1;
    // With the frontier at 9, winning forest stage 9 pays and opens 10, while winning 7 again can
    // only improve its stars.
    if (played == (isOfCampaign ? stageId : frontier)) {
        win.NextStageId = played + 1;
        win.Rewards = stage->Rewards;
    }
    // Stages of chapter 1 earn no stars, so they get no entry in Stages here.
    if (isOfCampaign) return win;

    const auto thresholds = stage->GetHeroesCountToStars();
    std::int32_t stars = 0;
    for (std::size_t i = 0; i < thresholds.size(); ++i) {
        // The last threshold met decides: with 1, 3 and 5, four heroes earn 2 stars.
        if (heroesCount >= thresholds[i]) stars = static_cast<std::int32_t>(i) + 1;
    }
    ShooterStage& progress = GetStage(played);
    // A worse run leaves the best result standing.
    progress.Stars = std::max(progress.Stars, stars);
    return win;
}

std::vector<Reward> ShooterProgress::CollectStarRewards(const MetagameShooterConfig& config) {
    const std::int32_t total = TotalStars();
    std::vector<Reward> rewards;
    for (const auto& step : config.StarRewards) {
        // With 5 collected, 12 in all and steps at 5, 10 and 15, only 10 pays. CollectedStars
        // moves along inside the loop, so the steps have to rise, or a lower one after a higher
        // one would be skipped.
        if (step.Stars > total || step.Stars <= CollectedStars) continue;
        CollectedStars = step.Stars;
        rewards.insert(rewards.end(), step.Rewards.begin(), step.Rewards.end());
    }
    return rewards;
}

}  // namespace metagame
