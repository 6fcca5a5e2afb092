/*
 * Puts grids of heroes in order. Each sorter is a plain function pointer that tells whether one
 * hero goes before another; most are made from a short list of keys by a helper, and Sort applies
 * them with a stable sort. Heroes with equal keys therefore keep the order they came in.
 */
#include "metagame/heroes/lists/item_sorters.h"

#include <algorithm>
#include <tuple>

#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/hero_rules.h"

namespace metagame {

namespace {

// Factions other than the common ones come first.
std::ptrdiff_t GetFactionPlace(const Hero& hero) {
    const auto found = std::ranges::find(Factions::CommonFactionList, hero.Faction());
    // A common faction gives its index, so the third in the list gives 2; the -1 for the others is
    // below any index.
    return found == Factions::CommonFactionList.end() ? -1 : found - Factions::CommonFactionList.begin();
}

// Turns lists of keys into comparisons. Numbers fall, so that the best come first; texts rise.
template <class Keys>
constexpr auto By(Keys) {
    // Calls the same keys twice with the heroes swapped. With powers 300 for a and 200 for b, a
    // key of b.Power() compares 200 < 300, so a goes first. Equal heroes give false both ways, as
    // a sort requires. Keys must capture nothing, since it is created anew here and the result
    // becomes a function pointer.
    return [](const Hero& a, const Hero& b) { return Keys()(a, b) < Keys()(b, a); };
}

}  // namespace

// In each tuple, what falls is taken from the other hero.
const ItemSorter NullObjectItemSorter{nullptr};
const ItemSorter HeroPowerSorter{By([](const Hero& a, const Hero& b) {
    return std::tuple(b.Power(), b.Tier(), std::string_view(a.Faction()), std::string_view(a.HeroKey()));
})};
const ItemSorter HeroTierAndPowerSorter{By([](const Hero& a, const Hero& b) {
    return std::tuple(b.Tier(), b.Power(), std::string_view(a.Faction()), std::string_view(a.HeroKey()));
})};
const ItemSorter HeroSorterByTierAndPower{
    By([](const Hero&, const Hero& b) { return std::tuple(b.Tier(), b.Power()); })};
const ItemSorter HeroSorterByTierAndBaseLevel{
    By([](const Hero&, const Hero& b) { return std::tuple(b.Tier(), b.BaseLevel()); })};
const ItemSorter HeroSorterByFactionAndLevel{
    By([](const Hero& a, const Hero& b) { return std::tuple(std::string_view(a.Faction()), b.Power()); })};
const ItemSorter HeroSorterByTopBaseLevel{IsAboveByTopBaseLevel};
const ItemSorter HeroSorterByRarityAndBaseLevel{
    By([](const Hero&, const Hero& b) { return std::tuple(b.Rarity(), b.BaseLevel()); })};
// Factions follow their place in the common list here, not the alphabet as in the sorters that
// compare faction names.
const ItemSorter HeroSorterByRarityAndFactionAndBaseLevel{
    By([](const Hero& a, const Hero& b) { return std::tuple(b.Rarity(), GetFactionPlace(a), b.BaseLevel()); })};
// The key is taken from the hero itself, not from the other one, so power rises.
const ItemSorter HeroSorterFirstMatch{By([](const Hero& a, const Hero&) { return a.Power(); })};

ListedItems ItemSorter::Sort(ListedItems items) const {
    if (!IsBefore) return items;
    std::ranges::stable_sort(items, [this](const auto& a, const auto& b) {
        // Throws std::bad_cast if the list holds anything but heroes.
        return IsBefore(dynamic_cast<const Hero&>(*a), dynamic_cast<const Hero&>(*b));
    });
    return items;
}

}  // namespace metagame
