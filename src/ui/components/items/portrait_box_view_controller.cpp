/*
 * Turns an item source into the heroes of one page and hands them to the view. Changes in the
 * source and clicks on page buttons both end in UpdateItems, which rebuilds heroes_ and sets up
 * the cards again. The subscriptions last from presenting to dismissing, while the chosen page
 * outlives them in the source's filter.
 */
#include "ui/components/items/portrait_box_view_controller.h"

#include <iterator>

#include "metagame/heroes/hero/hero.h"

namespace ui {

PortraitBoxViewController::PortraitBoxViewController(
    PortraitBoxView& view, ItemSource source, std::vector<std::shared_ptr<metagame::IItemFilter>> pageItemFilters,
    std::vector<metagame::BadgeType> badgeTypes)
    : view_(&view),
      source_(std::move(source)),
      pageItemFilters_(std::move(pageItemFilters)),
      badgeTypes_(std::move(badgeTypes)) {
    // Without page filters the source keeps the filter that it came with.
    if (!pageItemFilters_.empty()) source_.Filter = pageItemFilters_.front();
}

void PortraitBoxViewController::PresentImplementation() {
    const auto update = [this] { UpdateItems(); };
    if (source_.Getter) following_.push_back(source_.Getter->Updated.Subscribe(update));
    if (source_.Filter) following_.push_back(source_.Filter->HasChanged.Subscribe(update));
    following_.push_back(
        view_->HeroPressed.Subscribe([this](HeroPtr hero) { PortraitPressed.Raise(std::move(hero)); }));
    following_.push_back(view_->PageClicked.Subscribe([this](int button) { ShowPage(button + 1); }));
    UpdateItems();
}

void PortraitBoxViewController::ShowPage(int page) {
    // With three filters, buttons -1, 0 and 1 arrive as pages 0, 1 and 2; button 2 would be page 3
    // and changes nothing.
    if (page < 0 || page >= std::ssize(pageItemFilters_)) return;
    source_.Filter = pageItemFilters_[static_cast<std::size_t>(page)];
    UpdateItems();
}

void PortraitBoxViewController::UpdateItems() {
    heroes_.clear();
    for (const auto& item : source_.Shown()) {
        if (auto hero = std::dynamic_pointer_cast<metagame::Hero>(item)) heroes_.push_back(std::move(hero));
    }
    view_->Setup(
        heroes_, [this](const metagame::Hero& hero) { return source_.AlwaysLocks(hero); }, badgeTypes_);
}

}  // namespace ui
