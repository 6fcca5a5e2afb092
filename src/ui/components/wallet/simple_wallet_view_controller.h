#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/framework/cache_observer.h"
#include "ui/framework/root/i_reward_animator.h"

namespace ui {

// For a tab that wants currencies shown in its holder's wallet bar.
class ISimpleWalletUICurrencies {
public:
    virtual ~ISimpleWalletUICurrencies() = default;
    virtual std::vector<std::string> SimpleWalletItemTypes() const = 0;
};

// For one whose wishes change while it is shown.
class ISimpleWalletUICurrenciesChangeNotifier {
public:
    virtual ~ISimpleWalletUICurrenciesChangeNotifier() = default;
    virtual void SetOnWalletCurrenciesChangeCallback(std::function<void()> callback) = 0;
};

// The part of a screen that shows what the player holds of some currencies. Rewards fly to its icons.
//
//     AddComponent<SimpleWalletViewController>(*view_->wallet, *this).SetCurrencyItems({"soft", "hard"});
class SimpleWalletViewController final : public IViewControllerComponent {
public:
    // The screen has to have its context.
    SimpleWalletViewController(SimpleWalletView& view, Controller& screen,
                               ObserverType observerType = ObserverType::Present);

    void SetCurrencyItems(std::vector<std::string> itemTypes);
    // For holders: shows what the tab asks for, now and when that changes; nothing for a tab that asks for nothing.
    void ShowCurrenciesOf(ViewController* tab);
    void UpdateView();
    const IRewardAnimator::Destinies& GetMapItemTypeToDestiny() const { return mapItemTypeToDestiny_; }

    void PresentImplementation() override;
    void DismissImplementation() override { offered_.Reset(); }

private:
    Ref<SimpleWalletView> view_;
    Controller& screen_;
    std::vector<std::string> itemTypes_;
    IRewardAnimator::Destinies mapItemTypeToDestiny_;
    Subscription offered_;
    CancellationSource shownTab_;
};

}  // namespace ui
