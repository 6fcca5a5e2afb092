/*
 * Declares the two level popups, each a view of widget references and a controller that fills it.
 * The first needs no input beyond the context, while the second shows its levels once Setup is
 * called.
 */
#pragma once

#include "ui/components/amounts/progress_bar_view.h"
#include "ui/framework/root/celebration.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/bounties/bounty_widgets.h"

namespace ui {

class BountyBoardLevelView final : public CanvasView {
public:
    Ref<foundation::SmartText> headerText, nextLevelRequirementsText;
    Ref<BountyLevelCard> currentLevel, nextLevel;
    Ref<ProgressBarView> nextLevelProgress;
    Ref<Node> nextLevelInfoHolder, highestLevelText;
};

// What the board's level brings, and what the next one takes.
class BountyBoardLevelViewController final : public ViewControllerOf<BountyBoardLevelView> {
public:
    using ViewControllerOf::ViewControllerOf;

private:
    void PresentImplementation() override;
};

class BountyLevelUpPopupView final : public CanvasView {
public:
    Ref<BountyLevelCard> previousLevel, newLevel;
};

class BountyLevelUpPopupViewController final : public ViewControllerOf<BountyLevelUpPopupView>, public ICelebration {
public:
    using ViewControllerOf::ViewControllerOf;
    // Takes the level just reached, counted from 0. It must be at least 1, as the card of the
    // level before is looked up with currentLevel - 1.
    void Setup(int currentLevel);
};

}  // namespace ui
