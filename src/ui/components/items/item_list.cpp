/*
 * Shows a list of items on a pool of tiles that grows when needed and never shrinks. The item at
 * an index goes to the tile at the same index, and surplus tiles are hidden. Rewards are first
 * turned into items by ToItems and then take the same way. ShowOwed also merges, orders and cuts
 * the list before it is shown.
 */
#include "ui/components/items/item_list.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/ui/layout_group.h"
#include "engine/views/element.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "ui/framework/ui_context.h"

namespace ui {

void ItemList::ShowTiles(std::size_t count) {
    while (itemViews_.size() < count) {
        auto& tile = Views::Current().Create<ItemView>(Owner());
        auto* room = tile.Owner().Get<LayoutElement>();
        if (!room) room = &tile.Owner().Add<LayoutElement>();
        // With a tileSize of 140 a tile may be squeezed to a width of 70, but its height stays at
        // 140 or more. The size is read only when a tile is made, so a later change doesn't reach
        // tiles that exist.
        room->SetMinWidth(tileSize / 2);
        room->SetPreferredWidth(tileSize);
        room->SetMinHeight(tileSize);
        room->SetPreferredHeight(tileSize);
        for (const Axis axis : Axes) tile.Box().FollowContent(axis);
        tile.SetInteractable(isInteractable_);
        // Bound once for the life of the tile: the item is asked for at the click, so refilling
        // the tile needs no new binding.
        tile.OnClick().Bind([this, &tile] { NotifyItemPressed(tile.GetItem()); });
        itemViews_.emplace_back(&tile);
    }
    // Surplus tiles are only hidden. They keep their last item until they are filled again.
    for (std::size_t i = 0; i < itemViews_.size(); ++i) itemViews_[i]->SetVisible(i < count);
}

void ItemList::Show(const metagame::ListedItems& items, ITipShower& tips, ItemViewConfig flags) {
    ShowTiles(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) itemViews_[i]->Show(items[i], tips, flags);
}

namespace {

metagame::ListedItems ToItems(const std::vector<metagame::Reward>& rewards, UIContext& context, bool isOwed) {
    const metagame::RewardEnricher enricher(context.Provider());
    metagame::ListedItems items;
    for (const metagame::Reward& reward : rewards) {
        // Each reward is converted on its own, so that an unknown one is logged and skipped while
        // the others are still shown.
        try {
            // What is owed passes without the availability check.
            for (auto& item : enricher.ToItems({reward}, {.ApplyAvailabilityChecker = !isOwed}))
                items.push_back(std::move(item));
        } catch (const std::out_of_range& unknown) {
            LogError("A reward can't be shown: {}", unknown.what());
        }
    }
    return items;
}

bool IsHero(const std::shared_ptr<metagame::IItem>& item) {
    return item->Category() == metagame::Categories::Hero;
}

}  // namespace

void ItemList::Show(const std::vector<metagame::Reward>& rewards, UIContext& context, ItemViewConfig flags) {
    Show(ToItems(rewards, context, false), context.TipShower(), flags);
}

// The tick comes from the IsSelected flag, which ItemView::Setup turns into the selected look.
void ItemList::ShowPrizes(const std::vector<metagame::Reward>& rewards, UIContext& context, bool areReceived) {
    Show(rewards, context,
         ItemViewConfig::HideNewIcon | (areReceived ? ItemViewConfig::IsSelected : ItemViewConfig::None));
}

std::size_t ItemList::ShowOwed(const std::vector<metagame::Reward>& rewards, UIContext& context, std::size_t most) {
    metagame::ListedItems items;
    for (auto& item : ToItems(rewards, context, true)) {
        // Two rewards of one category and type become one tile: 100 and 50 show as 150. Heroes are
        // not merged, so each keeps its own tile.
        const auto same = IsHero(item) ? nullptr : metagame::FindItem(items, item->Category(), item->Type());
        same ? same->SetAmount(same->Amount() + item->Amount()) : items.push_back(std::move(item));
    }
    // Done before the cut, so that heroes are the last to be left out. Being stable, it keeps the
    // given order among the heroes and among the rest.
    std::ranges::stable_partition(items, IsHero);
    // With 7 items and a `most` of 5, 7 - 5 = 2 are left out and 5 remain. With fewer items than
    // `most` the result is 0.
    const std::size_t leftOut = items.size() - std::min(items.size(), most);
    items.resize(items.size() - leftOut);
    Show(items, context.TipShower());
    return leftOut;
}

void ItemList::SetItems(const metagame::ListedItems& items, TipRegister& tipRegister, ItemViewConfig flags) {
    static constexpr std::string_view Titled[] = {"soft", "hard", "hero-exp", "currency_guild_coin", "exp"};
    ShowTiles(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Setup has to come first, because SetTipRegister describes the item that the tile holds
        // at that moment. No press callback is given, since the register provides the tips.
        itemViews_[i]->Setup(items[i], {}, {}, flags);
        itemViews_[i]->SetTipRegister(tipRegister, Titled);
    }
}

void ItemList::NotifyItemPressed(ItemView::Item item) const {
    // Calls a copy, so that the callback may replace itself through SetItemPressedCallback while
    // it runs.
    if (const auto pressed = itemPressed_) pressed(std::move(item));
}

void ItemList::SetItemsInteractable(bool isInteractable) {
    // Remembered for the tiles that ShowTiles makes later.
    isInteractable_ = isInteractable;
    for (const auto& tile : itemViews_) tile->SetInteractable(isInteractable);
}

void ItemList::EditItemView(int index, const std::function<void(ItemView&)>& callback) const {
    // The bound is the size of the pool, not the number of items shown, so a hidden tile can be
    // edited too.
    if (callback && index >= 0 && index < std::ssize(itemViews_))
        callback(*itemViews_[static_cast<std::size_t>(index)]);
}

void ItemList::EditItemViews(const std::function<void(int, ItemView&)>& callback) const {
    // Unlike EditItemView, this doesn't test the callback, which must not be empty once there are
    // tiles.
    for (int index = 0; const auto& tile : itemViews_) callback(index++, *tile);
}

ELEMENT(ItemList, Widget, tileSize)

}  // namespace ui
