/*
 * Shows one hero's level before and after a reset with what it brings back, and carries the reset
 * out through HeroResetFlow. Setup must come first, as it stores the hero's id and the callback
 * that ResetHero uses. A change in the currencies redraws only the price.
 */
#include "ui/screens/facilities/medical_center/reset_popup_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/medical_center/reset_hero_helper.h"

namespace ui {

ELEMENT(ResetPopupView, CanvasView, hero3d, heroCurrentLevelText, heroNextLevelText, cashBack, costInfo, confirmButton)
SCREEN(ResetPopupViewController, "ResetPopupView")

ResetPopupViewController::ResetPopupViewController(ResetPopupView& view, UIContext& context)
    : ViewControllerOf(view, context), resetFlow_(AddComponent<HeroResetFlow>()) {
    view.cashBack->Attach(*this, &Tips(), ItemViewConfig::HideNewIcon);
    OnClick(view.confirmButton, &ResetPopupViewController::ResetHero);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &ResetPopupViewController::UpdateViewCost);
}

// Without a hero the popup closes at once and the callback is not kept.
void ResetPopupViewController::Setup(metagame::HeroPtr hero, std::function<void()> onResetFinished) {
    if (!hero) return Close();
    heroId_ = hero->Id();
    onResetFinished_ = std::move(onResetFinished);
    view_->hero3d->Set3dAsset(ToHeroUIAssetName(*hero));
    view_->heroCurrentLevelText->SetKey("level_indicator", hero->BaseLevel());
    view_->heroNextLevelText->SetKey("level_indicator", 1);
    view_->cashBack->Show(ResetHeroHelper::CashBackAllItems(hero, Provider()));
    UpdateViewCost();
}

Task<> ResetPopupViewController::ResetHero() {
    const auto busy = BeBusy();
    if (!busy) co_return;
    // The button stays active when money is short, so the price is checked here before any
    // question is asked.
    if (!ResetHeroHelper::CanPay(Provider())) {
        Tips().ShowAlertMessageTip("not_enough_currency");
        co_return;
    }
    const Task<metagame::ListedItems> reset = resetFlow_.Reset(heroId_);
    const metagame::ListedItems returned = co_await reset;
    if (returned.empty()) co_return;

    // The follow-up in the arena case runs on this popup's dismiss token, so the popup closes only
    // afterwards. Otherwise it closes first and the rewards play without a popup of their own.
    if (ResetHeroHelper::DefendsInArena(heroId_, Provider())) {
        const Task<> shown = resetFlow_.ShowOutcome(heroId_, returned);
        co_await shown;
        Close();
    } else {
        Close();
        Rewards().Play(returned);
    }
    if (onResetFinished_) onResetFinished_();
}

}  // namespace ui
