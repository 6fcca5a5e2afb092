#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "ui/components/items/item_box_view.h"
#include "ui/components/items/item_source.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/i_view_controller_component.h"

namespace ui {

// The part of a screen that shows items in a scrolling grid, follows their source, and knows which are picked:
//
//     auto& box = AddComponent<ItemBoxViewController>(*view_->heroes, &Tips(),
//         ItemSource{.Getter = heroes, .Sorter = HeroPowerSorter}, ItemViewConfig::ShowLevel);
//     Keep(box.ItemPressed.Subscribe([this](const ItemPressedInfo& pressed) { … }));
//
// By itself, pressing an item and holding a hero tell what they are.
class ItemBoxViewController final : public IViewControllerComponent {
public:
    struct ItemPressedInfo {
        ui::ItemView::Item Item;
        Ref<ui::ItemView> ItemView;
        bool IsLocked = false;
        bool IsSelected = false;
    };

    // Without a tip shower it tells nothing.
    ItemBoxViewController(ItemBoxView& view, ITipShower* tipShower, ItemSource source,
                          ItemViewConfig configFlags = ItemViewConfig::None,
                          metagame::BadgeType badgeType = metagame::BadgeType::None);

    // Locked and selected items are reported like any other.
    ActionOnboarding<const ItemPressedInfo&> ItemPressed;
    ActionOnboarding<const ItemPressedInfo&, BasicButtonHoldState> ItemHold;
    // A tile has been filled: the screen may add to it. With its flags and its index.
    Event<ItemView&, const metagame::IItem&, ItemViewConfig, int> PostSetupItem;
    Event<> ItemsUpdated;

    // Filtered and sorted, as of the last refresh.
    const metagame::ListedItems& Items() const { return items_; }
    void UpdateItems(bool resetScroll = false);
    // While it is off, everything below changes the marks but not what is seen.
    void SetUpdateItemsEnabled(bool isEnabled) { isUpdateItemsEnabled_ = isEnabled; }
    void ReplaceSorter(metagame::ItemSorter itemSorter);

    // With locking, what the locker ties to the item is locked or unlocked along with it.
    void SelectItem(const metagame::IItem& item, bool lockingEnabled);
    void UnselectItem(const metagame::IItem& item, bool lockingEnabled);
    void UnselectAllItems();
    // The item and what is tied to it.
    void LockItem(const metagame::IItem& item);
    void UnselectAndUnlockAllItems();
    bool IsItemSelected(const metagame::IItem& item) const { return selectedItemIds_.contains(item.Id()); }
    bool IsItemLocked(const metagame::IItem& item) const;
    const std::set<std::string>& SelectedItemIds() const { return selectedItemIds_; }

    // Null also while the tile is out of sight.
    ItemView* GetItemByKey(std::string_view heroKey) const;
    ItemView* GetItemByID(std::string_view id) const;
    void JumpScrollToItem(const metagame::IItem& item, JumpPlace place = {}, float seconds = 0,
                          std::function<void()> jumpComplete = {});
    void ResetScrollPosition() { view_->scrollerGrid->ResetScrollPosition(); }
    void SetScrollPositionToEnd() { view_->scrollerGrid->SetScrollPositionToEnd(); }

    void PresentImplementation() override;
    void DismissImplementation() override;

private:
    void SetItemView(ItemView& tile, int index);
    void SetLocksOf(const metagame::IItem& picked, bool locked);
    // -1 when there is none.
    int FindItem(const std::string& (metagame::IItem::*property)() const, std::string_view value) const;

    Ref<ItemBoxView> view_;
    ItemSource source_;
    ItemViewConfig configFlags_;
    metagame::BadgeType badgeType_;
    metagame::ListedItems items_;
    std::set<std::string> lockedItemIds_, selectedItemIds_;
    bool isUpdateItemsEnabled_ = true;
    Subscription getterUpdated_, filterChanged_;
    CancellationSource life_;  // the view may stay a little longer, with what it was told to call
};

using ItemPressedInfo = ItemBoxViewController::ItemPressedInfo;

}  // namespace ui
