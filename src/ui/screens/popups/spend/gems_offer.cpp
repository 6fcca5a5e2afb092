/*
 * Checks whether a cost can be paid and, for hard currency only, offers the gem shop when it
 * can't. EnsureEnoughCurrencies asks through AskToBuy, waits for the shop and then checks the
 * balance again; for other currencies it shows a tip and answers no.
 */
#include "ui/screens/popups/spend/gems_offer.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/screens.h"

namespace ui {

Task<bool> GemsOffer::AskToBuy(metagame::Currency cost) {
    const std::string question = foundation::Localize("insufficient_currencies_would_like_to_purchase",
                                                      foundation::Localize(metagame::GetNameLocalizationKey(cost)));
    return Popups().ShowConfirmationPopup("notice", question, "btn_cancel", "btn_ok", DismissCancellationToken());
}

Task<bool> GemsOffer::EnsureEnoughCurrencies(metagame::Currency cost) {
    if (Provider().CurrenciesCache().HasEnoughCurrency(cost)) co_return true;
    if (cost.Type() != metagame::Currencies::Hard) {
        Tips().ShowAlertMessageTip(foundation::Localize("insufficient_currencies",
                                                        foundation::Localize(metagame::GetNameLocalizationKey(cost))));
        co_return false;
    }
    const CancellationToken dismissed = DismissCancellationToken();
    const Task<bool> answer = AskToBuy(cost);
    const bool wantsMore = co_await answer;
    if (wantsMore) {
        const ScreenPtr<> shop = co_await CreateDiamondShopPopupViewController(Factory(), dismissed);
        co_await Ask(shop);
    }
    dismissed.ThrowIfCancelled();
    // The balance decides, not the visit: with a cost of 100 and a balance of 80, buying 50 gives
    // 130 and true, while declining leaves 80 and false.
    co_return Provider().CurrenciesCache().HasEnoughCurrency(cost);
}

}  // namespace ui
