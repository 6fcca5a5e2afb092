/*
 * Runs the loading overlay: a bar that creeps forward, tips that change at random, and a team that
 * appears after a short delay. Presenting the overlay starts the tips and the team as separate
 * tasks, both ended by its dismissal, while OnUpdate moves the bar on each frame.
 */
#include "ui/screens/startup/loading_view.h"

#include <algorithm>
#include <iterator>

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/localization/localization_manager.h"
#include "ui/framework/root/load_progress.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/view_controller.h"
#include "ui/framework/view_loader.h"

namespace ui {
namespace {

constexpr float MessageDurationSeconds = 4;
constexpr double SecondsUntilTeam = 1.5;
// The bar never stands still: without any progress it would be full after this many seconds.
constexpr float MaxLoadingFillDuration = 15;
// The tips that suit every player, all as likely as each other.
const TextKey LoadingTips[] = {"loading_screen_tip_2", "loading_screen_tip_3",  "loading_screen_tip_4",
                               "loading_screen_tip_5", "loading_screen_tip_11", "loading_screen_tip_13"};

class LoadingViewController final : public ViewControllerOf<LoadingView> {
public:
    LoadingViewController(LoadingView& view, std::shared_ptr<ILoadProgress> progress) : ViewControllerOf(view) {
        view.OverrideSortingOrder(ViewSortingOrder::InitialLoading);
        view.SetupLoadProgress(std::move(progress));
    }

private:
    void PresentImplementation() override {
        view_->ShowLoadingMessages(DismissCancellationToken()).Forget();
        view_->BringTeamOn(DismissCancellationToken()).Forget();
    }
    // Loading can't be left with the back button.
    void BackButtonImplementation() override {}
};

}  // namespace

ELEMENT(LoadingView, CanvasView, loadingBar, loadingMessageLabel, teamPlace)

ScreenPtr<> CreateLoadingOverlay(ViewLoader& loader, std::shared_ptr<ILoadProgress> progress) {
    return loader.Load<LoadingViewController>("LoadingView", std::move(progress));
}

Task<> LoadingView::ShowLoadingMessages(CancellationToken token) {
    const auto showTip = [this] {
        // The upper bound is the size of the array, 6, so Whole must exclude it: the last index is
        // 5. The same tip may come up twice in a row.
        const TextKey& tip = LoadingTips[Chance().Whole(0, static_cast<int>(std::size(LoadingTips)))];
        // The subscription below may hold tip by reference because it names an element of a static
        // array, not a local copy.
        loadingMessageLabel->SetKey(tip);
        // The player's language may still be on its way.
        textsChanged_ = foundation::LocalizationManager::TextsChanged().Subscribe(
            [this, &tip] { loadingMessageLabel->SetKey(tip); });
    };
    // OnLoop first runs after a full interval, so without this call the label would have no tip
    // for 4 seconds.
    showTip();
    return Sequence(*this).Interval(MessageDurationSeconds).Loops(Forever).OnLoop(showTip).Wait(std::move(token));
}

Task<> LoadingView::BringTeamOn(CancellationToken token) {
    // Either token ends the wait, so no team is created once the overlay is dismissed or the
    // view's life is over.
    const CancellationSource shown{token, LifeToken()};
    const Task<> waited = Delay(SecondsUntilTeam, shown.Token());
    co_await waited;
    shown.Token().ThrowIfCancelled();
    Node& team = Views::Current().Create("TitleTeam", *teamPlace);
    // Starts at zero so that the team grows into view.
    team.SetScale({});
    ScaleTo(team, 1, 0.35f).Ease(Ease::OutBack);
}

void LoadingView::OnUpdate() {
    if (!loadProgress_) return;
    // With the bar at 0.30, a frame of 0.15 seconds adds 0.01. Reported progress of 0.50 then
    // moves the bar to 0.50, while 0.20 leaves it at 0.31, so it never runs backwards.
    const float crept = loadingBar->Percentage() + FrameLoop::Current().DeltaTime() / MaxLoadingFillDuration;
    loadingBar->SetPercentage(std::min(std::max(crept, loadProgress_->LoadProgress()), 1.0f));
}

}  // namespace ui
