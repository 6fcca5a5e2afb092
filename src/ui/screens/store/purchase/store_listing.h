#pragma once

#include <functional>
#include <string>

#include "ui/framework/view_controller_component.h"

namespace ui {

class StoreFeedbackView;
class StoreViewControllerHelper;

// The part of a page that draws its products itself. It calls `draw` whenever they may have changed, but only from a
// loaded store, and once at the end of a purchase instead of at each of its steps.
class StoreListing final : public ViewControllerComponent {
public:
    using Draw = std::function<void(bool resetScroll)>;

    // `viewName` is for analytics.
    StoreListing(UIContext& context, std::string viewName, const Ref<StoreFeedbackView>& shelf, Draw draw);

    // Updates at each change of that cache.
    void Follow(metagame::MetagameCache& cache, ObserverType type = ObserverType::Present);
    // Tells before each update whether the store is out of date although it doesn't know.
    std::function<bool()> IsStale;

    void Update();
    // Does nothing while another purchase runs.
    Task<> Buy(std::string productId, bool skipConfirmation = false, std::function<void()> onBought = {});

private:
    Task<> LoadAndDraw(bool resetScroll);

    StoreViewControllerHelper& helper_;
    Draw draw_;
    Locker buying_;
};

}  // namespace ui
