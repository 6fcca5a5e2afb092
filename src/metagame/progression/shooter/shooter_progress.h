#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <vector>

#include "metagame/progression/shooter/metagame_shooter_config.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class DataShooter;
}

namespace metagame {

struct ShooterStage {
    std::int32_t StageId = 0;
    std::int32_t Stars = 0;  // 0 to 3
};

// The player's way through the shooter's stages, for the game and its server.
struct ShooterProgress {
    struct Win {
        std::vector<Reward> Rewards;
        std::optional<std::int32_t> NextStageId;  // when the player has got further
    };

    ShooterProgress() = default;
    explicit ShooterProgress(const protos::DataShooter& message);
    protos::DataShooter ToProto() const;

    // The stage to play next in the forest, for a player who has reached that shooter stage. The first five belong to
    // the campaign.
    static std::int32_t GetForestStageId(std::int32_t stageId) { return std::max(stageId, 6); }
    std::int32_t TotalStars() const;
    // Adds a stage that was never played.
    ShooterStage& GetStage(std::int32_t stageId);
    // A run was won with so many heroes. `stageId` is the shooter stage reached before, `frontier` the one from which
    // on stages of the forest pay.
    Win AdvanceStage(const MetagameStagesConfig& stages, std::int32_t stageId, std::int32_t frontier,
                     std::int32_t heroesCount);
    std::vector<Reward> CollectStarRewards(const MetagameShooterConfig& config);

    std::int32_t PlayingStageId = 0;  // below 1 for none
    std::int32_t CollectedStars = 0;  // of the last step of the track that was collected
    std::vector<ShooterStage> Stages;
};

}  // namespace metagame
