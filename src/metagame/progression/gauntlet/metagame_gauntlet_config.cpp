/*
 * Finds a phase of the gauntlet by its index and, where an overrider names this very run and
 * phase, swaps in other rewards. The result is a copy, so the loaded config stays as it was.
 */
#include "metagame/progression/gauntlet/metagame_gauntlet_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"
#include "metagame/progression/gauntlet/gauntlet.h"

namespace metagame {

using GauntletPhaseConfig = MetagameGauntletConfig::GauntletPhaseConfig;

GauntletPhaseConfig MetagameGauntletConfig::GauntletPhaseOverriderConfig::CreatePhaseConfig(
    const GauntletPhaseConfig& phase) const {
    GauntletPhaseConfig other = phase;
    // Both lists are replaced whole, not merged. As the number of stages is the length of
    // StagesRewards, an overrider with four entries makes the phase four stages long.
    other.Rewards = Rewards;
    other.StagesRewards = StagesRewards;
    return other;
}

GauntletPhaseConfig MetagameGauntletConfig::GetPhase(std::int32_t phaseIndex, const Gauntlet& gauntlet) const {
    // A negative index turns into a huge one here and so throws like one past the end.
    const GauntletPhaseConfig& phase = Phases.at(static_cast<std::size_t>(phaseIndex));
    const auto other = std::ranges::find_if(PhaseOverriders, [&](const GauntletPhaseOverriderConfig& overrider) {
        // Overriders count phases from 1, so index 0 matches PhaseNumber 1. The first match wins.
        return overrider.GauntletNumber == gauntlet.GauntletNumber && overrider.PhaseNumber == phaseIndex + 1;
    });
    return other == PhaseOverriders.end() ? phase : other->CreatePhaseConfig(phase);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameGauntletConfig>;
