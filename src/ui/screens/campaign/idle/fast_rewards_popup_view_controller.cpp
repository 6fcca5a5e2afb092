/*
 * Shows the offer with its price, uses left and countdown, and collects when the button is
 * pressed. Changes in the timer or currency cache redraw it, since both decide whether the button
 * works. The view's tick refreshes the countdown, and redraws the rest only when that jumps up.
 */
#include "ui/screens/campaign/idle/fast_rewards_popup_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/constants/ui_assets.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/progression/timer/metagame_timer_client.h"
#include "metagame/progression/timer/metagame_timer_config.h"
#include "ui/components/buttons/price_button.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(FastRewardsPopupView, CanvasView, collectButton, timerValue, descriptionLabel, usesLeftLabel)
SCREEN(FastRewardsPopupViewController, "FastRewardsPopupView")

FastRewardsPopupViewController::FastRewardsPopupViewController(FastRewardsPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.collectButton, &FastRewardsPopupViewController::Collect);
    AddCacheObserverCallback(Provider().TimerCache(), &FastRewardsPopupViewController::Draw);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &FastRewardsPopupViewController::Draw);
}

void FastRewardsPopupViewController::PresentImplementation() {
    Listen(view_->Tick, &FastRewardsPopupViewController::Tick);
    // The countdown rises from 0, as at a reset: everything is drawn.
    Tick();
}

void FastRewardsPopupViewController::Draw() {
    const metagame::MetagameTimerConfig& config = Provider().ConfigCache().TimerConfig();
    const metagame::MetagameTimerCache& timer = Provider().TimerCache();
    const std::int32_t usesLeft = std::max(timer.FastRewardUsesLeft(), 0);
    // The price depends on the uses already made. With none left it is not looked up, and 0 leads
    // to the empty label below.
    const std::int32_t cost = usesLeft > 0 ? config.FastRewards.GetCost(timer.FastRewardUses()) : 0;
    const std::int64_t balance = Provider().CurrenciesCache().Hard();
    // Turns the configured length into the unit of the text: 120 becomes 2.
    view_->descriptionLabel->SetParams(config.FastRewardsDuration / 60);
    view_->usesLeftLabel->SetParams(usesLeft);
    view_->collectButton->SetInteractable(usesLeft > 0 && balance >= cost);
    if (cost > 0) {
        view_->collectButton->SetPrice(metagame::UIAssets::GetIcon(metagame::Currencies::Hard), cost, balance);
    } else {
        view_->collectButton->SetPriceText(usesLeft > 0 ? "fast_rewards_free" : "");
    }
}

void FastRewardsPopupViewController::Tick() {
    const std::int32_t untilReset = Provider().TimerCache().GetResetTimer();
    view_->timerValue->SetParams(foundation::ToTimer(untilReset));
    // The old value is compared with the new: 100 to 99 is ordinary counting, while 1 to 86400 is
    // a reset, after which the uses and price must be drawn again.
    if (std::exchange(lastResetTimer_, untilReset) < untilReset) Draw();
}

Task<> FastRewardsPopupViewController::Collect() {
    // Held in a local so that it lasts through the wait, until the coroutine ends.
    const auto busy = BeBusy();
    const auto collecting = Call(Provider().TimerClient().CollectFastRewards());
    const metagame::RewardsOutput rewards = co_await collecting;
    // Before the rewards' own popup comes, which would go with this one.
    if (Provider().TimerCache().FastRewardUsesLeft() < 1) Close();
    Rewards().Play(rewards);
}

}  // namespace ui
