/*
 * Derives from an item's category, type and tier the keys under which the interface finds its
 * sprites and texts, and searches and merges lists of items for display. The functions keep no
 * state. Sprite keys come from UIAssets; text keys follow fixed patterns, except where a dynamic
 * item brings its own.
 */
#include "metagame/economy/items/items.h"

#include <fmt/format.h>

#include <algorithm>

#include "metagame/economy/chests/chest.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/framework/constants/ui_assets.h"

namespace metagame {

namespace {

UIAssets::ItemLook ToLook(const IItem& item) {
    // The cast gives null for anything but a chest, and the flag is then false without a look at
    // the configuration.
    const auto* chest = dynamic_cast<const Chest*>(&item);
    const bool isGearChest = chest && (chest->Config().IsRuleGearSet() || chest->Config().IsRuleRandomGear());
    return {item.Category(), item.Type(), item.Tier(), isGearChest};
}

std::string_view GetDisplayType(const IItem& item) {
    if (item.Category() == Categories::Currency) {
        if (item.Type() == Currencies::Dust) return "experience";
        if (item.Type() == Currencies::ShardRare || item.Type() == Currencies::ShardElite) return "soulstone";
    }
    // Also the answer for currencies other than dust and the two kinds of shard above.
    return "consumable";
}

}  // namespace

std::string GetUIAssetKey(const IItem& item) {
    return UIAssets::GetIcon(item.Type());
}

std::string GetTierBorderAssetKey(const IItem& item) {
    return UIAssets::GetTierBorder(ToLook(item));
}

std::string GetTierBackgroundAssetKey(const IItem& item) {
    return UIAssets::GetTierBackground(ToLook(item));
}

std::string GetForegroundAssetKey(const IItem& item) {
    return UIAssets::GetForeground(item.Type());
}

std::string GetTextAssetTag(const IItem& item) {
    return fmt::format(R"(<sprite="{}" name="{}">)", item.Category(), GetUIAssetKey(item));
}

std::string GetNameLocalizationKey(const IItem& item) {
    // Heroes are settled before the dynamic items are searched, so their key depends on the type
    // alone.
    if (item.Category() == Categories::Hero) return "hero_name_" + item.Type();
    const auto* dynamic = UIAssets::FindDynamicItem(item.Type());
    if (dynamic && !dynamic->LocalizedName.empty()) return dynamic->LocalizedName;
    // Reached also when a dynamic item exists but has no name of its own. Category "gear" with
    // type "ring" gives "item_name_gear_ring".
    return fmt::format("item_name_{}_{}", item.Category(), item.Type());
}

std::string GetDescriptionLocalizationKey(const IItem& item) {
    if (item.Category() == Categories::Hero) return "hero_desc_" + item.Type();
    const auto* dynamic = UIAssets::FindDynamicItem(item.Type());
    if (dynamic && !dynamic->LocalizedDescription.empty()) return dynamic->LocalizedDescription;
    return fmt::format("item_description_{}_{}", item.Category(), item.Type());
}

std::string GetDisplayTypeLocalizationKey(const IItem& item) {
    if (item.Category() == Categories::Hero) return "hero_title_" + item.Type();
    return fmt::format("item_display_type_{}", GetDisplayType(item));
}

std::shared_ptr<IItem> FindItem(const ListedItems& items, std::string_view category, std::string_view type) {
    const auto found = std::ranges::find_if(
        items, [=](const auto& item) { return item->Category() == category && item->Type() == type; });
    return found == items.end() ? nullptr : *found;
}

ListedItems GroupItems(const ListedItems& items) {
    ListedItems grouped;
    for (const auto& item : items) {
        const bool isGear = item->Category() == Categories::Gear;
        const bool merges = isGear || item->Category() == Categories::Currency;
        // Searches the result and not the input, so whatever is found is a clone made below and
        // may be changed.
        const auto first = merges ? FindItem(grouped, item->Category(), item->Type()) : nullptr;
        if (first) {
            // Currencies of 10 and 5 become 15. Each further piece of gear adds 1, whatever its
            // own amount, so three pieces whose first has amount 1 show 3.
            first->SetAmount(first->Amount() + (isGear ? 1 : item->Amount()));
        } else {
            // Items that don't merge are never altered here, so the pointer can be shared. The
            // list keeps the order of first appearance.
            grouped.push_back(merges ? item->Clone() : item);
        }
    }
    return grouped;
}

}  // namespace metagame
