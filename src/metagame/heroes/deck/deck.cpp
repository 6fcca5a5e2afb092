#include "metagame/heroes/deck/deck.h"

#include <algorithm>
#include <stdexcept>

namespace metagame {

namespace {

using battle::MatchType;

constexpr std::pair<MatchType, std::string_view> kDeckKeys[] = {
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
    const auto* key = std::ranges::find(kDeckKeys, matchType, &std::pair<MatchType, std::string_view>::first);
    if (key == std::end(kDeckKeys)) throw std::invalid_argument("Invalid Match Type");
    return key->second;
}

bool IsDeckKey(std::string_view key) {
    return std::ranges::find(kDeckKeys, key, &std::pair<MatchType, std::string_view>::second) != std::end(kDeckKeys);
}

}  // namespace metagame
