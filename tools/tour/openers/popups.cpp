#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "tour/playtest/opener.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/screens/popups/consume/item_consume_popups.h"
#include "ui/screens/popups/consume/use_time_consumables_popup_view_controller.h"
#include "ui/screens/popups/items/changed_item_popup_view_controller.h"
#include "ui/screens/popups/items/item_confirmation_popups.h"
#include "ui/screens/popups/items/item_list_popup_view_controller.h"
#include "ui/screens/popups/rewards/reward_list_popup_view_controller.h"
#include "ui/screens/popups/rewards/reward_popup_view_controller.h"
#include "ui/screens/popups/spend/spend_currency_popup_view_controller.h"

namespace tour {

namespace {

using metagame::ListedItems;

std::shared_ptr<metagame::IItem> Coins(const char* type, std::int64_t amount) {
    return std::make_shared<metagame::Currency>(type, amount);
}

ListedItems SomePrizes() {
    return {Coins("soft", 25000), Coins("hard", 300), Coins("currency_dust", 120)};
}

ListedItems FirstHeroes(ui::ViewControllerFactory& factory, int count) {
    const auto& heroes = factory.UIContext().Provider().HeroCache().GetAllHeroes();
    return {heroes.begin(), heroes.begin() + count};
}

template <class Popup, class... Args>
ui::ScreenTask<> SetUpPopup(ui::ScreenTask<Popup> made, Args... args) {
    const auto popup = co_await made;
    popup->Setup(args...);
    co_return popup;
}

const std::function<void()> NoAction;

}  // namespace

const Opener infoWithText("InfoWithText", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await factory.CreateInfoPopupViewController();
    popup->AddTabInfo("error_generic", "error_generic_desc");
    co_return popup;
});

const Opener rareShards("RareShards", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateItemConsumeShardViewController(), "shard_rare", true);
});

const Opener spend("Spend", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateSpendCurrencyPopupViewController(), "Spend 500 diamonds on this?",
                      Coins("hard", 500), NoAction);
});

const Opener topUp("TopUp", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(
        factory.CreateUseTimeConsumablesPopupViewController(),
        std::vector<metagame::Currency>{{"soft", 60000}, {"hero-exp", 100}},
        std::vector<std::string>{"timeconsumable_soft_2h", "timeconsumable_soft_8h", "timeconsumable_hero-exp_2h"});
});

const Opener rewardsWithMail("RewardsWithMail", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateRewardPopupViewController(), "auto_retirement_resources_label", SomePrizes(),
                      FirstHeroes(factory, 2));
});

const Opener rewardList("RewardList", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateRewardListPopupViewController(), "star_rewards",
                      std::vector<ui::IRewardListPopup::CellInfo>{{"5", true, "iconStar", SomePrizes()},
                                                                  {"10", false, "iconStar", SomePrizes()},
                                                                  {"Stage 12", false, "", SomePrizes()}});
});

const Opener confirmItems("ConfirmItems", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateItemConfirmationPopupViewController(), "resources_returned_label", SomePrizes(),
                      NoAction);
});

const Opener confirmHeroes("ConfirmHeroes", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateItemConfirmationWithDescriptionPopupViewController(), "notice",
                      "These heroes will leave the club.", "Go on?", FirstHeroes(factory, 2), NoAction);
});

const Opener heroList("HeroList", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateItemListPopupViewController(), "Heroes who can wear it", true,
                      FirstHeroes(factory, 18));
});

const Opener changedHero("ChangedHero", [](ui::ViewControllerFactory& factory) {
    return SetUpPopup(factory.CreateChangedItemPopupViewController(), "stargazer_hero_selected",
                      FirstHeroes(factory, 1).back(), FirstHeroes(factory, 2).back());
});

const Opener moreCoins("MoreCoins", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const ui::ScreenPtr<> popup = co_await factory.CreateAcquireResourcesPopupViewController();
    popup.As<ui::IAcquireResourcesPopup>()->SetupToKingsRoadButtons();
    co_return popup;
});

}  // namespace tour
