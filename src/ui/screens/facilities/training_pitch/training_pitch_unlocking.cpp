/*
 * Sells further slots on the pitch. OfferAffordableSlots runs once the screen has been presented
 * and offers as many as the balance covers; OfferNextSlot answers a press on the first slot that
 * isn't unlocked. Each way ends in UnlockSlot, which tells success from failure by the capacity.
 */
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_client.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/training_pitch/slot_offer.h"
#include "ui/screens/facilities/training_pitch/training_pitch_view_controller.h"
#include "ui/screens/popups/screens.h"
#include "ui/screens/popups/spend/spend_currency_popup_view_controller.h"

namespace ui {

Task<> TrainingPitchViewController::OfferAffordableSlots() {
    const auto learnt = static_cast<OnboardingStep>(Provider().PlayerCache().OnboardingStep());
    // Without this step in the player's record there is no offer, so the popup can't get in the
    // way of the guide for the same step.
    if (!HasAny(learnt, OnboardingStep::TrainingPitchUnlocked)) co_return;
    const auto& config = Provider().ConfigCache().ResonationConfig();
    // The costs compared are totals. If one, two and three more slots cost 100, 220 and 360, a
    // balance of 250 gives 2.
    const int slots = CountAffordableSlots(config, Provider().ResonationCache().Capacity(),
                                           Provider().CurrenciesCache().GetCurrencyAmount(config.UnlockCost.Currency));
    if (slots > 0) co_await OfferSlots(slots);
}

Task<> TrainingPitchViewController::OfferSlots(int numberOfSlots) {
    // The price of the whole bundle, counted from the present capacity, not the price of a single
    // slot.
    const auto cost =
        std::make_shared<metagame::Currency>(Provider().ConfigCache().ResonationConfig().UnlockCost.GetCost(
            Provider().ResonationCache().Capacity(), numberOfSlots));
    const std::string question =
        foundation::Localize("spend_currency_to_unlock_slot", foundation::ToShortNumber(cost->Amount()),
                             metagame::GetTextAssetTag(*cost), numberOfSlots);
    const Task<bool> answer = Popups().ShowSpendCurrencyPopup(question, cost, DismissCancellationToken());
    const bool pays = co_await answer;
    if (pays) UnlockSlot(numberOfSlots);
}

Task<> TrainingPitchViewController::OfferNextSlot() {
    const auto& config = Provider().ConfigCache().ResonationConfig();
    const int capacity = Provider().ResonationCache().Capacity();
    const auto cost = std::make_shared<metagame::Currency>(config.GetUnlockSlotCost(capacity));
    // Only a balance that is too small leads on to the fallback currency, whose question names
    // both prices.
    if (Provider().CurrenciesCache().HasEnoughCurrency(*cost)) {
        co_await OfferSlots(1);
        co_return;
    }
    const auto fallback = std::make_shared<metagame::Currency>(config.GetUnlockSlotFallbackCost(capacity));
    const std::string question =
        foundation::Localize("spend_fallback_currency_to_unlock_slot", metagame::GetTextAssetTag(*cost),
                             foundation::ToShortNumber(cost->Amount()), metagame::GetTextAssetTag(*fallback),
                             foundation::ToShortNumber(fallback->Amount()));
    const auto popup = co_await CreateSpendCurrencyPopupViewController(Factory(), DismissCancellationToken());
    popup->SetupFallback(question, cost, fallback, [asking = popup.Get()] { asking->Answer(); });
    const bool pays = co_await Ask(popup);
    // Only the number is handed on, so this method doesn't decide which currency the client takes.
    if (pays) UnlockSlot(1);
}

void TrainingPitchViewController::UnlockSlot(int numberOfSlots) {
    const int before = Provider().ResonationCache().Capacity();
    {
        // The observer would run SetupView, which sorts the heroes anew and closes the gaps
        // between them. The block ends the silence before the drawing.
        const auto quiet = DisableCacheObserverForThisMethod();
        Provider().ResonationClient().UnlockSlot(numberOfSlots);
    }
    // The capacity is the only sign of success that is read here: if it hasn't moved, nothing was
    // unlocked.
    if (Provider().ResonationCache().Capacity() == before) return Tips().ShowAlertMessageTip("not_enough_currency");
    wallet_.UpdateView();
    // Lengthens slots_ to the new capacity, so that new places can appear as empty ones.
    DrawSlots();
}

}  // namespace ui
