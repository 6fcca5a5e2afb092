/*
 * Maps a match type to the battle screen switches configured for it. Exact modes are matched
 * first, then the faction towers as a group, then the modes that offer nothing.
 */
#include "metagame/progression/match/metagame_match_type_parameters_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

std::optional<MetagameMatchTypeParametersConfig::ParametersConfig>
MetagameMatchTypeParametersConfig::GetMatchTypeParameters(battle::MatchType matchType) const {
    using battle::MatchType;
    switch (matchType) {
        case MatchType::Campaign:
            return Campaign;
        case MatchType::WorldTower:
            return WorldTower;
        case MatchType::Gauntlet:
            return Gauntlet;
        case MatchType::PvpArena:
            return PvpArena;
        case MatchType::PvpLegends:
            return PvpLegends;
        case MatchType::Friendly:
            return Friendly;
        case MatchType::Guild:
            return Guild;
        case MatchType::Shooter:
            return Shooter;
        default:
            break;
    }
    // No single case covers the faction towers, so they are caught here and share the tower's
    // settings.
    if (battle::IsFactionTower(matchType)) return WorldTower;
    // All flags are false here, yet the optional holds a value, unlike the nullopt below.
    if (battle::HasAny(matchType, MatchType::Replay | MatchType::Sandbox)) return ParametersConfig();
    return std::nullopt;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameMatchTypeParametersConfig>;
