#include "ui/screens/heroes/list/heroes_list_view_controller.h"

#include <fmt/format.h>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/common/owned_heroes.h"
#include "ui/screens/heroes/details/hero_details_view_controller.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/popups/spend/gems_offer.h"

namespace ui {

ELEMENT(HeroesListView, CanvasView, itemBoxView, factionFilterView, heroSlotsLabel, purchaseSlotsButton, bestHeroes)
SCREEN(HeroesListViewController, "HeroesListView")

HeroesListViewController::HeroesListViewController(HeroesListView& view, UIContext& context)
    : TabViewController(view, context),
      box_(AddComponent<ItemBoxViewController>(*view.itemBoxView, nullptr,
                                               ItemSource{.Getter = FollowOwnedHeroes(*this, ObserverType::Focus),
                                                          .Filter = view.factionFilterView->HeroFilter(),
                                                          .Sorter = metagame::HeroPowerSorter},
                                               ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel,
                                               metagame::BadgeType::HasHeroListViewNotification)),
      gemsOffer_(AddComponent<GemsOffer>()) {
    Listen(box_.ItemPressed, [this](const ItemPressedInfo& pressed) { return DisplayHeroDetails(pressed.Item->Id()); });
    Listen(box_.ItemsUpdated, &HeroesListViewController::ShowClub);
    OnClick(view.purchaseSlotsButton, &HeroesListViewController::AcquireSlots);
    // The server may refuse what was shown at once.
    AddCacheObserverCallback(Provider().CurrenciesCache(), &HeroesListViewController::ShowSlots);
}

std::string HeroesListViewController::Name() const {
    return foundation::Localize("tab_heroes_list");
}

void HeroesListViewController::FocusIn() {
    box_.UpdateItems();
}

void HeroesListViewController::ShowClub() {
    const metagame::HeroList& heroes = Provider().HeroCache().GetAllHeroes();
    ShowSlots();
    for (std::size_t i = 0; i < view_->bestHeroes.size(); ++i) {
        if (i < heroes.size())
            view_->bestHeroes[i]->Set3dAsset(ToHeroUIAssetName(*heroes[i]));
        else
            view_->bestHeroes[i]->ReleaseAsset();
    }
}

void HeroesListViewController::ShowSlots() {
    view_->heroSlotsLabel->SetText(
        fmt::format("{}/{}", Provider().HeroCache().Count(), Provider().CurrenciesCache().TotalHeroSlots()));
    view_->purchaseSlotsButton->SetVisible(
        Provider().ConfigCache().HeroConfig().HeroSlots.IsMoreForSale(Provider().CurrenciesCache().ExtraHeroSlots()));
}

Task<> HeroesListViewController::DisplayHeroDetails(std::string heroId) {
    const auto busy = BeBusy();
    if (!busy) co_return;
    const auto details = co_await CreateHeroDetailsViewController(Factory(), DismissCancellationToken());
    details->Setup(Provider().HeroCache().GetHero(heroId));
    // The order that the player saw, however the heroes grow meanwhile, without those that have left the club since.
    details->SetupPagination(
        [seen = box_.Items(), &club = Provider().HeroCache()](const metagame::Hero& hero, int offset) {
            metagame::ListedItems remaining = seen;
            std::erase_if(remaining, [&](const auto& item) { return !club.GetHero(item->Id()); });
            return GetHeroInList(remaining, hero, offset);
        });
    co_await PresentStackFullScreen(details);
}

Task<> HeroesListViewController::AcquireSlots() {
    const auto& slots = Provider().ConfigCache().HeroConfig().HeroSlots;
    const metagame::Currency price = slots.GetCost(Provider().CurrenciesCache().TotalExtraSlotsUpgrades());
    const std::string question =
        foundation::Localize("notice_acquire_hero_slots", price.Amount(), slots.SlotsIncrement);

    const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
    ViewController* asking = popup.Get();
    popup->Setup("notice", question, BackBehaviour::UseButton1,
                 ButtonData::TertiaryButton("btn_cancel", [asking] { asking->Answer(false); }),
                 ButtonData::PrimaryButton(
                     "btn_confirm", [asking] { asking->Answer(true); }, metagame::GetUIAssetKey(price),
                     std::to_string(price.Amount())));
    popup->ShowEmblem("extra_hero_slots");
    const bool sure = co_await Ask(popup);
    if (!sure) co_return;
    const bool canPay = co_await gemsOffer_.EnsureEnoughCurrencies(price);
    if (canPay) Provider().HeroClient().PurchaseHeroSlots();
}

}  // namespace ui
