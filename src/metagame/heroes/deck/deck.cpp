#include "metagame/heroes/deck/deck.h"

#include <stdexcept>

namespace metagame {

std::string_view GetDeckKey(battle::MatchType matchType) {
    using battle::MatchType;
    switch (matchType) {
        case MatchType::Campaign:
        case MatchType::Friendly:
        case MatchType::Shooter:
            return "campaign";
        case MatchType::WorldTower:
            return "worldTower";
        case MatchType::Sandbox:
            return "sandbox";
        case MatchType::Gauntlet:
            return "gauntlet";
        case MatchType::PvpArena:
            return "pvparena";
        case MatchType::Guild:
            return "guild";
        case MatchType::PvpLegends:
            return "pvplegends";
        case MatchType::FactionTowerNature:
            return "factionTowerNature";
        case MatchType::FactionTowerFire:
            return "factionTowerFire";
        case MatchType::FactionTowerIce:
            return "factionTowerIce";
        case MatchType::FactionTowerElectro:
            return "factionTowerElectro";
        case MatchType::FactionTowerLight:
            return "factionTowerLight";
        case MatchType::FactionTowerDark:
            return "factionTowerDark";
        default:
            throw std::invalid_argument("Invalid Match Type");
    }
}

}  // namespace metagame
