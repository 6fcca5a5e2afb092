/*
 * Maps the type and category of an item to the names of its icon, frame, background and
 * foreground. Fixed tables answer first; items registered at run time through AddDynamicItems()
 * come next, and the item's own tier or type name is the last resort. FindShownTier() joins both
 * sources for the frame and the background, which ask it at different points: the frame before its
 * tables by type, the background after them. The dynamic items are state shared by the whole
 * program, so what the getters return can change after a log-in.
 */
#include "metagame/framework/constants/ui_assets.h"

#include <algorithm>
#include <utility>

#include "metagame/economy/items/categories.h"

namespace metagame::UIAssets {

namespace {

// The transparent comparison lets Find() search with a string_view without building a string for
// each lookup.
template <class Value>
using Table = std::map<std::string, Value, std::less<>>;

// The pointer leads into the table itself, so it holds only as long as the entry does. Null means
// that the key isn't there.
template <class Value>
const Value* Find(const Table<Value>& table, std::string_view key) {
    const auto entry = table.find(key);
    return entry == table.end() ? nullptr : &entry->second;
}

// clang-format off
const std::initializer_list<std::pair<const std::string, std::string>> Icons = {
    {"soft", "iconSoft"},
    {"hard", "iconHard"},
    {"currency_dust", "iconDust"},
    {"hero-exp", "iconHeroExp"},
    {"currency_scroll_hero_common", "iconScrollHeroCommon"},
    {"currency_scroll_hero_faction", "iconScrollHeroFaction"},
    {"currency_scroll_stargazing", "iconScrollStargazing"},
    {"currency_shard_rare", "iconShardRare"},
    {"currency_shard_elite", "iconShardElite"},
    {"currency_summon_card_elite_choice", "iconSummonCardEliteChoice"},
    {"currency_summon_card_elite_nature", "iconSummonCardElite"},
    {"currency_summon_card_elite_fire", "iconSummonCardElite"},
    {"currency_summon_card_elite_ice", "iconSummonCardElite"},
    {"currency_summon_card_elite_electro", "iconSummonCardElite"},
    {"currency_summon_card_rare_nature", "iconSummonCardRare"},
    {"currency_summon_card_rare_fire", "iconSummonCardRare"},
    {"currency_summon_card_rare_ice", "iconSummonCardRare"},
    {"currency_summon_card_rare_electro", "iconSummonCardRare"},
    {"currency_common_enhancement_token", "iconEnhancementTokenCommon"},
    {"currency_rare_enhancement_token", "iconEnhancementTokenRare"},
    {"currency_pvp_arena_ticket", "iconPvPArenaTicket"},
    {"currency_pvp_legends_ticket", "iconPvPLegendsTicket"},
    {"currency_gauntlet_ticket", "iconGauntletTicket"},
    {"currency_gauntlet_token", "iconGauntletToken"},
    {"currency_hero_coins", "iconHeroCoins"},
    {"currency_friendship", "iconFriendsHeart"},
    {"currency_resonating_crystal_coin", "iconResonatingCrystalCoin"},
    {"currency_guild_coin", "iconGuildCoin"},
    {"currency_treasure_chest_1", "iconTreasureChest1"},
    {"currency_treasure_chest_2", "iconTreasureChest2"},
    {"currency_treasure_chest_3", "iconTreasureChest3"},
    {"currency_mystic_star_coin", "iconMysticStarCoin"},
    {"currency_kings_road_coin", "iconKingsRoadCoin"},
    {"exp", "iconExp"},
    {"vip_exp", "iconVIPExp"},
    {"quest_prize_bootcamp", "iconQuestPrizeBootcamp"},
    {"timeconsumable_soft_2h", "iconSoftPile"},
    {"timeconsumable_soft_6h", "iconSoftBag"},
    {"timeconsumable_soft_8h", "iconSoftBagPlus"},
    {"timeconsumable_soft_24h", "iconSoftBagPlus"},
    {"timeconsumable_dust_2h", "iconDustPile"},
    {"timeconsumable_dust_6h", "iconDustBag"},
    {"timeconsumable_dust_8h", "iconDustBagPlus"},
    {"timeconsumable_dust_24h", "iconDustBagPlus"},
    {"timeconsumable_hero-exp_2h", "iconHeroExpPile"},
    {"timeconsumable_hero-exp_6h", "iconHeroExpBag"},
    {"timeconsumable_hero-exp_8h", "iconHeroExpBagPlus"},
    {"timeconsumable_hero-exp_24h", "iconHeroExpBagPlus"},
    {"timeconsumable_oxireward_2h", "iconOxiRewardsPile"},
    {"timeconsumable_oxireward_6h", "iconOxiRewardsPile"},
    {"timeconsumable_oxireward_8h", "iconOxiRewardsPile"},
    {"timeconsumable_oxireward_24h", "iconOxiRewardsPile"},
    {"season_gauntlet_pass", "iconGauntletScore"},
    {"season_heroexp_pass", "iconHeroExpPass"},
};

// The tiers here replace the item's own, and they win over dynamic items of the same type. An
// entry also overrides BordersByType and both tables by category, but not BackgroundsByType.
const Table<TierType> Tiers = {
    {"currency_dust", TierType::E},
    {"currency_shard_rare", TierType::R},
    {"currency_shard_elite", TierType::E},
    {"currency_scroll_hero_common", TierType::R},
    {"currency_scroll_hero_faction", TierType::L},
    {"currency_scroll_stargazing", TierType::L},
    {"currency_summon_card_elite_choice", TierType::L},
    {"currency_summon_card_elite_nature", TierType::E},
    {"currency_summon_card_elite_fire", TierType::E},
    {"currency_summon_card_elite_ice", TierType::E},
    {"currency_summon_card_elite_electro", TierType::E},
    {"currency_summon_card_rare_nature", TierType::R},
    {"currency_summon_card_rare_fire", TierType::R},
    {"currency_summon_card_rare_ice", TierType::R},
    {"currency_summon_card_rare_electro", TierType::R},
    {"currency_common_enhancement_token", TierType::R},
    {"currency_rare_enhancement_token", TierType::E},
    {"currency_pvp_arena_ticket", TierType::E},
    {"currency_pvp_legends_ticket", TierType::E},
    {"currency_treasure_chest_1", TierType::C},
    {"currency_treasure_chest_2", TierType::R},
    {"currency_treasure_chest_3", TierType::E},
    {"currency_mystic_star_coin", TierType::E},
    {"currency_kings_road_coin", TierType::E},
    {"timeconsumable_soft_2h", TierType::R},
    {"timeconsumable_soft_6h", TierType::E},
    {"timeconsumable_soft_8h", TierType::E},
    {"timeconsumable_soft_24h", TierType::L},
    {"timeconsumable_dust_2h", TierType::R},
    {"timeconsumable_dust_6h", TierType::E},
    {"timeconsumable_dust_8h", TierType::E},
    {"timeconsumable_dust_24h", TierType::L},
    {"timeconsumable_hero-exp_2h", TierType::R},
    {"timeconsumable_hero-exp_6h", TierType::E},
    {"timeconsumable_hero-exp_8h", TierType::E},
    {"timeconsumable_hero-exp_24h", TierType::L},
    {"timeconsumable_oxireward_2h", TierType::R},
    {"timeconsumable_oxireward_6h", TierType::E},
    {"timeconsumable_oxireward_8h", TierType::E},
    {"timeconsumable_oxireward_24h", TierType::L},
};
// clang-format on

const Table<std::string> BordersByType = {{"hard", "frameItemHard"}, {"season_heroexp_pass", "frameNeutral"}};
// Used for types that have neither a shown tier nor an entry by type. "currency_dust" is listed in
// Tiers, so its frame follows TierType::E even if its category is "currency", while
// "currency_hero_coins" gets the neutral frame unless a dynamic item gives it a tier.
const Table<std::string> BordersByCategory = {{"currency", "frameNeutral"}, {"profile", "frameNeutral"}};
// Asked before any tier, so an entry here settles the background alone, and neither the item's
// tier nor its category matters.
const Table<std::string> BackgroundsByType = {{"hard", "bgFrameItemHard"},
                                              {"hero-exp", "bgFrameItemR"},
                                              {"exp", "bgFrameItemC"},
                                              {"season_heroexp_pass", "bgFrameItemE"}};
// Comes after the shown tier and before the item's own, so a currency without a shown tier looks
// neutral whatever tier the caller passes.
const Table<std::string> BackgroundsByCategory = {{"currency", "bgFrameItemNeutral"},
                                                  {"profile", "bgFrameItemNeutral"}};

// Clears the bit that tells small ASCII letters from capitals: 'b' is 0x62 and becomes 0x42, 'B'.
// This holds for letters only; a digit or an underscore would turn into another character.
std::string Capitalized(std::string text) {
    text[0] = static_cast<char>(text[0] & ~0x20);
    return text;
}

// The listed icons, and those of gear and its chests, which follow from their types.
Table<std::string> MakeIcons() {
    // Starts from a copy of the list, so a generated key that equals a listed one would replace
    // its icon.
    Table<std::string> icons(Icons);
    for (const char* set : {"balance", "chaos", "order"}) {
        const std::string name = Capitalized(set);
        for (const char* slot : {"hand", "head", "body", "foot"}) {
            for (int number = 1; number <= 9; ++number) {
                // The number in the key counts from 1 and the tiers from 0: "gear_chaos_head_1"
                // gets "iconChaosGearHead" followed by the text of tier 0, and number 9 that of
                // tier 8. A change to the order of TierType therefore changes these icons.
                icons[std::string("gear_") + set + "_" + slot + "_" + std::to_string(number)] =
                    "icon" + name + "Gear" + Capitalized(slot) + base::ToText(static_cast<TierType>(number - 1));
            }
        }
        for (const auto& [letter, rarity] : std::initializer_list<std::pair<const char*, const char*>>{
                 {"r", "Rare"}, {"e", "Elite"}, {"l", "Legendary"}, {"m", "Mythic"}}) {
            // "chest_gearset_e_order" becomes "iconChestOrderGearSetElite".
            icons[std::string("chest_gearset_") + letter + "_" + set] = "iconChest" + name + "GearSet" + rarity;
        }
    }
    return icons;
}

// A static inside the function is built at the first call, so the table is ready even for code
// that runs while other globals are still being set up.
Table<DynamicItem>& DynamicItems() {
    static Table<DynamicItem> items;
    return items;
}

}  // namespace

// merge() moves over the old entries whose keys the new map lacks and leaves the duplicates
// behind, which the assignment then drops. So new entries win and the others stay: old {a, b} with
// new {b, c} gives the old a and the new b and c. A pointer from FindDynamicItem() to a replaced
// entry is invalid afterwards.
void AddDynamicItems(std::map<std::string, DynamicItem, std::less<>> items) {
    items.merge(DynamicItems());
    DynamicItems() = std::move(items);
}
const DynamicItem* FindDynamicItem(std::string_view itemType) {
    return Find(DynamicItems(), itemType);
}

// The fixed icons are put together once, at the first call. Dynamic items are looked up anew each
// time, as they can arrive later. A type that neither knows comes back unchanged as the name of
// its own icon.
std::string GetIcon(std::string_view itemType) {
    static const Table<std::string> icons = MakeIcons();
    if (const std::string* icon = Find(icons, itemType)) return *icon;
    const DynamicItem* item = FindDynamicItem(itemType);
    return item ? item->Icon : std::string(itemType);
}

// A dynamic item yields its tier even if that is the default X, so the result is empty only for
// types found in neither table.
std::optional<TierType> FindShownTier(std::string_view itemType) {
    if (const TierType* tier = Find(Tiers, itemType)) return *tier;
    if (const DynamicItem* item = FindDynamicItem(itemType)) return item->Tier;
    return std::nullopt;
}

// From the most specific to the most general: shown tier, type, category, and then the item's own
// tier. "hard" has no entry in Tiers, so it gets "frameItemHard" as long as no dynamic item of
// that type exists.
std::string GetTierBorder(const ItemLook& item) {
    if (const auto tier = FindShownTier(item.Type)) return "frame" + base::ToText(*tier);
    if (const std::string* border = Find(BordersByType, item.Type)) return *border;
    if (const std::string* border = Find(BordersByCategory, item.Category)) return *border;
    return "frame" + base::ToText(item.Tier);
}

std::string GetTierBackground(const ItemLook& item) {
    if (const std::string* background = Find(BackgroundsByType, item.Type)) return *background;
    std::optional<TierType> tier = FindShownTier(item.Type);
    // The category counts only where no tier is prescribed. After this block the tier is set on
    // each path that goes on, which the dereferences below rely on.
    if (!tier) {
        if (const std::string* background = Find(BackgroundsByCategory, item.Category)) return *background;
        tier = item.Tier;
    }
    // Gear and chests of gear have a background for the exact tier; other items share that of the
    // initial tier, so their upgraded tiers look alike from behind. For chests the caller has to
    // set IsGearChest, as the category alone doesn't tell them apart.
    if (item.Category == Categories::Gear || (item.Category == Categories::Chest && item.IsGearChest)) {
        return "bgFrameGear" + base::ToText(*tier);
    }
    return "bgFrameItem" + base::ToText(ToInitialTier(*tier));
}

// Only dynamic items can have a foreground; for other types the text is empty.
std::string GetForeground(std::string_view itemType) {
    const DynamicItem* item = FindDynamicItem(itemType);
    return item ? item->Foreground : std::string();
}

// Digits alone count as a tier without a check of their range, so "12" passes. Other texts must
// equal the text of a tier exactly, including case. The loop relies on the values of TierType
// running from 0 to A5 without gaps.
bool IsTierRequirement(std::string_view requirementType) {
    const bool isNumber =
        !requirementType.empty() && std::ranges::all_of(requirementType, [](char c) { return c >= '0' && c <= '9'; });
    if (isNumber) return true;
    for (std::int32_t tier = 0; tier <= static_cast<std::int32_t>(TierType::A5); ++tier) {
        if (base::ToText(static_cast<TierType>(tier)) == requirementType) return true;
    }
    return false;
}

// "R" gives "tierR" and "3" gives "tier3"; a text that is no tier, such as "fire", gives
// "faction_fire".
std::string GetBountyRequirementIcon(std::string_view requirementType) {
    return (IsTierRequirement(requirementType) ? "tier" : "faction_") + std::string(requirementType);
}

}  // namespace metagame::UIAssets
