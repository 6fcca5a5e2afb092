#pragma once

#include <functional>
#include <string>

#include "modules/store/product.h"
#include "ui/framework/view_controller_component.h"

namespace metagame {
struct RewardsOutput;
}

namespace ui {

class StoreFeedbackView;

struct PurchaseResult {
    explicit operator bool() const { return Success; }

    bool Success = false;
    std::string Error = {};  // a key or a text; the player has been told
};

// The part through which a screen buys, and keeps the store fresh:
//
//     helper_ = &AddComponent<StoreViewControllerHelper>("GymView", view_->shelf);
//     const PurchaseResult bought = co_await helper_->BuyProduct(productId);
class StoreViewControllerHelper final : public ViewControllerComponent {
public:
    // Each may be left out.
    struct Callbacks {
        std::function<void()> OnConfirm = {}, OnCancel = {}, OnSuccess = {};
        std::function<void(const std::string& error)> OnFail = {};
    };

    // `viewName` is for analytics. A screen that has nothing to hide while the store loads gives no shelf.
    explicit StoreViewControllerHelper(std::string viewName, const Ref<StoreFeedbackView>& shelf);
    explicit StoreViewControllerHelper(std::string viewName);
    ~StoreViewControllerHelper() override;

    bool IsBuyingProduct() const { return purchasing_.IsLocked(); }
    // Asks, pays, and shows what has come or what went wrong. It runs to its end also when the screen closes.
    Task<PurchaseResult> BuyProduct(std::string productId, bool skipConfirmation = false);
    Task<PurchaseResult> BuyProduct(std::string productId, Callbacks callbacks, bool skipConfirmation);
    // Done when the store is loaded and valid; until then it keeps trying.
    Task<> RefreshStore(bool forceRefresh, CancellationToken token);

private:
    using Product = modules::store::ProductRef;

    Task<PurchaseResult> Purchase(std::string productId, std::function<void()> onConfirm, bool skipConfirmation);
    // Empty when nothing speaks against it.
    std::string Refuse(const std::string& productId, const Product& product);
    Task<bool> ShowConfirmationPopup(Product product);
    // What is shown before the server has answered can still be refused.
    struct Refusal;
    Task<metagame::Result<metagame::RewardsOutput>> Pay(Product product, std::shared_ptr<Refusal> refusal);
    Task<> ShowPurchase(Product product, metagame::RewardsOutput rewards, CancellationToken refused);
    void ShowFailure(const modules::store::Product& product, const std::string& error);

    std::string viewName_;
    Ref<StoreFeedbackView> shelf_;
    Locker purchasing_;
};

}  // namespace ui
