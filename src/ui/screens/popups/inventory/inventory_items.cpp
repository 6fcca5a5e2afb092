/*
 * Decides which items belong in the bag and in what order they are listed. Currencies are
 * filtered, turned into TimeConsumable where their type says so, and sorted by the key from
 * PlaceInBag; gear is only sorted.
 */
#include "ui/screens/popups/inventory/inventory_items.h"

#include <algorithm>
#include <string_view>
#include <tuple>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/time_consumables/time_consumable.h"
#include "metagame/heroes/gear/gear.h"

namespace ui {

namespace {

using namespace metagame::Currencies;

constexpr std::string_view KeptElsewhere[] = {
    Soft,           Hard,      HeroExp,        Friendship,   GauntletToken, HeroCoins, ResonatingCrystalCoin,
    ExtraHeroSlots, GuildCoin, MysticStarCoin, KingsRoadCoin};
constexpr std::string_view TimeConsumableKinds[] = {"oxireward", "dust", "hero-exp", "soft"};

// The kind stands in the middle of "timeconsumable_soft_8h". Unknown ones come last.
std::ptrdiff_t OrderOfKind(std::string_view type) {
    // For "timeconsumable_soft_8h" this leaves "soft_8h", and the next cut "soft", which is index
    // 3. Without an underscore find gives npos, npos + 1 wraps to 0, and the whole type is looked
    // up. A kind that isn't listed gets 4.
    type.remove_prefix(type.find('_') + 1);
    return std::ranges::find(TimeConsumableKinds, type.substr(0, type.find('_'))) - TimeConsumableKinds;
}

// Tuples compare from left to right, so the first number sets the group: 0 for dust, 1 for time
// consumables, 2 for the rest. Hours are negated to put the longest first: -8 sorts before -2.
std::tuple<int, std::ptrdiff_t, std::int32_t, std::string_view> PlaceInBag(const metagame::IItem& item) {
    if (item.Type() == Dust) return {};
    if (const auto* hours = dynamic_cast<const metagame::TimeConsumable*>(&item))
        return {1, OrderOfKind(item.Type()), -hours->Hours(), {}};
    return {2, 0, 0, item.Type()};
}

}  // namespace

bool IsInventoryItem(const metagame::IItem& item) {
    return (item.Category() == metagame::Categories::Currency || item.Category() == metagame::Categories::Gear) &&
           std::ranges::count(KeptElsewhere, item.Type()) == 0;
}

metagame::ListedItems ListInventoryCurrencies(const std::deque<metagame::Currency>& pocket,
                                              const metagame::MetagameTimeConsumableConfig& consumables) {
    metagame::ListedItems items;
    for (const metagame::Currency& held : pocket) {
        if (held.Amount() <= 0 || !IsInventoryItem(held)) continue;
        if (IsTimeConsumable(held.Type()))
            items.push_back(
                std::make_shared<metagame::TimeConsumable>(held, consumables.GetTimeConsumableConfig(held.Type())));
        else
            items.push_back(held.Clone());
    }
    // Stable, so items with equal keys keep the order they had in the pocket.
    std::ranges::stable_sort(items, {}, [](const auto& item) { return PlaceInBag(*item); });
    return items;
}

metagame::ListedItems ListInventoryGear(metagame::GearList gear) {
    // Pairs compare the tier first, so power matters only between pieces of the same tier. The
    // list was taken by value, and the caller's own keeps its order.
    std::ranges::stable_sort(gear, std::greater(),
                             [](const auto& piece) { return std::pair(piece->Tier(), piece->Power()); });
    return {gear.begin(), gear.end()};
}

}  // namespace ui
