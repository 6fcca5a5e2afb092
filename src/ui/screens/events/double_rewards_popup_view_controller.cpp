/*
 * Runs the popup that announces doubled rewards and leads to the mode that pays them. Setup stores
 * the event and fills in texts and pictures; it has to come before the popup is presented, because
 * presenting marks that event as visited and starts its countdown. Go reads the kind of the stored
 * event, checks that the mode is unlocked and opens it above the hub's Compete tab.
 */
#include "ui/screens/events/double_rewards_popup_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/log.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/bounties/screens.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/events/event_look.h"
#include "ui/screens/events/event_visit.h"
#include "ui/screens/events/screens.h"

namespace ui {

ELEMENT(DoubleRewardsPopupView, CanvasView, eventTitle, eventDescription, eventDuration, banner, go)
SCREEN(DoubleRewardsPopupViewController, "DoubleRewardsPopupView")

DoubleRewardsPopupViewController::DoubleRewardsPopupViewController(DoubleRewardsPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.go, &DoubleRewardsPopupViewController::Go);
}

void DoubleRewardsPopupViewController::Setup(metagame::PlayerEvent playerEvent) {
    playerEvent_ = std::move(playerEvent);
    const EventLook& look = LookOfEvent(playerEvent_.Kind());
    view_->eventTitle->SetKey(playerEvent_.GetNameLocalizationKey());
    view_->eventDescription->SetKey(playerEvent_.GetDescriptionLocalizationKey());
    view_->banner->SetSpriteKey(look.Banner);
    // The ribbon is no field of the view: it is found as a picture among the title's parents, so
    // the title has to stay inside it.
    view_->eventTitle->Owner().GetInParents<Picture>()->SetSpriteKey(look.Ribbon);
}

void DoubleRewardsPopupViewController::PresentImplementation() {
    // Without an event the popup closes before the opening is reported or anything is marked as
    // visited.
    if (playerEvent_.Id.empty()) return Close();
    analytics::AnalyticsWrapper::OpenView("DoubleRewardsPopupView");
    MarkEventVisited(Provider(), playerEvent_);
    Listen(view_->Tick, &DoubleRewardsPopupViewController::ShowDuration);
    // Shows the time at once instead of leaving the text empty until the first tick.
    ShowDuration();
}

void DoubleRewardsPopupViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView("DoubleRewardsPopupView");
}

void DoubleRewardsPopupViewController::ShowDuration() {
    const std::int64_t left = playerEvent_.EventEnd - Provider().SafeClock().Now();
    // With exactly 0 seconds left the timer is still shown; from -1 on the event counts as
    // finished.
    if (left < 0) return view_->eventDuration->SetKey("event_finished");
    view_->eventDuration->SetKey("event_duration_n", foundation::ToTimer(left));
}

Task<> DoubleRewardsPopupViewController::Go() {
    const std::string kind = playerEvent_.Kind();
    const bool toBounties = kind == metagame::PlayerEvents::Kind::DoubleBountyRewards;
    // Any other kind is logged and the popup stays open, so below this line "not bounties" means
    // the gauntlet.
    if (!toBounties && kind != metagame::PlayerEvents::Kind::DoubleGauntletRewards)
        co_return LogError("Unhandled go to event kind: {}", kind);
    const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    std::string lockText;
    // Only the flag of the chosen mode is asked. It fills lockText, which is shown as a tip when
    // the mode is closed.
    if (!(toBounties ? flags.IsBountiesEnabled(lockText) : flags.IsGauntletEnabled(lockText)))
        co_return Tips().ShowAlertMessageTip(lockText);

    // Both branches are wrapped in the same type, since the conditional needs one common type for
    // two different screens.
    const ScreenTask<> making = toBounties ? ScreenTask<>(CreateBountiesViewController(Factory()))
                                           : ScreenTask<>(CreateGauntletViewController(Factory()));
    const ScreenPtr<> mode = co_await making;
    co_await Wireframe().PresentMainHub(MainHubTab::Compete, mode);
}

}  // namespace ui
