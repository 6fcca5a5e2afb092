/*
 * Hides a shot when one of the same look from another owner was drawn close beside it moments
 * before.
 */
#include "battle/presentation/visuals/volley_thinner.h"

#include <algorithm>
#include <cmath>

namespace battle {

bool VolleyThinner::Admit(const Shot& shot) {
    constexpr float LaneWidth = 0.55f;
    constexpr double VolleyTime = 0.25;
    std::erase_if(recent_, [&](const Drawn& drawn) { return shot.Time - drawn.time > VolleyTime; });
    const bool hidden = std::ranges::any_of(recent_, [&](const Drawn& drawn) {
        return drawn.owner != shot.Owner && drawn.look == shot.Look && std::abs(drawn.across - shot.Across) < LaneWidth;
    });
    // Only drawn shots are remembered, so a hidden one never hides the next.
    if (!hidden) recent_.push_back({shot.Owner, std::string(shot.Look), shot.Across, shot.Time});
    return !hidden;
}

}  // namespace battle
