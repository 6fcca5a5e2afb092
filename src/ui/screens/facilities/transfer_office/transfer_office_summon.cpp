/*
 * Carries a press on a summon button through payment, celebration and rewards. SummonNHeroes
 * repeats TrySummon for as long as the player asks for more on the screen of ten, gathers the
 * results and hands them to WrapUp, which plays the token bar and shows the rewards. The busy
 * guard taken at the start spans all of this, so a second press is turned away with a tip.
 */
#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/transfer_office/transfer_office_view_controller.h"
#include "ui/screens/summon/celebration/summon_celebration_one_hero_view_controller.h"
#include "ui/screens/summon/celebration/summon_celebration_ten_heroes_view_controller.h"
#include "ui/screens/summon/screens.h"
#include "ui/screens/summon/summon_helper.h"

namespace ui {

using analytics::AnalyticsWrapper;

// A celebration of ten can ask for ten more; such a chain has one wrap-up at its end.
Task<> TransferOfficeViewController::SummonNHeroes(int summonAmount, std::string summonType) {
    const auto busy = BeBusy();
    if (!busy) {
        Tips().ShowAlertMessageTip("processing_summon");
        co_return;
    }
    const CancellationToken token = DismissCancellationToken();
    // The caches change during the chain. With the observers paused, the screen is brought up to
    // date by WrapUp's own UpdateView calls.
    const auto paused = DisableCacheObserverForThisMethod();
    // Read before the first summon, because the bar later has to start from the old count.
    const int previousTavernTokens = Provider().PlayerCache().TavernTokens();
    std::vector<metagame::SummonResult> results;
    ScreenPtr<SummonCelebrationTenHeroesViewController> celebration;
    for (bool goesOn = true; goesOn;) {
        const auto tried = TrySummon(summonAmount, summonType);
        const std::optional<metagame::SummonResult> result = co_await tried;
        if (result) results.push_back(*result);
        // A failed try counts as no heroes, so nothing is celebrated in that round.
        const metagame::HeroList heroes = result ? GetSummonedHeroes(*result) : metagame::HeroList();
        if (heroes.size() == 10) {
            const auto next = co_await CreateSummonCelebrationTenHeroesViewController(Factory(), token);
            // The next celebration is created before the last one is closed, so the old screen
            // stays up while the new one loads.
            if (celebration) celebration->Close();
            celebration = next;
            co_await PresentStackFullScreen(celebration);
            celebration->StartCelebration(heroes, summonType, SimpleWalletItemTypes()).Forget();
        } else {
            for (const metagame::HeroPtr& hero : heroes) co_await ShowSummonOneHeroCelebration(hero);
        }
        // Single summons and a failed first try end here. If a later try fails, the earlier
        // celebration is still open and is asked again.
        if (!celebration) break;
        goesOn = co_await celebration->WaitForSummonMore();
    }
    // If the tab has been dismissed, the wrap-up is skipped.
    token.ThrowIfCancelled();
    const Task<> wrappedUp = WrapUp(summonType, results, previousTavernTokens);
    co_await wrappedUp;
}

// Gives nullopt when there is no room or too little currency, and passes on an empty answer from
// the summon itself. Room is checked first, so nothing is reported or charged for a player who
// can't take the heroes.
Task<std::optional<metagame::SummonResult>> TransferOfficeViewController::TrySummon(int summonAmount,
                                                                                    std::string summonType) {
    const bool hasRoom = co_await helper_.CheckHasEnoughHeroSlots();
    if (!hasRoom) co_return std::nullopt;
    const metagame::Currency cost = helper_.GetSummonCost(summonAmount, summonType);
    // Reported before the balance check, so clicks that can't be paid for are counted too, with
    // the balance before spending.
    AnalyticsWrapper::TransferOfficeSummonClicked(summonType, summonAmount, cost.Type(), cost.Amount(),
                                                  Provider().CurrenciesCache().GetCurrencyAmount(cost.Type()));
    if (!helper_.HasEnoughCurrencyToSummon(cost)) {
        if (cost.Type() == metagame::Currencies::Hard)
            AnalyticsWrapper::TransferOfficeShowInsufficientCurrenciesPopup();
        const Task<> told = helper_.ShowEnoughCurrency(cost);
        co_await told;
        co_return std::nullopt;
    }
    const auto answer = helper_.Summon(summonType, summonAmount);
    co_return co_await answer;
}

Task<> TransferOfficeViewController::ShowSummonOneHeroCelebration(metagame::HeroPtr hero) {
    const CancellationToken token = DismissCancellationToken();
    const auto celebration = co_await CreateSummonCelebrationOneHeroViewController(Factory(), token);
    co_await PresentStackFullScreen(celebration);
    celebration->StartCelebration(hero, SimpleWalletItemTypes());
    // Waits until the screen is dismissed, so that several heroes are shown one after another.
    co_await celebration->WaitDismiss(token);
}

Task<> TransferOfficeViewController::WrapUp(std::string summonType, std::vector<metagame::SummonResult> results,
                                            int previousTavernTokens) {
    const CancellationToken token = DismissCancellationToken();
    // Shows the new balances behind the popups; Play then sets the bar back to the old count
    // before it fills.
    UpdateView();
    const SummonHaul haul = MergeSummonResults(results);
    const metagame::RewardEnricher enricher(Provider());
    const metagame::ListedItems retired = enricher.ToItems(haul.RetiredRewards);
    const metagame::ListedItems prizes = enricher.ToItems(haul.TavernTokenRewards);
    metagame::ListedItems all = retired;
    all.insert(all.end(), prizes.begin(), prizes.end());

    const auto& ladder = Provider().ConfigCache().HeroConfig().TavernToken;
    // A single hero doesn't run the bar; the UpdateView above has already moved it.
    if (ladder.IsValidSummonType(summonType) && haul.Heroes > 1) {
        const Task<> climbed = view_->tavernTokenBar->Play(
            GetTokenStretches(ladder, previousTavernTokens, previousTavernTokens + haul.Heroes), &Context(), token);
        co_await climbed;
        if (!all.empty()) co_await Delay(0.3, token);
    }
    const Task<> retiredSeen = Rewards().ShowPopup(retired, "auto_retirement_resources_label", token);
    co_await retiredSeen;
    const Task<> prizesSeen = Rewards().ShowPopup(prizes, "tavern_token_rewards", token);
    co_await prizesSeen;
    // Both popups have been shown by now, so the items are played without a third.
    if (!all.empty()) Rewards().Play(all, /*showPopup=*/false);
    UpdateView();
}

}  // namespace ui
