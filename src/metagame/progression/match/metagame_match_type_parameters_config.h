#pragma once

#include <optional>

#include "base/record.h"
#include "battle/simulation/data/match_type.h"

namespace metagame {

// What the battle screens offer in each mode.
struct MetagameMatchTypeParametersConfig {
    struct ParametersConfig {
        bool TryAgain = false;
        bool NextMatch = false;
        bool DefeatTips = false;
        bool AutoPlay = false;
        bool QuitButton = false;
        bool SkipButton = false;
        bool TimeScaleButton = false;
        bool operator==(const ParametersConfig&) const = default;
        FIELDS(TryAgain, NextMatch, DefeatTips, AutoPlay, QuitButton, SkipButton, TimeScaleButton)
    };

    // Replays and the sandbox offer nothing. Nothing at all for what is no mode.
    std::optional<ParametersConfig> GetMatchTypeParameters(battle::MatchType matchType) const;

    ParametersConfig Campaign;
    ParametersConfig WorldTower;  // and the towers of the factions
    ParametersConfig Gauntlet;
    ParametersConfig PvpArena;
    ParametersConfig PvpLegends;
    ParametersConfig Friendly;
    ParametersConfig Guild;
    ParametersConfig Shooter;
    FIELDS(Campaign, WorldTower, Gauntlet, PvpArena, PvpLegends, Friendly, Guild, Shooter)
};

}  // namespace metagame
