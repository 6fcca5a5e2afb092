#pragma once

#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/bounties/bounty_widgets.h"

namespace ui {

class BountyMissionDispatchAllItem final : public Widget {
public:
    Ref<BountyHeading> heading;
    Ref<BountyTeam> team;
    Ref<Node> refusedMark;
};

class BountyDispatchAllView final : public CanvasView {
public:
    Ref<ScrollerGrid> scroller;
    Ref<Button> dispatchButton;
};

// Proposes heroes for all open solo bounties, and sends those teams that fit.
class BountyDispatchAllViewController final : public ViewControllerOf<BountyDispatchAllView> {
public:
    BountyDispatchAllViewController(BountyDispatchAllView& view, UIContext& context);

private:
    void Propose();
    // The weakest first.
    metagame::HeroList GetAvailableHeroes() const;
    bool Fits(std::size_t index) const;
    void SetMissionItem(std::size_t index, BountyMissionDispatchAllItem& row);
    void OnDispatchAll();

    std::vector<BountySlot> bountySlots_;
    std::vector<metagame::HeroList> proposals_;  // for each of them
};

}  // namespace ui
