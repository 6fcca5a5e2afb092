#include "metagame/heroes/deck/deck.h"

#include <algorithm>
#include <stdexcept>

namespace metagame {

namespace {

using battle::MatchType;

constexpr std::pair<MatchType, std::string_view> DeckKeys[] = {
    {MatchType::Campaign, "campaign"},
    {MatchType::Friendly, "campaign"},
    {MatchType::Shooter, "campaign"},
    {MatchType::WorldTower, "worldTower"},
    {MatchType::Sandbox, "sandbox"},
    {MatchType::Gauntlet, "gauntlet"},
    {MatchType::PvpArena, "pvparena"},
    {MatchType::Guild, "guild"},
    {MatchType::PvpLegends, "pvplegends"},
    {MatchType::FactionTowerNature, "factionTowerNature"},
    {MatchType::FactionTowerFire, "factionTowerFire"},
    {MatchType::FactionTowerIce, "factionTowerIce"},
    {MatchType::FactionTowerElectro, "factionTowerElectro"},
    {MatchType::FactionTowerLight, "factionTowerLight"},
    {MatchType::FactionTowerDark, "factionTowerDark"},
};

}  // namespace

std::string_view GetDeckKey(MatchType matchType) {
    const auto* key = std::ranges::find(DeckKeys, matchType, &std::pair<MatchType, std::string_view>::first);
    if (key == std::end(DeckKeys)) throw std::invalid_argument("Invalid Match Type");
    return key->second;
}

bool IsDeckKey(std::string_view key) {
    return std::ranges::find(DeckKeys, key, &std::pair<MatchType, std::string_view>::second) != std::end(DeckKeys);
}

}  // namespace metagame
