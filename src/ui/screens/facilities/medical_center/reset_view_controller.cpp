/*
 * Lets the player pick one hero from a filtered box, see what a reset brings and carry it out. The
 * choice lives in heroId_, and Draw derives the rest of the screen from it and the caches.
 * SelectHero and RemoveHero change the id and the box's selection together and then call Draw,
 * which also runs when heroes or currencies change. ResetHero hands the work to HeroResetFlow and
 * clears the choice before the outcome is shown.
 */
#include "ui/screens/facilities/medical_center/reset_view_controller.h"

#include <fmt/format.h>

#include <algorithm>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/medical_center/medical_center_view_controller.h"
#include "ui/screens/facilities/medical_center/reset_hero_helper.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/heroes/common/owned_heroes.h"

namespace ui {

ELEMENT(ResetView, CanvasView, heroesBoxView, factionFilterView, resetMessage, withHeroContainer, hero3d, cashBack,
        costInfo, capacityText, heroLevelText, heroButton, infoButton, resetButton)
SCREEN(ResetViewController, "ResetView")

namespace {

// The cast is unchecked, so this filter fits only a box whose source gives heroes, as
// FollowOwnedHeroes does here.
class HeroResetFilter final : public metagame::IItemFilter {
public:
    bool IsVisible(const metagame::IItem& item) const override {
        return static_cast<const metagame::Hero&>(item).CanReset();
    }
};

}  // namespace

ResetViewController::ResetViewController(ResetView& view, UIContext& context)
    : TabViewController(view, context),
      box_(AddComponent<ItemBoxViewController>(
          *view.heroesBoxView, nullptr,
          ItemSource{.Getter = FollowOwnedHeroes(*this),
                     .Filter = AllOf({std::make_shared<HeroResetFilter>(), view.factionFilterView->HeroFilter()}),
                     .Sorter = metagame::HeroSorterByRarityAndBaseLevel},
          ItemViewConfig::ShowLevel | ItemViewConfig::HideNewIcon)),
      resetFlow_(AddComponent<HeroResetFlow>()) {
    Listen(box_.ItemPressed, &ResetViewController::SelectHero);
    OnClick(view.heroButton, &ResetViewController::RemoveHero);
    OnClick(view.resetButton, &ResetViewController::ResetHero);
    OnClick(view.infoButton, &ResetViewController::ShowInfoPopup);
    // Both caches matter to Draw: heroes change the count and may end the choice, currencies
    // decide whether the button can be pressed.
    AddCacheObserverCallback(Provider().HeroCache(), &ResetViewController::Draw);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &ResetViewController::Draw);
}

std::string ResetViewController::Name() const {
    return foundation::Localize("tab_reset_hero");
}

void ResetViewController::PresentImplementation() {
    view_->factionFilterView->Setup();
    // Each time the tab is presented it starts with nobody chosen, and this also does the first
    // Draw.
    RemoveHero();
}

// A press on the chosen hero takes it out again. A press on another one while the place is taken
// only shows a tip, so the player has to clear the place first.
void ResetViewController::SelectHero(const ItemPressedInfo& pressed) {
    if (pressed.IsSelected) return RemoveHero();
    if (!heroId_.empty()) return Tips().ShowAlertMessageTip("cant_select_multiple_heroes");
    heroId_ = pressed.Item->Id();
    box_.SelectItem(*pressed.Item, false);
    Draw();
}

void ResetViewController::RemoveHero() {
    heroId_.clear();
    box_.UnselectAllItems();
    Draw();
}

void ResetViewController::Draw() {
    const metagame::HeroPtr hero = Provider().HeroCache().GetHero(heroId_);
    // The chosen hero may have gone or been reset elsewhere. RemoveHero clears the id and calls
    // Draw again; with the id empty this test fails, so it doesn't loop.
    if (!heroId_.empty() && (!hero || !hero->CanReset())) return RemoveHero();

    const metagame::HeroList& heroes = Provider().HeroCache().GetAllHeroes();
    // Heroes that can be reset out of all owned: 12 of 80 gives "12/80". The faction filter has no
    // effect on it.
    view_->capacityText->SetText(
        fmt::format("{}/{}", std::ranges::count_if(heroes, &metagame::Hero::CanReset), heroes.size()));
    view_->resetMessage->SetActive(!hero);
    view_->withHeroContainer->SetActive(hero != nullptr);
    view_->resetButton->SetInteractable(hero && ResetHeroHelper::CanPay(Provider()));
    // The price, model, level and cash back need a hero, so drawing ends here without one.
    if (!hero) return view_->costInfo->SetVisible(false);

    resetFlow_.ShowCost(*view_->costInfo);
    view_->hero3d->Set3dAsset(ToHeroUIAssetName(*hero));
    view_->heroLevelText->SetKey("level_indicator", hero->BaseLevel());
    view_->cashBack->Show(ResetHeroHelper::CashBackAllItems(hero, Provider()), Tips());
}

Task<> ResetViewController::ResetHero() {
    const auto busy = BeBusy();
    if (!busy) co_return;
    // A copy is needed because RemoveHero empties heroId_ before ShowOutcome asks for the id.
    const std::string heroId = heroId_;
    const Task<metagame::ListedItems> reset = resetFlow_.Reset(heroId);
    const metagame::ListedItems returned = co_await reset;
    if (returned.empty()) co_return;
    // Done before the outcome, so that the screen behind the popups no longer offers the hero.
    // After a refusal the choice stays, and the player can try again.
    RemoveHero();
    const Task<> shown = resetFlow_.ShowOutcome(heroId, returned);
    co_await shown;
}

Task<> ResetViewController::ShowInfoPopup() {
    const auto popup = co_await CreateInfoPopupViewController(Factory(), DismissCancellationToken());
    const metagame::MetagameConfigCache& configs = Provider().ConfigCache();
    // The explanation names the stage that the price is tied to; if the config has no such stage,
    // a general text takes its place.
    const auto* lastFreeStage = configs.StagesConfig().GetStageConfig(battle::MatchType::Campaign,
                                                                      configs.HeroConfig().Reset.UnlockCostStageId);
    popup->AddTabInfo("reset_hero", lastFreeStage
                                        ? foundation::Localize("reset_hero_explanation", lastFreeStage->StageCode())
                                        : foundation::Localize("reset_hero_prompt"));
    co_await PresentStackPopup(popup);
}

// The guide's retire steps can reach the player on this tab, so it points at the button of the
// neighbouring one. Other steps are ignored, and so is a holder that isn't the medical center, as
// only that one has the button.
void ResetViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::AutoRetire && step != OnboardingStep::AutoRetire2) return;
    const auto* center = dynamic_cast<MedicalCenterViewController*>(TabHolderVC());
    if (!center) return;
    guide.Run({{.Lock = 0.4f, .At = center->RetireTabButton(), .Hand = Hand::Tap, .Report = "RetireStarButton"}});
}

}  // namespace ui
