/*
 * Declares the view and the controller of a scrolling list of prize steps; the controller
 * implements IRewardListPopup, so callers can fill it through that interface, and puts the title
 * and the rows into the view's two parts.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}

namespace ui {

class ScrollerGrid;

class RewardListPopupView final : public CanvasView {
public:
    using CellInfo = IRewardListPopup::CellInfo;

    Ref<foundation::SmartText> titleText;
    Ref<ScrollerGrid> scroller;
};

// Steps with their prizes, ticked where they are collected.
class RewardListPopupViewController final : public ViewControllerOf<RewardListPopupView>, public IRewardListPopup {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(std::string title, std::vector<CellInfo> rows) override;
};

}  // namespace ui
