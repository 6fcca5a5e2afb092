// A gift for a larger purchase, as a page of the offers.
#include "engine/motion/node_tweens.h"
#include "foundation/storage/local_persistence_player.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/store/gift/purchase_gift_part.h"
#include "ui/screens/store/screens.h"

namespace ui {

// Shows the gift whose key it is given on creation. Unlike the popup it never leads to the store:
// a press on a gift not yet earned answers with a tip that names the condition.
class PurchaseGiftTabViewController final : public TabViewController<PurchaseGiftView> {
public:
    PurchaseGiftTabViewController(PurchaseGiftView& view, UIContext& context, std::string purchaseGiftKey)
        : TabViewController(view, context),
          gift_(AddComponent<PurchaseGiftPart>(view, context, std::move(purchaseGiftKey))) {
        OnClick(view.confirmButton, &PurchaseGiftTabViewController::OnConfirmPressed);
        AddCacheObserverCallback(Provider().PurchaseGiftCache(), &PurchaseGiftTabViewController::UpdateView);
    }

    std::string Name() const override { return foundation::Localize(gift_.Config().TabTitle); }

private:
    void PresentImplementation() override {
        // The key is part of the name, so each gift's tab is marked as seen separately.
        Provider().LocalPersistence().SetViewSeen("PurchaseGiftTabView." + gift_.Gift().Key, true);
        gift_.Draw();
        UpdateView();
        // The exchange hands back the old value and stores false: the first presentation gets true
        // and goes on to the animation, later ones get false and stop here.
        if (!std::exchange(isFirstPresent_, false)) return;
        // The stand starts at 0.6 of its size and grows to full size in half a second,
        // overshooting a little because of the easing. The scale has to be set first, as the tween
        // starts from it.
        view_->heroStand->SetScale({0.6f, 0.6f, 1});
        ScaleTo(*view_->heroStand, 1, 0.5f).Ease(Ease::OutBack);
    }

    void UpdateView() {
        const metagame::PurchaseGift gift = gift_.Gift();
        view_->confirmButton->SetKey(gift.HasClaimed() ? "btn_claimed" : "btn_collect");
        // Disabled covers both a gift not yet earned and one already claimed; OnConfirmPressed
        // tells the two apart.
        view_->confirmButton->SetType(gift.CanClaim ? ButtonType::Primary : ButtonType::Disabled);
    }

    // Not a coroutine: it passes on the task of the hero intro, so the other paths have to return
    // a finished task. A press on a claimed gift does nothing.
    Task<> OnConfirmPressed() {
        const metagame::PurchaseGift gift = gift_.Gift();
        if (gift.CanClaim) {
            gift_.Claim();
            return Flow().Reward().TryShowNewHeroesIntro(DismissCancellationToken());
        }
        if (!gift.HasClaimed()) Tips().ShowAlertMessageTip(gift_.Condition(false));
        return DoneTask();
    }

    PurchaseGiftPart& gift_;
    bool isFirstPresent_ = true;
};

ScreenTask<PurchaseGiftTabViewController> CreatePurchaseGiftTabViewController(ViewControllerFactory& factory,
                                                                              std::string purchaseGiftKey,
                                                                              CancellationToken token) {
    return factory.Create<PurchaseGiftTabViewController>("PurchaseGiftTabView", std::move(token), purchaseGiftKey);
}
LIST_SCREEN(CreatePurchaseGiftTabViewController, "PurchaseGiftTabView")

}  // namespace ui
