#pragma once

#include <functional>
#include <limits>
#include <vector>

#include "ui/components/items/item_view.h"

namespace ui {

// The reward strip: a short list of tiles, each of which tells what it is. ItemList.xml puts them in a line,
// ItemGrid.xml in several.
//
//     <ItemList id="rewards" width="fill" tileSize="130"/>        rewards->Show(quest.Rewards, Context());
class ItemList final : public Widget {
public:
    float tileSize = 140;

    void Show(const metagame::ListedItems& items, ITipShower& tips, ItemViewConfig flags = ItemViewConfig::HideNewIcon);
    // Leaves out what has no picture, can't be had now, or is unknown to the configurations.
    void Show(const std::vector<metagame::Reward>& rewards, UIContext& context,
              ItemViewConfig flags = ItemViewConfig::HideNewIcon);
    // What a battle or the like pays once, with a tick on each when the player has had it.
    void ShowPrizes(const std::vector<metagame::Reward>& rewards, UIContext& context, bool areReceived);
    // Also what can't be had now, since the player has paid for it or holds it in a letter. Heroes come first, and
    // amounts of the same are added up. Returns how many tiles were left out, beyond the `most`.
    std::size_t ShowOwed(const std::vector<metagame::Reward>& rewards, UIContext& context,
                         std::size_t most = std::numeric_limits<std::size_t>::max());
    // As Show, with tips that last only while the register's screen is presented.
    void SetItems(const metagame::ListedItems& items, TipRegister& tipRegister,
                  ItemViewConfig flags = ItemViewConfig::None);

    void SetItemPressedCallback(std::function<void(ItemView::Item)> callback) { itemPressed_ = std::move(callback); }
    void NotifyItemPressed(ItemView::Item item) const;
    void SetItemsInteractable(bool isInteractable);

    // Nothing happens for a tile that was never made.
    void EditItemView(int index, const std::function<void(ItemView&)>& callback) const;
    // Also the tiles that are resting.
    void EditItemViews(const std::function<void(int, ItemView&)>& callback) const;

private:
    void ShowTiles(std::size_t count);

    std::vector<Ref<ItemView>> itemViews_;
    std::function<void(ItemView::Item)> itemPressed_;
    bool isInteractable_ = true;
};

}  // namespace ui
