/*
 * Shows the popup before the forest run, with one progress bar for stages and one for star chests.
 * Both bars are worked out anew from config and caches when the popup is presented and when the
 * player or shooter cache changes. From here the player goes on to the map or opens a list of
 * rewards for either bar.
 */
#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/forest/forest_run_map.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/onboarding/guide.h"
#include "ui/screens/popups/screens.h"

namespace ui {

class ForestRunEnterPopupView final : public CanvasView {
public:
    Ref<Button> playButton, starProgressButton, stageProgressButton;
    Ref<ProgressBarView> starProgressBar, stageProgressBar;
};
ELEMENT(ForestRunEnterPopupView, CanvasView, playButton, starProgressButton, stageProgressButton, starProgressBar,
        stageProgressBar)

// The forest's gate: how far the player has come, and what there is to win.
class ForestRunEnterPopupViewController final : public ViewControllerOf<ForestRunEnterPopupView>,
                                                public IOnboardingViewController {
public:
    // Two caches are observed because the bars draw on both: the stage reached comes from the
    // player's, the stars from the shooter's.
    ForestRunEnterPopupViewController(ForestRunEnterPopupView& view, UIContext& context)
        : ViewControllerOf(view, context) {
        using Self = ForestRunEnterPopupViewController;
        OnClick(view.playButton, &Self::OnPlayClicked);
        OnClick(view.stageProgressButton, &Self::OnStageProgressClicked);
        OnClick(view.starProgressButton,
                [this] { return Flow().ForestRun().ShowStarProgressRewardListPopup("iconStar"); });
        AddCacheObserverCallback(Provider().PlayerCache(), &Self::UpdateView);
        AddCacheObserverCallback(Provider().ShooterCache(), &Self::UpdateView);
    }

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override {
        if (step == OnboardingStep::ForestRunUnlocked)
            guide.Run({{.At = view_->playButton, .Hand = Hand::Tap, .Report = "EnterPopup"}});
    }

private:
    void PresentImplementation() override {
        // Paired with CloseView on dismissal under the same name, so the two strings have to stay
        // equal.
        analytics::AnalyticsWrapper::OpenView("ForestRunEnterPopupView");
        // Written on presenting, so the forest counts as seen even if the player closes the popup
        // without playing.
        Provider().LocalPersistence().SetForestRunSeen(true);
        UpdateView();
    }

    void DismissImplementation() override { analytics::AnalyticsWrapper::CloseView("ForestRunEnterPopupView"); }

    void UpdateView() {
        const auto stages = GetForestRunStages(Provider().ConfigCache().StagesConfig());
        const std::int32_t reached = Provider().PlayerCache().ForestRunStageId();
        // The reached stage itself is still to be won, so it doesn't count. With ids 11, 12 and 13
        // and 13 reached, the bar shows 2 of 3; it fills up once the reached id is past 13.
        view_->stageProgressBar->Show(
            std::ranges::count_if(stages, [&](const auto* stage) { return stage->Id < reached; }), std::ssize(stages));
        const auto& chests = Provider().ConfigCache().ShooterConfig().StarRewards;
        const std::int32_t collected = Provider().ShooterCache().CollectedStars();
        // A chest counts as soon as its stars are matched exactly. With chests at 5, 10 and 15
        // stars and 10 collected, the bar shows 2 of 3.
        view_->starProgressBar->Show(
            std::ranges::count_if(chests, [&](const auto& chest) { return chest.Stars <= collected; }),
            std::ssize(chests));
    }

    Task<> OnStageProgressClicked() {
        // One row for each forest stage, in the order of the config. The rows are complete before
        // the popup is created and are then moved into it.
        std::vector<IRewardListPopup::CellInfo> rows;
        for (const auto* stage : GetForestRunStages(Provider().ConfigCache().StagesConfig())) {
            rows.push_back({foundation::Localize("stage_n", stage->Stage),
                            stage->Id < Provider().PlayerCache().ShooterStageId(),
                            {},
                            metagame::RewardEnricher(Provider()).ToItems(stage->Rewards)});
        }
        const auto popup = co_await CreateRewardListPopupViewController(Factory(), DismissCancellationToken());
        // Set up before it is presented, so the popup opens with its rows in place.
        popup.As<IRewardListPopup>()->Setup("stage_rewards", std::move(rows));
        co_await PresentStackPopup(popup);
    }

    Task<> OnPlayClicked() {
        // The map is created while this popup is still open. If that fails or is cancelled, Close
        // isn't reached and the player still has the popup; otherwise it goes before the map is
        // presented.
        const auto map = co_await CreateForestRunViewController(Factory(), DismissCancellationToken());
        Close();
        co_await PresentStackFullScreen(map);
    }
};

SCREEN(ForestRunEnterPopupViewController, "ForestRunEnterPopupView")

}  // namespace ui
