#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "tour/playtest/opener.h"
#include "ui/screens/popups/consume/use_time_consumables_popup_view_controller.h"
#include "ui/screens/popups/rewards/reward_popup_view_controller.h"
#include "ui/screens/popups/screens.h"

namespace tour {

// With a cost that stays the same whatever the heroes' levels cost.
const Opener topUp("TopUp", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await CreateUseTimeConsumablesPopupViewController(factory);
    popup->Setup({{"soft", 60000}, {"hero-exp", 100}},
                 {"timeconsumable_soft_2h", "timeconsumable_soft_8h", "timeconsumable_hero-exp_2h"});
    co_return popup;
});

// All that this popup can hold at once: a message, what was delivered, and heroes for whom there was no room.
const Opener rewardsWithMail("RewardsWithMail", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await CreateRewardPopupViewController(factory);
    const auto& heroes = factory.UIContext().Provider().HeroCache().GetAllHeroes();
    ui::RewardPopupViewController::MailedRewards mailed;
    for (const std::size_t i : {0, 1})
        mailed.push_back({metagame::Reward("hero", heroes[i]->HeroKey(), 1, heroes[i]->Tier())});
    metagame::ListedItems delivered;
    for (const char* type : {"soft", "hard", "currency_dust", "currency_friendship"})
        delivered.push_back(std::make_shared<metagame::Currency>(type, 25000));
    popup->Setup("auto_retirement_resources_label", delivered, mailed);
    co_return popup;
});

}  // namespace tour
