/*
 * Shows one item in one of two panels: gear has its own, and everything else shares the other.
 * Setup picks the panel and keeps the item, so that the callback registered in the constructor can
 * renew the owned amount later.
 */
#include "ui/screens/popups/items/item_popup_view_controller.h"

#include <algorithm>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "ui/components/items/gear_details_view.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/items/item_details_view.h"

namespace ui {

namespace Categories = metagame::Categories;

ELEMENT(ItemPopupView, CanvasView, itemDetailsView, gearDetailsView)
SCREEN(ItemPopupViewController, "ItemPopupView")

ItemPopupViewController::ItemPopupViewController(ItemPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    KeepDrawn(*this, [this] {
        // There is no item until Setup has run. For gear this writes to the panel that is hidden.
        if (item_) view_->itemDetailsView->ShowOwned(GetOwnedAmount(*item_));
    });
}

void ItemPopupViewController::Setup(std::shared_ptr<metagame::IItem> item) {
    if (!item) return Close();
    item_ = item;
    const auto gear = std::dynamic_pointer_cast<metagame::Gear>(item);
    view_->gearDetailsView->SetVisible(gear != nullptr);
    view_->itemDetailsView->SetVisible(!gear);
    if (gear)
        view_->gearDetailsView->Setup(gear, TipRegister(), Provider().ConfigCache().GearConfig());
    else
        view_->itemDetailsView->Setup(item, GetOwnedAmount(*item));
}

void ItemPopupViewController::SetupGearSearchButton(std::function<void()> onSearchClicked) {
    view_->gearDetailsView->SetupSearchButton(std::move(onSearchClicked));
}

// What counts as owned depends on the category. Currencies give their amount, and heroes the
// number of entries with the same key, so three copies of one hero give 3. A season gives its
// score. A season that isn't found gives 0, as does every other category.
std::int64_t ItemPopupViewController::GetOwnedAmount(const metagame::IItem& item) const {
    if (item.Category() == Categories::Currency) return Provider().CurrenciesCache().GetCurrencyAmount(item.Type());
    if (item.Category() == Categories::Hero)
        return std::ranges::count(Provider().HeroCache().GetAllNotTrialHeroes(), item.Type(), &metagame::Hero::HeroKey);
    const auto season =
        item.Category() == Categories::Season ? Provider().SeasonsCache().GetSeason(item.Type()) : nullptr;
    return season ? season->Score : 0;
}

}  // namespace ui
