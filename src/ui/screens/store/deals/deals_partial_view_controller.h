#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "modules/store/product.h"
#include "ui/framework/view.h"
#include "ui/framework/view_controller_component.h"

namespace ui {

class Countdown;
class ScrollerGrid;
class StoreFeedbackView;
class StoreViewControllerHelper;

// The cards of a page. <DealsPartialView id="dealsPartialView" height="fill" card="DealCard" columns="2"/>
class DealsPartialView final : public Widget {
public:
    Ref<StoreFeedbackView> shelf;
    Ref<ScrollerGrid> scrollerGrid;
    Ref<Countdown> refreshTimer;
};

// When a list of products next changes: with the first of them to end, or else with the renewal of their section.
std::optional<std::int64_t> GetFirstEnd(const std::vector<modules::store::ProductRef>& products,
                                        std::int64_t sectionRefreshAt);

// The part of a page that lists a section of the store, counts down to its change, and buys what is tapped.
class DealsPartialViewController final : public ViewControllerComponent {
public:
    using Products = std::vector<modules::store::ProductRef>;
    struct Options {
        std::string ViewName;  // for analytics
        std::string SectionId;
        bool AutoRefreshWhenTimeExpires = true;
        bool RefreshStoreAfterPurchaseIAP = false;
        std::function<Products()> GetStoreProducts = {};  // in place of all that the section has
    };

    DealsPartialViewController(DealsPartialView& view, UIContext& context, Options options);

    Task<> UpdateView(bool forceRefreshStore = false);

    void FocusIn() override;

private:
    Products GetStoreProducts() const;
    std::optional<std::int64_t> GetEnd() const;
    void ShowProducts();
    Task<> Buy(modules::store::ProductRef product);

    Ref<DealsPartialView> view_;
    Options options_;
    StoreViewControllerHelper& helper_;
    Locker buying_;
};

}  // namespace ui
