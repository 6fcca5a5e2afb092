#pragma once

#include "ui/framework/view_controller.h"
#include "ui/screens/heroes/details/hero_details_view.h"

namespace ui {

// A hero of the collection, as strong as it can get: its skills, its story and the prizes of its portrait.
class PortraitDetailsViewController final : public ViewControllerOf<HeroDetailsView> {
public:
    PortraitDetailsViewController(HeroDetailsView& view, UIContext& context);

    void Setup(metagame::HeroPtr hero);
    void SetupPagination(FindNeighbour findNeighbour);

private:
    void FocusIn() override { view_->tabBarView->SelectTab(HeroDetailsView::SkillsTab); }
    void HeroUpdated();
    Task<> OnTabSelected();
    Task<> Collect();

    metagame::HeroPtr hero_;
    FindNeighbour findNeighbour_;
};

}  // namespace ui
