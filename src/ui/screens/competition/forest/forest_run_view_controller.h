#pragma once

#include <optional>

#include "ui/framework/factory/gameplay_setup.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/competition/forest/forest_run_view.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

// The forest's map. Its battles begin without a match setup.
class ForestRunViewController final : public ViewControllerOf<ForestRunView>, public IOnboardingViewController {
public:
    ForestRunViewController(ForestRunView& view, UIContext& context);

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void FocusIn() override;

    void UpdateView(bool resetScrollPosition);
    Task<> ScrollWhenLaidOut();
    void UpdateRewardButton();
    Task<> OnRewardButtonClicked();
    Task<> OnStageButtonClicked(ForestStage stage);

    // forest_run_match.cpp
    // Plays a stage, and whatever the player goes on to from its results.
    Task<> StartMatch(ForestStage stage);
    // One of them. Shows on the map what it has brought, unless the player goes on at once, to the stage that it
    // returns.
    Task<std::optional<ForestStage>> PlayStage(ForestStage stage);
    std::optional<ForestStage> GetChosenStage(const ForestStage& played, const MatchEnd& end) const;
    // Cancelled when the battle can't begin, or goes away without an end.
    Task<MatchEnd> PlayMatch(ForestStage stage);
    Task<> AnnounceMatch(std::int32_t stageId);
    Task<> AbandonMatch();

    std::optional<CompletionSource<MatchEnd>> battleEnd_;
};

}  // namespace ui
