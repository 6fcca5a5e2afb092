/*
 * Lets real-money purchases go through on a sheet that charges nothing. PayWithPlayMoney makes a
 * PlayMoney the payment provider of the store's client. When the client calls Pay, the flow first
 * asks that same client whether play money is accepted, then shows the price, and only after a yes
 * hands the product back to the client to be paid. A stop on the way returns an error, and no
 * payment is requested.
 */
#include "ui/screens/store/purchase/play_money.h"

#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/economy/store/store_product.h"
#include "ui/framework/flows/base_flow.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"

namespace ui {

class PlayMoneyView final : public CanvasView {
public:
    Ref<foundation::SmartText> priceText;
    Ref<Button> payButton;
};
ELEMENT(PlayMoneyView, CanvasView, priceText, payButton)

namespace {

class PlayMoneyViewController final : public ViewControllerOf<PlayMoneyView> {
public:
    PlayMoneyViewController(PlayMoneyView& view, UIContext& context, const std::string& price)
        : ViewControllerOf(view, context) {
        view_->priceText->SetText(foundation::Localize(price));
        OnClick(view_->payButton, [this] { Answer(true); });
    }
};

class PlayMoney final : public BaseFlow, public metagame::IPaymentProvider {
public:
    using BaseFlow::BaseFlow;
    using Payment = Task<metagame::Result<modules::content::Content>>;

    // Hands on strings of its own instead of the reference, because AskAndPay is a coroutine and
    // may still run when the product is gone.
    Payment Pay(const metagame::StoreProduct& product) override {
        return AskAndPay(product.Id, product.Price.SKU, metagame::GetPriceIap(product));
    }

private:
    Payment AskAndPay(std::string productId, std::string sku, std::string price) {
        // Asked before the sheet appears, so that nobody confirms a payment that can't be made.
        const auto inquiry = Provider().StoreClient().AcceptsPlayMoney();
        const metagame::Result<bool> accepts = co_await inquiry;
        if (!accepts) co_return metagame::Error("error_store_unavailable");
        // Kept apart from the failed inquiry above: ShowFailure in the store helper adds no advice
        // to restart for Unavailable.
        if (!accepts.Data) co_return metagame::Error(Unavailable);

        const auto making = Factory().Create<PlayMoneyViewController>("PlayMoneyView", LifeToken(), price);
        const ScreenPtr<> sheet = co_await making;
        const Task<bool> asking = Context().Presenter().Ask(sheet);
        const bool isConfirmed = co_await asking;
        if (!isConfirmed) co_return metagame::Error(Canceled);

        const Payment payment = Provider().StoreClient().PayWithPlayMoney(productId, sku);
        co_return co_await payment;
    }
};

}  // namespace

void PayWithPlayMoney(UIContext& context) {
    context.Provider().StoreClient().SetPaymentProvider(std::make_shared<PlayMoney>(context));
}

}  // namespace ui
