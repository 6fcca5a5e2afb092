#pragma once

#include <optional>

#include "metagame/progression/match/match_result.h"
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
    // Plays a stage, and shows on the map what that has brought.
    Task<> StartMatch(ForestStage stage);
    // Cancelled when the battle can't begin, or goes away without an end.
    Task<metagame::MatchResult> PlayMatch(ForestStage stage);
    Task<> AnnounceMatch(std::int32_t stageId);
    Task<> AbandonMatch();

    std::optional<CompletionSource<metagame::MatchResult>> battleEnd_;
};

}  // namespace ui
