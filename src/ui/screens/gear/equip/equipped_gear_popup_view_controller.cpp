/*
 * Shows one worn piece of gear, found by its id, and lets the player take it off, swap it or
 * enhance it. Setup stores the id and draws; after that the gear cache observer redraws, so gear_
 * is the piece as last found in the cache. Taking it off, or a change confirmed in the equip
 * popup, answers true to whoever asked, while enhancing ends in a plain close.
 */
#include "ui/screens/gear/equip/equipped_gear_popup_view_controller.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/enhance/gear_enhancement_view_controller.h"
#include "ui/screens/gear/equip/equip_gear_popup_view_controller.h"
#include "ui/screens/gear/screens.h"
#include "ui/screens/heroes/common/hero_notices.h"

namespace ui {

ELEMENT(EquippedGearPopupView, CanvasView, gearDetailsView, removeGearButton, changeGearButton, enhanceGearButton,
        trialInfoButton, equipContainer, trialContainer)
SCREEN(EquippedGearPopupViewController, "EquippedGearPopupView")

EquippedGearPopupViewController::EquippedGearPopupViewController(EquippedGearPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.removeGearButton, &EquippedGearPopupViewController::Remove);
    OnClick(view.changeGearButton, &EquippedGearPopupViewController::Change);
    OnClick(view.enhanceGearButton, &EquippedGearPopupViewController::Enhance);
    OnClick(view.trialInfoButton, [notices = &AddComponent<HeroNotices>()] { return notices->ShowTrialHeroInfo(); });
    AddCacheObserverCallback(Provider().GearCache(), &EquippedGearPopupViewController::UpdateView);
}

void EquippedGearPopupViewController::Setup(std::string gearId) {
    gearId_ = std::move(gearId);
    UpdateView();
}

void EquippedGearPopupViewController::UpdateView() {
    const metagame::GearPtr gear = Provider().GearCache().GetGear(gearId_);
    // When the cache no longer has the id, the popup closes and gear_ keeps the last piece that
    // was found.
    if (!gear) return Close();
    gear_ = gear;
    view_->gearDetailsView->Setup(gear, TipRegister(), Provider().ConfigCache().GearConfig());
    // A piece with a MaxLevel of 0 has no levels to gain, so it gets no enhance button.
    view_->enhanceGearButton->SetVisible(gear->MaxLevel() > 0);
    view_->enhanceGearButton->SetNotificationBadgeType(metagame::BadgeType::CanEnhanceGear, gearId_);
    view_->trialContainer->SetActive(gear->IsTrial());
    view_->equipContainer->SetActive(!gear->IsTrial());
}

void EquippedGearPopupViewController::Remove() {
    // A copy, so that the id doesn't depend on gear_, which UpdateView replaces when the cache
    // changes.
    const std::string heroId = gear_->HeroId();
    Provider().GearClient().RemoveGear(heroId, gearId_);
    Answer(true);
}

Task<> EquippedGearPopupViewController::Change() {
    const auto busy = BeBusy();
    const auto popup = co_await CreateEquipGearPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(gear_->HeroId(), gear_->Slot());
    const bool changed = co_await Ask(popup);
    // On a false answer this popup stays open with the same piece.
    if (changed) Answer(true);
}

Task<> EquippedGearPopupViewController::Enhance() {
    const auto busy = BeBusy();
    const auto forge = co_await CreateGearEnhancementViewController(Factory(), DismissCancellationToken());
    forge->SetupGear(gearId_);
    co_await PresentStackFullScreen(forge);
    co_await forge->WaitDismiss();
    Close();
}

void EquippedGearPopupViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    // While Change or Enhance runs, another screen may lie on top, so the guide doesn't point at
    // this button then.
    if (IsGearEnhanceStep(step) && !IsBusy())
        guide.Run({{.Lock = 0.35f, .At = view_->enhanceGearButton, .Dark = Dark::Block, .Hand = Hand::Tap}});
}

}  // namespace ui
