#pragma once

#include <string>
#include <vector>

#include "modules/store/product.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/store/currency/store_tab_view.h"

namespace ui {

class Frame;
class StoreViewControllerHelper;

// One section of the currency store: its products, the time until they change, and a change now for a price.
class StoreTabViewController : public TabViewController<StoreTabView>, public ISimpleWalletUICurrencies {
public:
    StoreTabViewController(StoreTabView& view, UIContext& context, const std::string& viewName, std::string sectionId,
                           std::string currency);

    std::string Name() const override;
    std::string Icon() const override;
    std::vector<std::string> SimpleWalletItemTypes() const override { return {currency_, "hard"}; }

private:
    void PresentImplementation() override { UpdateView(true, false).Forget(); }

    Task<> UpdateView(bool resetScroll, bool forceRefresh);
    // Whether any of them is marked.
    bool ShowProducts(bool resetScroll);
    void ShowRefresh();
    void ShowHints(bool hasMarkedGear);
    Task<> OnProductClicked(modules::store::ProductRef product);
    Task<> ShowHeroesFor(modules::store::ProductRef gear, Ref<Frame> offer);
    Task<> OnResetClicked();

    std::string sectionId_, currency_;
    StoreViewControllerHelper& helper_;
    std::int64_t refreshAt_ = 0;
    CancellationSource resetQuestion_;
};

}  // namespace ui
