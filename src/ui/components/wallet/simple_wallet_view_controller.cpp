/*
 * Fills a wallet view with the currencies that a screen or its current tab names, and takes their
 * amounts from the currencies cache. SetCurrencyItems rebuilds the entries and the map of flight
 * targets together. Cache changes, a presentation and a request for the targets only refresh the
 * amounts, through UpdateView.
 */
#include "ui/components/wallet/simple_wallet_view_controller.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/framework/view_controller.h"

namespace ui {

SimpleWalletViewController::SimpleWalletViewController(SimpleWalletView& view, Controller& screen,
                                                       ObserverType observerType)
    : view_(&view), screen_(screen) {
    screen.AddCacheObserverCallback(
        screen.Provider().CurrenciesCache(), [this] { UpdateView(); }, observerType);
}

void SimpleWalletViewController::SetCurrencyItems(std::vector<std::string> itemTypes) {
    // An unchanged list, order included, keeps its entries and their targets; only the amounts are
    // refreshed.
    if (itemTypes != itemTypes_) {
        itemTypes_ = std::move(itemTypes);
        view_->ClearCurrencies();
        // The map points into the entries that have just been destroyed, so it has to be emptied
        // with them.
        mapItemTypeToDestiny_.clear();
        for (const std::string& type : itemTypes_) {
            const metagame::Currency& held = screen_.Provider().CurrenciesCache().GetCurrencyByType(type);
            // A type listed twice gets null the second time: {"soft", "soft"} shows one entry and
            // keeps that entry's icon as the target.
            if (const CurrencyInfo* entry = view_->AddCurrency(held, screen_.TipRegister())) {
                mapItemTypeToDestiny_[type] = &entry->CurrencyImage().Owner();
            }
        }
    }
    UpdateView();
}

void SimpleWalletViewController::ShowCurrenciesOf(ViewController* tab) {
    // Renewed ahead of the early return, so that a tab without wishes also takes the last one's
    // place. A null tab counts as such, because dynamic_cast gives null for it.
    shownTab_ = CancellationSource();
    const auto* wishes = dynamic_cast<const ISimpleWalletUICurrencies*>(tab);
    if (!wishes) return SetCurrencyItems({});
    SetCurrencyItems(wishes->SimpleWalletItemTypes());
    if (auto* notifier = dynamic_cast<ISimpleWalletUICurrenciesChangeNotifier*>(tab)) {
        notifier->SetOnWalletCurrenciesChangeCallback([this, wishes, shown = shownTab_.Token()] {
            if (!shown.IsCancelled()) SetCurrencyItems(wishes->SimpleWalletItemTypes());
        });
    }
}

void SimpleWalletViewController::UpdateView() {
    for (const std::string& type : itemTypes_) {
        view_->UpdateCurrency(screen_.Provider().CurrenciesCache().GetCurrencyByType(type));
    }
}

void SimpleWalletViewController::PresentImplementation() {
    offered_ = screen_.Rewards().GetMapItemTypeToDestiny.Subscribe([this] {
        // What flies here is counted here, also on a screen that doesn't listen while it collects.
        UpdateView();
        return mapItemTypeToDestiny_;
    });
    UpdateView();
}

}  // namespace ui
