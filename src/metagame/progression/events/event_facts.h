#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/progression/events/player_event.h"

namespace metagame {

struct MetagameEventsConfig;
struct MetagameFeatureFlagConfig;

// What live events do for a player, by the rules that the game and its server share.
struct EventFacts {
    // The feature that an event belongs to has been reached.
    bool IsEventUnlocked(std::string_view kind) const;
    // What the events that run at the moment bring along.
    std::vector<std::string> GetDroppingCurrencies(const std::vector<PlayerEvent>& events, std::int64_t now) const;
    std::vector<std::string> GetActiveFlags(const std::vector<PlayerEvent>& events, std::int64_t now) const;

    const MetagameEventsConfig& Events;
    const MetagameFeatureFlagConfig& FeatureFlags;
    std::int32_t StageId = 0;  // of the campaign, that counts as reached
};

}  // namespace metagame
