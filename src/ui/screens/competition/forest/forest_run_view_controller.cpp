/*
 * Keeps the forest map in step with the player and shooter caches and leads from its clicks to
 * rewards, tips and battles. UpdateView gathers the stages, their stars and the cloud's message
 * and hands them to the view as a whole. It runs with a scroll when the map is presented, and on
 * cache changes without one. A click on a stage passes the lock, the campaign requirement and the
 * stage popup, in that order, before StartMatch takes over.
 */
#include "ui/screens/competition/forest/forest_run_view_controller.h"

#include <limits>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/shooter/metagame_shooter_client.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/forest/forest_run_stage_popup.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/competition/shared/locked_popup.h"

namespace ui {

SCREEN(ForestRunViewController, "ForestRunView")

ForestRunViewController::ForestRunViewController(ForestRunView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    AddComponent<InfoButtonVcComponent>(*view.infoButton, "forest_run",
                                        InfoButtonVcComponent::Keys{"forest_run_info_1", "forest_run_info_2",
                                                                    "forest_run_info_3", "forest_run_info_4"});
    OnClick(view.rewardButton, &ForestRunViewController::OnRewardButtonClicked);
    Listen(view.StageClicked, &ForestRunViewController::OnStageButtonClicked);
    // Redraws without scrolling, so that the map stays where the player left it.
    AddCacheObserverCallback(
        Provider().PlayerCache(), [this] { UpdateView(false); }, ObserverType::Focus);
    AddCacheObserverCallback(
        Provider().ShooterCache(), [this] { UpdateView(false); }, ObserverType::Focus);
}

void ForestRunViewController::PresentImplementation() {
    analytics::AnalyticsWrapper::OpenView("ForestRunView");
    UpdateView(true);
    // UpdateView has scrolled already; this repeats it a frame later and isn't waited for.
    ScrollWhenLaidOut().Forget();
}

// The list has its final height only when the safe area has been applied.
Task<> ForestRunViewController::ScrollWhenLaidOut() {
    co_await NextFrame(DismissCancellationToken());
    view_->ResetScrollPosition();
}

void ForestRunViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView("ForestRunView");
}

// A battle that has ended has said so before it left.
void ForestRunViewController::FocusIn() {
    // The map can also gain focus with no battle awaited, hence the test.
    if (battleEnd_) battleEnd_->SetCancelled();
}

void ForestRunViewController::UpdateView(bool resetScrollPosition) {
    const auto& configs = Provider().ConfigCache().StagesConfig();
    const auto* unmet = Provider().ShooterCache().TryGetNextStageRequirement();
    // Without an unmet requirement the limit is the largest int32, which no stage number exceeds.
    std::vector<ForestStage> stages =
        ListForestStages(configs, Provider().PlayerCache().ForestRunStageId(),
                         unmet ? unmet->ShooterStageNumber : std::numeric_limits<std::int32_t>::max());
    for (ForestStage& stage : stages) stage.Stars = Provider().ShooterCache().GetShooterStage(stage.StageId).Stars;
    // Stays empty when nothing is unmet, and the view then draws no cloud.
    std::string cloud;
    if (unmet)
        cloud = foundation::Localize("unlocks_after_complete_campaign_stage",
                                     configs.GetCampaignStage(unmet->CampaignStageId).StageCode());
    view_->Setup(std::move(stages), std::move(cloud), Provider().PlayerCache().ClubBadgeInfo());
    // Must follow Setup, as the target is worked out from the new list and row count.
    if (resetScrollPosition) view_->ResetScrollPosition();
    UpdateRewardButton();
}

void ForestRunViewController::UpdateRewardButton() {
    view_->rewardButton->Setup(Provider().ShooterCache().TotalStars(),
                               Provider().ShooterCache().GetNextStarsToUnlockRewards());
}

Task<> ForestRunViewController::OnRewardButtonClicked() {
    if (!Provider().ShooterCache().HasStarRewardToCollect())
        co_return co_await Flow().ForestRun().ShowStarProgressRewardListPopup("iconStar");
    // Collecting can change the observed cache, and the observer would then redraw the whole map.
    // Instead just the chest is brought up to date, before the rewards are waited for.
    const auto quiet = DisableCacheObserverForThisMethod();
    const Task<> shown = Flow().Reward().ShowRewards(Provider().ShooterClient().CollectStarRewards({}, {}));
    UpdateRewardButton();
    co_await WithToken(shown, DismissCancellationToken());
}

Task<> ForestRunViewController::OnStageButtonClicked(ForestStage stage) {
    // Held until the popup and the battle after it are over, so a second click meanwhile does
    // nothing.
    const auto busy = BeBusy();
    if (!busy) co_return;
    if (stage.Progress == ForestStage::State::Locked)
        co_return Tips().ShowAlertMessageTip("stage_locked_unlock_previous_one_first");

    // A stage that isn't locked on the trail can still wait for the campaign. These rules go by
    // StageNumber, while the popup and the stars go by StageId.
    const auto& rules = Provider().ConfigCache().ShooterConfig();
    if (!rules.IsStageAvailable(stage.StageNumber, Provider().PlayerCache().CampaignStageId())) {
        const auto& needed = Provider().ConfigCache().StagesConfig().GetCampaignStage(
            rules.GetCampaignStageIdToUnlockStage(stage.StageNumber));
        const Task<> told = ShowLockedPopup(
            *this, "locked", foundation::Localize("complete_stage_to_unlock", needed.Chapter, needed.Stage));
        co_return co_await told;
    }
    const auto popup = co_await CreateForestRunStagePopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(stage.StageId);
    const bool begins = co_await Ask(popup);
    if (begins) co_await StartMatch(stage);
}

void ForestRunViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::ForestRunUnlocked) return;
    // Looked up anew at each call, because the button is null while its row is out of sight; the
    // guide waits until it is there. Opening the stage popup completes the step.
    const auto first = [this] { return view_->FindStageButton(1); };
    guide.Run(
        {{.Until = [first] { return first() != nullptr; }}, {.At = first, .Hand = Hand::Tap, .Report = "StageButton"}});
}

}  // namespace ui
