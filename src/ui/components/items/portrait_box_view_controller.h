#pragma once

#include <memory>
#include <vector>

#include "ui/components/items/item_source.h"
#include "ui/components/items/portrait_box_view.h"
#include "ui/framework/i_view_controller_component.h"

namespace ui {

// The part of a screen that shows a collection of heroes as cards, page by page. It begins with the first of the page
// filters; the view's page buttons choose among the others.
class PortraitBoxViewController final : public IViewControllerComponent {
public:
    using HeroPtr = PortraitBoxView::HeroPtr;

    PortraitBoxViewController(PortraitBoxView& view, ItemSource source,
                              std::vector<std::shared_ptr<metagame::IItemFilter>> pageItemFilters = {},
                              std::vector<metagame::BadgeType> badgeTypes = {});

    Event<HeroPtr> PortraitPressed;

    // Those of the present page, as of the last refresh.
    const std::vector<HeroPtr>& Heroes() const { return heroes_; }
    void UpdateItems();

    void PresentImplementation() override;
    void DismissImplementation() override { following_.clear(); }

private:
    void ShowPage(int page);

    Ref<PortraitBoxView> view_;
    ItemSource source_;  // its filter is the present page's
    std::vector<std::shared_ptr<metagame::IItemFilter>> pageItemFilters_;
    std::vector<metagame::BadgeType> badgeTypes_;
    std::vector<HeroPtr> heroes_;
    std::vector<Subscription> following_;
};

}  // namespace ui
