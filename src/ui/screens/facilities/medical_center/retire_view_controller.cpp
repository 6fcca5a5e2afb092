/*
 * Gathers common heroes into a selection and trades them for what they give back. Taps in the
 * list, taps on the slots and the auto select button change selection_ alone;
 * UpdateViewWithSelectedHeroes then drops whoever no longer qualifies and redraws the list's
 * marks, the slots and the button from it. The hero cache's observer runs the same method, so the
 * selection also follows changes from elsewhere. RetireHeroes puts its questions first and checks
 * the selection again before it calls the client.
 */
#include "ui/screens/facilities/medical_center/retire_view_controller.h"

#include <fmt/format.h>

#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/heroes/common/owned_heroes.h"
#include "ui/screens/popups/items/item_confirmation_popups.h"
#include "ui/screens/popups/screens.h"

namespace ui {

ELEMENT(RetireView, CanvasView, heroesBoxView, factionFilterView, retireMessage, retireSlotsParent, retireSlots,
        capacityText, autoRetireToggleButton, retireButton, autoSelectButton, infoButton)
SCREEN(RetireViewController, "RetireView")

RetireViewController::RetireViewController(RetireView& view, UIContext& context)
    : TabViewController(view, context),
      mayRetire_(AllOf({std::make_shared<metagame::HeroFilterByNotTrial>(),
                        std::make_shared<metagame::HeroFilterGetOnlyRarityCommon>(),
                        std::make_shared<metagame::HeroFilterAllButLastDeck>(Provider())})),
      box_(AddComponent<ItemBoxViewController>(
          *view.heroesBoxView, nullptr,
          ItemSource{.Getter = FollowOwnedHeroes(*this),
                     .Filter = AllOf({mayRetire_, view.factionFilterView->HeroFilter()}),
                     .Sorter = metagame::HeroPowerSorter},
          ItemViewConfig::ShowLevel | ItemViewConfig::HideNewIcon)),
      notices_(AddComponent<HeroNotices>()) {
    AddComponent<InfoButtonVcComponent>(*view.infoButton, "retire_hero",
                                        InfoButtonVcComponent::Keys{"retire_hero_explanation"});
    // The press tells how the hero was marked before it. Nothing is marked here: the marks are set
    // anew from selection_ once it has changed.
    Listen(box_.ItemPressed, [this](const ItemPressedInfo& pressed) {
        if (pressed.IsSelected) return Unselect(pressed.Item->Id());
        Select({pressed.Item});
    });
    // Both the figures and the auto select button depend on the filtered list, so they follow the
    // box's updates.
    Listen(box_.ItemsUpdated, &RetireViewController::UpdateViewCapacity);
    // Slot i shows the hero chosen as number i, so its index leads back to the id. The check
    // covers a slot that has no hero behind it.
    for (std::size_t i = 0; i < view.retireSlots.size(); ++i) {
        OnClick(view.retireSlots[i], [this, i] {
            if (i < selection_.Ids().size()) Unselect(selection_.Ids()[i]);
        });
    }
    // Offers the whole filtered list in its sorted order; those already chosen are skipped. With 3
    // chosen and 30 owned, the first 9 others are added, up to the limit of 12.
    OnClick(view.autoSelectButton, [this] { Select(box_.Items()); });
    OnClick(view.retireButton, &RetireViewController::RetireHeroes);
    Listen(view.autoRetireToggleButton->OnToggle(), [this](bool isOn) { Provider().HeroClient().SetAutoRetire(isOn); });
    AddCacheObserverCallback(Provider().HeroCache(), &RetireViewController::UpdateViewWithSelectedHeroes);
    AddCacheObserverCallback(Provider().PlayerCache(), &RetireViewController::UpdateViewAutoRetireToggleState);
}

std::string RetireViewController::Name() const {
    return foundation::Localize("tab_retire_hero");
}

void RetireViewController::PresentImplementation() {
    view_->factionFilterView->Setup();
    UpdateViewWithSelectedHeroes();
    UpdateViewAutoRetireToggleState();
}

void RetireViewController::Select(const metagame::ListedItems& heroes) {
    std::vector<std::string> ids;
    for (const auto& hero : heroes) ids.push_back(hero->Id());
    // With 8 heroes owned, 3 may be chosen, since 5 have to stay: a fourth meets 8 <= 3 + 5 and
    // brings the tip. When at least one of several fits, that counts as success and no tip
    // appears.
    if (!selection_.Add(ids, Provider().HeroCache().Count()))
        return Tips().ShowAlertMessageTip("cant_retire_by_number_of_heroes");
    UpdateViewWithSelectedHeroes();
}

// The id comes by value because a slot passes a string out of the selection itself. A reference to
// it would change its content while the erasing moves the strings up.
void RetireViewController::Unselect(std::string heroId) {
    selection_.RemoveIf([&](const std::string& id) { return id == heroId; });
    UpdateViewWithSelectedHeroes();
}

void RetireViewController::UpdateViewWithSelectedHeroes() {
    const metagame::MetagameHeroCache& owned = Provider().HeroCache();
    // Whoever is gone or barred goes first, so that the limit below cuts only those who could
    // still retire. It also makes sure that the lookups further down find a hero for each id.
    selection_.RemoveIf([&](const std::string& id) {
        const metagame::HeroPtr hero = owned.GetHero(id);
        return !hero || !mayRetire_->IsVisible(*hero);
    });
    // Cuts from the end, so the earliest choices stay. With 10 heroes owned, 5 may remain chosen;
    // with 3 owned, none.
    selection_.FitTo(owned.Count());

    const std::vector<std::string>& ids = selection_.Ids();
    // The box's updates are held back while the marks are rebuilt, and one update follows for all
    // of them.
    box_.SetUpdateItemsEnabled(false);
    box_.UnselectAllItems();
    for (const std::string& id : ids) box_.SelectItem(*owned.GetHero(id), false);
    box_.SetUpdateItemsEnabled(true);
    box_.UpdateItems();

    view_->retireMessage->SetActive(ids.empty());
    view_->retireSlotsParent->SetActive(!ids.empty());
    view_->retireButton->SetInteractable(!ids.empty());
    for (std::size_t i = 0; i < view_->retireSlots.size(); ++i) {
        view_->retireSlots[i]->SetVisible(i < ids.size());
        if (i >= ids.size()) continue;
        view_->retireSlots[i]->Setup(
            owned.GetHero(ids[i]), {}, {},
            ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
    }
}

void RetireViewController::UpdateViewCapacity() {
    // The first number counts the heroes that pass both filters, the second all in the cache: 7
    // listed out of 40 give "7/40".
    view_->capacityText->SetText(fmt::format("{}/{}", box_.Items().size(), Provider().HeroCache().Count()));
    view_->autoSelectButton->SetInteractable(!box_.Items().empty());
}

void RetireViewController::UpdateViewAutoRetireToggleState() {
    view_->autoRetireToggleButton->SetState(Provider().PlayerCache().AutoRetire());
}

Task<> RetireViewController::RetireHeroes() {
    const auto busy = BeBusy();
    // A copy, because selection_ can change during the waits below. It is also what the player's
    // consent is compared with.
    const std::vector<std::string> ids = selection_.Ids();
    if (!busy || ids.empty()) co_return;

    const Task<bool> question = notices_.CheckPitchWithout(ids);
    const bool acceptsPitch = co_await question;
    if (!acceptsPitch) co_return;

    // Lists what comes back for the confirmation: first the gear that the heroes wear, then the
    // currencies for all of them together.
    metagame::ListedItems resources;
    for (const std::string& id : ids) {
        for (const auto& gear : Provider().GearCache().GetHeroGears(id)) resources.push_back(gear);
    }
    for (const auto& currency : Provider().HeroCache().GetRetireCashBack(ids)) resources.push_back(currency.Clone());
    const auto popup = co_await CreateItemConfirmationPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup("resources_returned_label", resources, [asking = popup.Get()] { asking->Answer(); });
    const bool isSure = co_await Ask(popup);
    if (!isSure) co_return;

    // Heroes may have changed while the popups were open. If the refreshed selection differs from
    // the confirmed one, nobody retires and the player has to start again.
    UpdateViewWithSelectedHeroes();
    if (selection_.Ids() != ids) {
        Tips().ShowAlertMessageTip("gym_heroes_changed");
        co_return;
    }
    // Keeps the hero cache's observer from redrawing in the middle of the call, which is why the
    // update below is made by hand. It drops the retired ids, as the cache no longer knows them.
    const auto quiet = DisableCacheObserverForThisMethod();
    const metagame::ListedItems returned = Provider().HeroClient().Retire(ids);
    UpdateViewWithSelectedHeroes();
    Rewards().Play(returned);
}

void RetireViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::AutoRetire && step != OnboardingStep::AutoRetire2) return;
    // Not every player wants to lose common heroes, so knowing of the switch is enough.
    guide.Run({{.Complete = true,
                .At = view_->autoRetireToggleButton,
                .Hand = Hand::Tap,
                .Say = "onboarding_auto_retire_2",
                .Until = view_->autoRetireToggleButton->OnToggle()}});
}

}  // namespace ui
