#pragma once

#include "metagame/economy/items/iitem.h"

namespace metagame {

class Hero;

// Orders a grid of heroes: list = HeroPowerSorter.Sort(list). Heroes that are equal by all that a sorter looks at keep
// their order.
struct ItemSorter {
    ListedItems Sort(ListedItems items) const;

    bool (*IsBefore)(const Hero&, const Hero&);  // null: the order stays
};

extern const ItemSorter NullObjectItemSorter;
extern const ItemSorter HeroPowerSorter;         // then by tier, faction and key
extern const ItemSorter HeroTierAndPowerSorter;  // then by faction and key
extern const ItemSorter HeroSorterByTierAndPower;
extern const ItemSorter HeroSorterByTierAndBaseLevel;
extern const ItemSorter HeroSorterByFactionAndLevel;  // that is, power
extern const ItemSorter HeroSorterByTopBaseLevel;     // then by tier and id
extern const ItemSorter HeroSorterByRarityAndBaseLevel;
extern const ItemSorter HeroSorterByRarityAndFactionAndBaseLevel;
extern const ItemSorter HeroSorterFirstMatch;  // the weakest first

}  // namespace metagame
