/*
 * Declares the popup that lists who reached a goal, and the controller that loads it on
 * presentation.
 */
#pragma once

#include "ui/framework/view_controller.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

class LeaderboardGoalTopPlayersPopupView final : public CanvasView {
public:
    Ref<FetchedList> players;
};

// Who has reached one goal, the first first.
class LeaderboardGoalTopPlayersPopupViewController final : public ViewControllerOf<LeaderboardGoalTopPlayersPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    // Call this before presenting, because the request starts then and reads both values.
    void Setup(int goalIndex, std::string leaderboardKey);

private:
    void PresentImplementation() override { Refresh().Forget(); }
    Task<> Refresh();

    int goalIndex_ = 0;
    std::string key_;
};

}  // namespace ui
