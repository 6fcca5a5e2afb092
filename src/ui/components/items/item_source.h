#pragma once

#include <memory>

#include "metagame/heroes/lists/item_filters.h"
#include "metagame/heroes/lists/item_getters.h"
#include "metagame/heroes/lists/item_lockers.h"
#include "metagame/heroes/lists/item_sorters.h"

namespace ui {

// Where a box takes its items from. What is left out does nothing: no items, all shown, in their order, none locked.
struct ItemSource {
    std::shared_ptr<metagame::IItemGetter> Getter = {};
    std::shared_ptr<metagame::IItemFilter> Filter = {};
    metagame::ItemSorter Sorter = {};
    std::shared_ptr<metagame::IItemLocker> Locker = {};

    metagame::ListedItems All() const { return Getter ? Getter->GetItems() : metagame::ListedItems(); }
    // Filtered and sorted.
    metagame::ListedItems Shown() const {
        metagame::ListedItems items = All();
        if (Filter) std::erase_if(items, [this](const auto& item) { return !Filter->IsVisible(*item); });
        return Sorter.Sort(std::move(items));
    }
    bool Locks(const metagame::IItem& picked, const metagame::IItem& tested) const {
        return Locker && Locker->ShouldLock(picked, tested);
    }
    bool AlwaysLocks(const metagame::IItem& tested) const { return Locker && Locker->ShouldLockAny(tested); }
};

}  // namespace ui
