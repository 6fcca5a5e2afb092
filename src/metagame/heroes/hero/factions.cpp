/*
 * Turns the match type of a faction tower into the faction's name, spelled as in FactionList.
 */
#include "metagame/heroes/hero/factions.h"

#include <stdexcept>
#include <string>

namespace metagame::Factions {

std::string_view GetFactionNameForMatchType(battle::MatchType matchType) {
    switch (matchType) {
        case battle::MatchType::FactionTowerNature:
            return "nature";
        case battle::MatchType::FactionTowerFire:
            return "fire";
        case battle::MatchType::FactionTowerIce:
            return "ice";
        case battle::MatchType::FactionTowerElectro:
            return "electro";
        case battle::MatchType::FactionTowerLight:
            return "light";
        case battle::MatchType::FactionTowerDark:
            return "dark";
        default:
            // Throwing keeps a match of another kind from going on with an empty or wrong faction;
            // the message names the type that was passed.
            throw std::invalid_argument("There is no faction name for match type " + base::ToText(matchType));
    }
}

}  // namespace metagame::Factions
