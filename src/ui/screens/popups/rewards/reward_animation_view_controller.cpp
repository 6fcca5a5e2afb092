#include <vector>

#include "foundation/audio/events.h"
#include "ui/components/sound.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/inventory/inventory_items.h"
#include "ui/screens/popups/rewards/reward_animation_view.h"
#include "ui/screens/popups/rewards/reward_popup_view_controller.h"
#include "ui/screens/popups/screens.h"

namespace ui {

namespace {

using metagame::ListedItems;

// Plays don't wait for each other, and share nothing but the bag.
class RewardAnimationViewController final : public ViewControllerOf<RewardAnimationView>, public IRewardAnimator {
public:
    RewardAnimationViewController(RewardAnimationView& view, UIContext& context)
        : ViewControllerOf(view, context), IRewardAnimator(context.Provider()) {
        view.OverrideSortingOrder(ViewSortingOrder::Onboarding + ViewSortingOrder::ViewSortingOffset);
    }

    Task<> ShowPopup(ListedItems delivered, ListedItems mailbox, std::string message,
                     CancellationToken token) override {
        if (delivered.empty() && mailbox.empty()) co_return;
        const auto popup = co_await CreateRewardPopupViewController(Factory());
        popup->Setup(message, delivered, mailbox);
        co_await PresentStackPopup(popup);
        const Subscription takenBack = token.OnCancel([shown = popup.Get()] {
            if (!shown->LifeToken().IsCancelled()) shown->Close();
        });
        PlaySound(foundation::EVENTS::PLAY_SFX_GENERAL_REWARD_COLLECT);
        co_await popup->WaitDismiss();
        token.ThrowIfCancelled();
    }

    void Play(ListedItems delivered, ListedItems mailbox, bool showPopup, metagame::Callback<> onFinish) override {
        Run(std::move(delivered), std::move(mailbox), showPopup, std::move(onFinish)).Forget();
    }

private:
    Task<> Run(ListedItems delivered, ListedItems mailbox, bool showPopup, metagame::Callback<> onFinish) {
        if (showPopup) {
            const Task<> closed = ShowPopup(delivered, mailbox, {}, {});
            co_await closed;
        }
        if (!delivered.empty()) {
            const Task<> arrived = FlyIn(delivered);
            co_await arrived;
        }
        if (onFinish) onFinish();
    }

    Task<> FlyIn(ListedItems items) {
        Destinies shown = GetMapItemTypeToDestiny.Ask().value_or(Destinies());
        std::vector<Task<>> flights;
        bool involvesBag = false;
        for (const auto& item : items) {
            Node* destiny = shown[item->Type()].Get();
            if (!destiny && IsInventoryItem(*item)) {
                destiny = view_->defaultAnimationDestinyTransform.Get();
                involvesBag = true;
            }
            if (!destiny) destiny = view_->DefaultCurrencyDestiny(item->Type());
            if (destiny) flights.push_back(view_->Fly(item, *destiny));
        }

        const bool showsOwnBag = involvesBag && !TryShowInventoryIcon.Ask().value_or(false);
        if (showsOwnBag) view_->ShowInventoryContainer();
        const Task<> arrived = WhenAll(std::move(flights));
        co_await arrived;
        if (showsOwnBag) view_->HideInventoryContainer();
    }
};

}  // namespace

ScreenPtr<> CreateRewardAnimationOverlay(UIContext& context) {
    return context.ViewLoader().Load<RewardAnimationViewController>("RewardAnimationView", context);
}

}  // namespace ui
