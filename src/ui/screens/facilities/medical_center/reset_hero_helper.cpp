#include "ui/screens/facilities/medical_center/reset_hero_helper.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/setup/deck_formation_view_controller.h"

namespace ui {

metagame::ListedItems ResetHeroHelper::CashBackAllItems(const metagame::HeroPtr& hero) const {
    metagame::ListedItems items = {hero};
    for (const auto& gear : Provider().GearCache().GetHeroGears(hero->Id())) items.push_back(gear);
    for (const auto& currency : Provider().HeroCache().GetCashBackFromHeroSpentPerCurrency(*hero))
        items.push_back(currency.Clone());
    return items;
}

metagame::Currency ResetHeroHelper::Cost() const {
    return Provider().ConfigCache().HeroConfig().Reset.GetCostForStageId(Provider().PlayerCache().CampaignStageId());
}

bool ResetHeroHelper::CanPay() const {
    return Provider().CurrenciesCache().HasEnoughCurrency(Cost());
}

void ResetHeroHelper::ShowCost(CostInfo& costInfo) {
    const metagame::Currency cost = Cost();
    costInfo.SetVisible(cost.Amount() > 0);
    costInfo.Setup(Provider().CurrenciesCache().GetCurrencyAmount(cost.Type()), cost, TipRegister());
}

Task<metagame::ListedItems> ResetHeroHelper::Reset(std::string heroId) {
    const auto cost = std::make_shared<metagame::Currency>(Cost());
    if (cost->Amount() > 0) {
        const std::string question =
            foundation::Localize("spend_currency_to_reset_hero", foundation::ToShortNumber(cost->Amount()),
                                 foundation::Localize(metagame::GetNameLocalizationKey(*cost)));
        const Task<bool> answer = Popups().ShowSpendCurrencyPopup(question, cost, DismissCancellationToken());
        const bool pays = co_await answer;
        if (!pays) co_return metagame::ListedItems();
    }
    const metagame::HeroPtr hero = Provider().HeroCache().GetHero(heroId);
    if (!hero || !hero->CanReset()) {
        Tips().ShowAlertMessageTip("reset_hero_not_possible");
        co_return metagame::ListedItems();
    }
    const metagame::ListedItems returned = CashBackAllItems(hero);
    const auto quiet = Holder()->DisableCacheObserverForThisMethod();
    Provider().HeroClient().Reset(heroId);
    co_return returned;
}

bool ResetHeroHelper::DefendsInArena(const std::string& heroId) const {
    return Provider().DeckCache().DeckHasHeroId("pvparena", heroId);
}

Task<> ResetHeroHelper::ShowOutcome(std::string heroId, metagame::ListedItems returned) {
    const CancellationToken token = DismissCancellationToken();
    const Task<> seen = Rewards().ShowPopup(returned, std::string(), token);
    co_await seen;
    Rewards().Play(returned, false);
    if (!DefendsInArena(heroId)) co_return;

    const Task<bool> answer = Popups().ShowConfirmationPopup("notice", "deck_arena_confirm_change_by_reset_hero",
                                                             "btn_cancel", "go_label", token);
    const bool goes = co_await answer;
    if (!goes) co_return;
    const auto formation = co_await Factory().CreateDeckFormationViewController(token);
    formation->Setup(battle::MatchType::PvpArena);
    co_await PresentStackFullScreen(formation);
    co_await formation->WaitDismiss();
}

}  // namespace ui
