/*
 * Fills a scrolling grid from an item source and keeps two sets of ids, the locked and the
 * selected. Refreshes go through UpdateItems, which rebuilds items_ and gives the grid a callback
 * that fills a tile by its index in that list. The methods that mark items change the sets first
 * and refresh afterwards, so the tiles follow the sets. Presses and holds travel back from the
 * tiles as events that carry the item, its tile and its marks.
 */
#include "ui/components/items/item_box_view_controller.h"

#include <algorithm>

#include "engine/views/element.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace ui {

using metagame::IItem;

ItemBoxViewController::ItemBoxViewController(ItemBoxView& view, ITipShower* tipShower, ItemSource source,
                                             ItemViewConfig configFlags, metagame::BadgeType badgeType)
    : view_(&view), source_(std::move(source)), configFlags_(configFlags), badgeType_(badgeType) {
    if (!tipShower) return;
    // The handlers keep the bare pointer, so the tip shower has to live as long as these events
    // can fire.
    ItemPressed.Add([tipShower](const ItemPressedInfo& pressed) {
        if (pressed.Item->Category() != metagame::Categories::Hero) tipShower->ShowItemTip(pressed.Item);
    });
    // The flag drops only the hold tip of heroes; the press tip added above stays.
    if (HasAny(configFlags, ItemViewConfig::DontShowHeroIntro)) return;
    // A hold reports several states, and only Started opens the tip, so that one hold doesn't open
    // it again.
    ItemHold.Add([tipShower](const ItemPressedInfo& held, BasicButtonHoldState state) {
        if (state == BasicButtonHoldState::Started && held.Item->Category() == metagame::Categories::Hero)
            tipShower->ShowItemTip(held.Item);
    });
}

void ItemBoxViewController::PresentImplementation() {
    if (source_.Getter) getterUpdated_ = source_.Getter->Updated.Subscribe([this] { UpdateItems(); });
    if (source_.Filter) {
        // Another filter gives another list, so the old scroll position is dropped first. An
        // update of the getter keeps it, unless the view always resets.
        filterChanged_ = source_.Filter->HasChanged.Subscribe([this] {
            ResetScrollPosition();
            UpdateItems();
        });
    }
    // Locks by id start afresh with each presentation, while the selected ids stay.
    lockedItemIds_.clear();
    UpdateItems();
}

void ItemBoxViewController::DismissImplementation() {
    getterUpdated_.Reset();
    filterChanged_.Reset();
}

void ItemBoxViewController::UpdateItems(bool resetScroll) {
    // With updates switched off, changed marks wait in the sets. Switching them on again doesn't
    // refresh by itself; the next call does.
    if (!isUpdateItemsEnabled_ || !view_) return;
    items_ = source_.Shown();
    // The grid may call back after this object is gone, so the callback checks its own copy of the
    // token before it touches `this`.
    view_->scrollerGrid->Setup<ItemView>(items_.size(), resetScroll || view_->alwaysResetScroll,
                                         [this, life = life_.Token()](ItemView& tile, int index) {
                                             if (!life.IsCancelled()) SetItemView(tile, index);
                                         });
    ItemsUpdated.Raise();
}

// The index counts in items_ as of the last refresh. It is not checked here.
void ItemBoxViewController::SetItemView(ItemView& tile, int index) {
    const ItemView::Item item = items_[static_cast<std::size_t>(index)];
    // A copy, so that the marks of one item don't spread to the next. An item may get both marks;
    // ItemView then shows the lock without the tick.
    ItemViewConfig flags = configFlags_;
    if (IsItemLocked(*item)) flags = flags | ItemViewConfig::IsLocked | ItemViewConfig::IsGrayscale;
    if (IsItemSelected(*item)) flags = flags | ItemViewConfig::IsSelected;
    tile.Setup(
        item,
        [this, life = life_.Token()](const ItemView::Item& pressed, ItemView& cell) {
            // The marks are looked up at the press, not when the tile was filled, so listeners get
            // the present state.
            if (!life.IsCancelled())
                ItemPressed.Invoke({pressed, &cell, IsItemLocked(*pressed), IsItemSelected(*pressed)});
        },
        [this, life = life_.Token()](const ItemView::Item& held, ItemView& cell, BasicButtonHoldState state) {
            if (!life.IsCancelled()) ItemHold.Invoke({held, &cell, IsItemLocked(*held), IsItemSelected(*held)}, state);
        },
        flags, badgeType_);
    // Raised after Setup, which would wipe whatever a listener had added to the tile before it.
    PostSetupItem.Raise(tile, *item, flags, index);
}

void ItemBoxViewController::ReplaceSorter(metagame::ItemSorter itemSorter) {
    source_.Sorter = itemSorter;
    UpdateItems();
}

// Locked either by id, which the methods below can undo, or by the locker's standing rule, which
// they can't.
bool ItemBoxViewController::IsItemLocked(const IItem& item) const {
    return lockedItemIds_.contains(item.Id()) || source_.AlwaysLocks(item);
}

// Goes through all items of the source, not just the shown ones, so an item that is filtered out
// now is already locked when it appears.
void ItemBoxViewController::SetLocksOf(const IItem& picked, bool locked) {
    for (const auto& other : source_.All()) {
        if (!source_.Locks(picked, *other)) continue;
        if (locked)
            lockedItemIds_.insert(other->Id());
        else
            lockedItemIds_.erase(other->Id());
    }
}

void ItemBoxViewController::SelectItem(const IItem& item, bool lockingEnabled) {
    selectedItemIds_.insert(item.Id());
    if (lockingEnabled) SetLocksOf(item, true);
    UpdateItems();
}

void ItemBoxViewController::UnselectItem(const IItem& item, bool lockingEnabled) {
    selectedItemIds_.erase(item.Id());
    if (lockingEnabled) SetLocksOf(item, false);
    UpdateItems();
}

// The ties are released before the ids are cleared, since IsItemSelected reads that very set.
void ItemBoxViewController::UnselectAllItems() {
    for (const auto& item : source_.All()) {
        if (IsItemSelected(*item)) SetLocksOf(*item, false);
    }
    selectedItemIds_.clear();
    UpdateItems();
}

// Unlike SelectItem, this puts the item's own id among the locked ones, and it always applies the
// locker's ties.
void ItemBoxViewController::LockItem(const IItem& item) {
    lockedItemIds_.insert(item.Id());
    SetLocksOf(item, true);
    UpdateItems();
}

void ItemBoxViewController::UnselectAndUnlockAllItems() {
    selectedItemIds_.clear();
    lockedItemIds_.clear();
    UpdateItems();
}

// The position in items_ is also the index of the tile in the grid. With duplicates the first one
// wins.
int ItemBoxViewController::FindItem(const std::string& (IItem::*property)() const, std::string_view value) const {
    const auto found = std::ranges::find_if(items_, [&](const auto& item) { return (*item.*property)() == value; });
    return found == items_.end() ? -1 : static_cast<int>(found - items_.begin());
}

// Compares the key with the item's type, so among several items of one type it finds the first.
ItemView* ItemBoxViewController::GetItemByKey(std::string_view heroKey) const {
    return view_->scrollerGrid->GetView<ItemView>(FindItem(&IItem::Type, heroKey));
}

ItemView* ItemBoxViewController::GetItemByID(std::string_view id) const {
    return view_->scrollerGrid->GetView<ItemView>(FindItem(&IItem::Id, id));
}

void ItemBoxViewController::JumpScrollToItem(const IItem& item, JumpPlace place, float seconds,
                                             std::function<void()> jumpComplete) {
    // For an item that isn't listed the scroll stays where it is, and jumpComplete is never
    // called.
    const int index = FindItem(&IItem::Id, item.Id());
    if (index >= 0) view_->scrollerGrid->JumpToIndex(index, place, seconds, std::move(jumpComplete));
}

ELEMENT(ItemBoxView, PreloadedView, scrollerGrid, alwaysResetScroll)

}  // namespace ui
