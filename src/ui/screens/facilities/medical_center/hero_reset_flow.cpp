/*
 * Runs a hero reset from the question to the follow-up, for whichever screen adds it as a
 * component. Reset asks, checks the hero again and calls the client; its result then goes to
 * ShowOutcome, which shows the rewards and may lead on to the arena formation. An empty list from
 * Reset means that nothing happened, so callers must stop there. The popups hang on the dismiss
 * token.
 */
#include "ui/screens/facilities/medical_center/hero_reset_flow.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/deck_formation_view_controller.h"
#include "ui/screens/facilities/medical_center/reset_hero_helper.h"

namespace ui {

void HeroResetFlow::ShowCost(CostInfo& costInfo) {
    const metagame::Currency cost = ResetHeroHelper::Cost(Provider());
    costInfo.SetVisible(cost.Amount() > 0);
    costInfo.Setup(Provider().CurrenciesCache().GetCurrencyAmount(cost.Type()), cost, TipRegister());
}

Task<metagame::ListedItems> HeroResetFlow::Reset(std::string heroId) {
    const auto cost = std::make_shared<metagame::Currency>(ResetHeroHelper::Cost(Provider()));
    const std::string warning = ResetHeroHelper::PitchWarning(heroId, Provider());
    // At most one question is asked: a price takes the pitch warning into its own text, a free
    // reset asks only if there is a warning, and without either it goes straight on.
    if (cost->Amount() > 0) {
        std::string question =
            foundation::Localize("spend_currency_to_reset_hero", foundation::ToShortNumber(cost->Amount()),
                                 foundation::Localize(metagame::GetNameLocalizationKey(*cost)));
        if (!warning.empty()) question += "\n\n" + warning;
        const Task<bool> answer = Popups().ShowSpendCurrencyPopup(question, cost, DismissCancellationToken());
        const bool pays = co_await answer;
        if (!pays) co_return metagame::ListedItems();
    } else if (!warning.empty()) {
        const Task<bool> answer = Popups().ShowConfirmationPopup(warning, DismissCancellationToken());
        const bool sure = co_await answer;
        if (!sure) co_return metagame::ListedItems();
    }
    // Looked up only after the answer, since the hero may have changed or gone while the popup was
    // open.
    const metagame::HeroPtr hero = Provider().HeroCache().GetHero(heroId);
    if (!hero || !hero->CanReset()) {
        Tips().ShowAlertMessageTip("reset_hero_not_possible");
        co_return metagame::ListedItems();
    }
    const auto quiet = Holder()->DisableCacheObserverForThisMethod();
    metagame::ListedItems returned = Provider().HeroClient().Reset(heroId);
    // The hero goes first in the list, which also keeps a successful reset from ever looking like
    // a cancelled one, even if the client returns nothing.
    returned.insert(returned.begin(), hero);
    co_return returned;
}

Task<> HeroResetFlow::ShowOutcome(std::string heroId, metagame::ListedItems returned) {
    const CancellationToken token = DismissCancellationToken();
    const Task<> seen = Rewards().ShowPopup(returned, std::string(), token);
    co_await seen;
    Rewards().Play(returned, false);
    if (!ResetHeroHelper::DefendsInArena(heroId, Provider())) co_return;

    const Task<bool> answer = Popups().ShowConfirmationPopup("notice", "deck_arena_confirm_change_by_reset_hero",
                                                             "btn_cancel", "go_label", token);
    const bool goes = co_await answer;
    if (!goes) co_return;
    const auto formation = co_await CreateDeckFormationViewController(Factory(), token);
    formation->Setup(battle::MatchType::PvpArena);
    co_await PresentStackFullScreen(formation);
    // Keeps the task running until the formation is closed, so the caller's next step waits for
    // it.
    co_await formation->WaitDismiss();
}

}  // namespace ui
