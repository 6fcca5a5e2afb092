#pragma once

#include <string_view>

#include "battle/simulation/data/match_type.h"

namespace ui {

// A tower's name and colours, as view files write them.
struct TowerLook {
    battle::MatchType MatchType;
    std::string_view Faction;  // empty for the world tower
    std::string_view NameKey;
    std::string_view Glow, Brick, Background, Fog;
};

inline constexpr TowerLook TowerLooks[] = {
    {battle::MatchType::WorldTower, "", "world_tower", "gold", "#C9D2F0", "#A89CD8", "#D5DCFF"},
    {battle::MatchType::FactionTowerIce, "ice", "tower_ice", "ice", "#BFE6FF", "#86B8E8", "#EAF8FF"},
    {battle::MatchType::FactionTowerNature, "nature", "tower_nature", "nature", "#D9D096", "#8FB878", "#DDF5C8"},
    {battle::MatchType::FactionTowerFire, "fire", "tower_fire", "fire", "#E08A7A", "#B0646A", "#FFC9A8"},
    {battle::MatchType::FactionTowerElectro, "electro", "tower_electro", "electro", "#ADA8E8", "#8A86B8", "#FFF3B8"},
    {battle::MatchType::FactionTowerLight, "light", "tower_light", "light", "#FFF0C8", "#D9C498", "#FFFFFF"},
    {battle::MatchType::FactionTowerDark, "dark", "tower_dark", "dark", "#9A80C8", "#6E58A0", "#B8A0E0"},
};

// Null for a mode that is no tower.
constexpr const TowerLook* FindTowerLook(battle::MatchType matchType) {
    for (const TowerLook& look : TowerLooks) {
        if (look.MatchType == matchType) return &look;
    }
    return nullptr;
}

}  // namespace ui
