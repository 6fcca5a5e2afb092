#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "metagame/heroes/tier_type.h"

// The sprites and texts by which the interface shows everything that a player can own.
namespace metagame::UIAssets {

// What the looks of an item depend on.
struct ItemLook {
    std::string_view Category;
    std::string_view Type;
    TierType Tier = TierType::X;
    bool IsGearChest = false;  // a chest that holds gear
};

std::string GetIcon(std::string_view itemType);
// The frame around it, what is behind it, and what lies over it (empty: nothing).
std::string GetTierBorder(const ItemLook& item);
std::string GetTierBackground(const ItemLook& item);
std::string GetForeground(std::string_view itemType);
// The tier that an item is shown in whatever its own; nothing for most.
std::optional<TierType> FindShownTier(std::string_view itemType);

// Items that the server's configurations bring, such as each hero's shards. Each log-in brings those of its
// player and keeps the others, who may play in the same program. What the game knows by itself comes first.
struct DynamicItem {
    std::string Icon;
    TierType Tier = TierType::X;
    std::string Foreground;
    std::string LocalizedName;
    std::string LocalizedDescription;
};
void AddDynamicItems(std::map<std::string, DynamicItem, std::less<>> items);
// Null for the others, whose texts are found by their keys.
const DynamicItem* FindDynamicItem(std::string_view itemType);

// What a bounty asks for: a tier, as "R", or a faction.
bool IsTierRequirement(std::string_view requirementType);
std::string GetBountyRequirementIcon(std::string_view requirementType);

}  // namespace metagame::UIAssets
