/*
 * Runs the bag screen: it lists currencies and unequipped gear in an item box, and opens a fitting
 * popup for the item that is pressed. Draw builds the list from the caches and puts it into
 * items_, the getter that the box was given in the constructor. It runs when the screen is
 * presented, when a tab is selected and when a cache it shows changes. Open picks the popup by the
 * item's type, and the elite choice card has a flow of its own that goes through a second popup.
 */
#include "ui/screens/popups/inventory/inventory_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "ui/components/display/state_view.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/popups/consume/item_consume_popups.h"
#include "ui/screens/popups/inventory/inventory_items.h"
#include "ui/screens/popups/items/item_usage_popup_view_controller.h"
#include "ui/screens/popups/screens.h"

namespace ui {

namespace {

namespace Currencies = metagame::Currencies;

// These are compared with the index that the tab bar reports, so they must follow the order of its
// tabs.
constexpr int GearTab = 0, AllTab = 1;

// The summon that a shard or a card pays for has its name.
std::string SummonOf(const std::string& currencyType) {
    // Cuts the first nine characters without looking at them: "currency_abc" becomes "abc". The
    // type must therefore begin with that prefix, and substr throws on one shorter than it.
    return currencyType.substr(std::string_view("currency_").size());
}

}  // namespace

ELEMENT(InventoryView, CanvasView, tabBarView, itemBoxView, state)
SCREEN(InventoryViewController, "InventoryView")

InventoryViewController::InventoryViewController(InventoryView& view, UIContext& context)
    : ViewControllerOf(view, context), items_(std::make_shared<metagame::ListItemGetter>()) {
    auto& box = AddComponent<ItemBoxViewController>(*view.itemBoxView, nullptr, ItemSource{.Getter = items_},
                                                    ItemViewConfig::None, metagame::BadgeType::ItemButton);
    Listen(box.ItemPressed, [this](const ItemPressedInfo& pressed) { return Open(pressed.Item); });

    // The tab is selected before the listener is added, so this choice doesn't draw through it;
    // PresentImplementation makes the first draw.
    view.tabBarView->SelectTab(AllTab);
    Listen(view.tabBarView->TabSelected, [this] {
        Draw();
        // Only a change of tab goes back to the top. The cache callbacks below call Draw alone,
        // without this reset.
        view_->itemBoxView->scrollerGrid->ResetScrollPosition();
    });

    AddCacheObserverCallback(Provider().GearCache(), &InventoryViewController::Draw);
    AddCacheObserverCallback(Provider().CurrenciesCache(), [this] {
        // The gear tab shows no currencies, so a change in them needs no redraw there.
        if (!ShowsOnlyGear()) Draw();
    });
}

bool InventoryViewController::ShowsOnlyGear() const {
    return view_->tabBarView->SelectedTabIndex() == GearTab;
}

void InventoryViewController::Draw() {
    metagame::ListedItems items;
    if (!ShowsOnlyGear()) {
        items = ListInventoryCurrencies(Provider().CurrenciesCache().GetAllCurrencies(),
                                        Provider().ConfigCache().TimeConsumableConfig());
    }
    // Gear is on both tabs; on the one for everything it follows the currencies.
    for (auto& gear : ListInventoryGear(Provider().GearCache().GetUnequippedGears())) items.push_back(std::move(gear));

    if (items.empty())
        view_->state->ShowEmpty(ShowsOnlyGear() ? "inventory_no_gear" : "inventory_empty");
    else
        view_->state->Hide();
    items_->SetItems(std::move(items));
}

// The arguments are taken by value, so the coroutine owns copies of them. Open passes `type`, a
// reference that ends when Open returns, which may be long before the popup has been made.
template <class Popup, class... Args>
Task<> InventoryViewController::ShowPopup(ScreenTask<Popup> made, Args... args) {
    const ScreenPtr<Popup> popup = co_await made;
    popup->Setup(args...);
    co_await PresentStackPopup(popup);
}

// This is no coroutine itself: it hands back the task of the popup it chose. The first match wins,
// and the store's config is asked only after the types with a popup of their own. A type that
// nothing claims gets a tip and a finished task.
Task<> InventoryViewController::Open(std::shared_ptr<metagame::IItem> item) {
    const std::string& type = item->Type();
    const CancellationToken token = DismissCancellationToken();
    const bool isShard =
        Currencies::IsShardHero(type) || type == Currencies::ShardRare || type == Currencies::ShardElite;

    if (Currencies::IsTimeConsumable(type))
        return ShowPopup(CreateTimeConsumableItemViewController(Factory(), token), type);
    if (isShard || Currencies::IsSummonCardWithFaction(type))
        return ShowPopup(CreateItemConsumeShardViewController(Factory(), token), SummonOf(type), isShard);
    if (type == Currencies::SummonCardEliteChoice) return ShowEliteChoiceCard();
    if (Provider().ConfigCache().StoreConfig().GetConsumeItemConfig(type))
        return ShowPopup(CreateItemConsumeCurrencyPopupViewController(Factory(), token), type);

    Tips().ShowItemPopupTip(std::move(item));
    return DoneTask();
}

Task<> InventoryViewController::ShowEliteChoiceCard() {
    const auto popup = co_await CreateItemUsagePopupViewController(Factory(), DismissCancellationToken());
    // The popup gets a clone of the cards, so its count doesn't follow the cache;
    // UseEliteChoiceCard hands it a new one after each choice.
    popup->Setup(Provider().CurrenciesCache().GetCurrencyByType(Currencies::SummonCardEliteChoice).Clone(),
                 Guard([this, usage = &*popup] { return UseEliteChoiceCard(usage); }));
    co_await PresentStackPopup(popup);
}

Task<> InventoryViewController::UseEliteChoiceCard(ItemUsagePopupViewController* usage) {
    // The hold lasts until this coroutine ends, so `usage` can still be used after the waits
    // below, even if it has been dismissed meanwhile.
    const Hold usageStays = usage->KeepAlive();
    const ScreenPtr<> choice =
        co_await CreateTransferChoicePopupViewController(Factory(), usage->DismissCancellationToken());
    co_await PresentStackPopup(choice);
    co_await choice->WaitDismiss();

    // Read only after the choice is dismissed, so that it has the amount left by then. With 2
    // cards left the usage popup shows 2 and can be used again; with 0 it closes.
    const metagame::Currency& cards = Provider().CurrenciesCache().GetCurrencyByType(Currencies::SummonCardEliteChoice);
    if (cards.Amount() < 1)
        usage->Close();
    else
        usage->UpdateItem(cards.Clone());
}

}  // namespace ui
