#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "battle/simulation/match/match.h"
#include "engine/core/random.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {
class MetagameProvider;
}

namespace battle {

struct ShooterMatch {
    std::shared_ptr<battle::Match> Match;
    /// The shooter stage whose id is the layout's number, with the layout's props and targets. That is not the stage
    /// that the player has chosen in the forest.
    metagame::MetagameStagesConfig::StageConfig StageConfig;
};

/// Builds the stages of the shooter mode, which are the client's own and no server data. Gives nothing, and logs why,
/// when the configuration lacks the stage.
class ShooterFactory {
public:
    /// For the `Stage` number of a forest-run stage. Some layouts draw places by chance.
    static std::optional<ShooterMatch> GetForestRunMatch(const metagame::MetagameProvider& provider,
                                                         int32_t stageNumber,
                                                         engine::Random& random = engine::Chance());
    /// The campaign's own, 1 to 4.
    static std::optional<ShooterMatch> CreateShooterMatch(const metagame::MetagameProvider& provider, int32_t stageId);
};

}  // namespace battle
