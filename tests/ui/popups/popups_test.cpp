#include <gmock/gmock.h>

#include "app/game.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/flights/reward_animation.h"
#include "ui/screens/popups/items/item_confirmation_popups.h"
#include "ui/screens/popups/screens.h"
#include "ui/screens/popups/spend/spend_currency_popup_view_controller.h"

namespace ui {
namespace {

class Popups : public testing::Test {
protected:
    static std::shared_ptr<metagame::IItem> Coins(const char* type, std::int64_t amount) {
        return std::make_shared<metagame::Currency>(type, amount);
    }
    SceneWireframe& Screens() { return test.Game().Screens(); }
    ViewControllerFactory& Factory() { return Screens().Presenter().Peek()->ViewController->Factory(); }
    std::int64_t Held(const char* type) { return test.Provider().CurrenciesCache().GetCurrencyAmount(type); }

    template <class T>
    ScreenPtr<T> Push(const ScreenTask<T>& making) {
        test.Player().Until([&] { return making.Untyped().IsDone(); });
        Screens().Presenter().PushPopup(making.Untyped().Result()).Forget();
        test.Play("advance 0.5");
        return ScreenPtr<T>(making.Untyped().Result().Shared());
    }

    std::size_t Flights() {
        std::vector<RewardAnimation*> flying;
        Screens().Presenter().Peek()->ViewController->GetView().Owner().Parent()->CollectInChildren(flying);
        return flying.size();
    }

    tour::Playtest test{{.Account = "week"}};
};

TEST_F(Popups, SpendingIsConfirmedOnlyWhenWhatWillBePaidIsThere) {
    test.Play("have soft 100; have currency_dust 5");
    const auto popup = Push(CreateSpendCurrencyPopupViewController(Factory()));
    const struct {
        std::int64_t Soft, FallbackDust;
        bool Confirms;
    } cases[] = {{100, 0, true}, {101, 0, false}, {1, 6, false}, {999, 5, true}};
    for (const auto& each : cases) {
        bool confirmed = false;
        popup->SetupFallback("notice", Coins("soft", each.Soft),
                             each.FallbackDust ? Coins("currency_dust", each.FallbackDust) : nullptr,
                             [&] { confirmed = true; });
        test.Play("press btn_confirm; expect SpendCurrencyPopupView");
        EXPECT_EQ(confirmed, each.Confirms) << each.Soft;
    }
}

TEST_F(Popups, AVisitToTheDiamondShopEndsTheQuestionWithNo) {
    test.Play("have hard 1");
    const Task<bool> answer = Screens().PopupShower().ShowSpendCurrencyPopup("notice", Coins("hard", 2));
    test.Play("press btn_confirm GenericPopupView/btn_cancel; press btn_confirm btn_ok; advance 1");
    EXPECT_FALSE(answer.IsDone());
    test.Play("back; advance 1; expect-no SpendCurrencyPopupView");
    ASSERT_TRUE(answer.IsDone());
    EXPECT_FALSE(answer.Result());
}

TEST_F(Popups, EveryWayOutOfAQuestionIsItsCancelAction) {
    const auto popup = Push(CreateItemConfirmationPopupViewController(Factory()));
    int cancelled = 0;
    popup->Setup("notice", {Coins("soft", 1)}, {}, [&] { ++cancelled; });
    test.Play("press btn_confirm btn_cancel close; back; expect ItemConfirmationPopupView");
    EXPECT_EQ(cancelled, 3);
    popup->Setup("notice", {}, {});
    test.Play("back; expect-no ItemConfirmationPopupView");
}

TEST_F(Popups, OverlappingPlaysEachEndOnceAndLeaveNothingBehind) {
    IRewardAnimator& rewards = Screens().RewardAnimator();
    std::string ended;
    // Guild coins are neither in the wallet nor in the bag.
    rewards.Play({Coins("soft", 1), Coins("soft", 2), Coins("currency_dust", 1), Coins("currency_guild_coin", 1)},
                 false, metagame::Unguarded([&] { ended += "first "; }));
    test.Play("advance 0.6");
    EXPECT_EQ(Flights(), 3u);
    rewards.Play({Coins("hard", 1)}, false, metagame::Unguarded([&] { ended += "second "; }));
    rewards.Play(metagame::ListedItems(), true, metagame::Unguarded([&] { ended += "empty "; }));
    test.Play("advance 3; expect-no inventoryContainer");
    EXPECT_EQ(ended, "empty first second ");
    EXPECT_EQ(Flights(), 0u);
}

TEST_F(Popups, ARewardPopupKeepsItsItemsBelowANewerOneAndMailedItemsDontFly) {
    test.Play("without offers");
    Screens().RewardAnimator().Play({Coins("soft", 111)});
    test.Play("expect deliveredItems; advance 0.5");
    test.Provider().MailboxCache().OptCreateEntry(
        metagame::MailboxEntry::ExcessCurrency({"currency", "hard", 222}, 222, 0));
    Screens().RewardAnimator().Play(metagame::ListedItems());
    test.Play(R"(expect mailedItems "222"; advance 1; back)");
    EXPECT_EQ(Flights(), 0u);
    test.Play(R"(expect deliveredItems "111"; expect-no mailedItems; back)");
    EXPECT_EQ(Flights(), 1u);

    test.Game().Restart();
    test.Play("advance 1; wait-for WalletView; advance 2");
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

TEST_F(Popups, ShardsSummonAndTheirPopupGoesWithTheLastOfThem) {
    test.Play("have currency_shard_elite 0; have currency_shard_rare 120; press rightSideBar/fold bag_label \"120\"");
    const std::size_t heroes = test.Provider().HeroCache().GetAllHeroes().size();
    test.Play("press-twice summon_label; advance 1");
    for (int i = 0; i < 12 && Screens().Presenter().Entries().size() > 1; ++i) test.Play("advance 3; back");
    test.Play("expect-no ItemConsumePopupView; expect-in-sync");
    EXPECT_EQ(Held("currency_shard_rare"), 0);
    EXPECT_EQ(test.Provider().HeroCache().GetAllHeroes().size(), heroes + 2);
}

TEST_F(Popups, ToppingUpIsRefusedUntilTheChoiceCoversTheCost) {
    test.Play("have soft 0; have timeconsumable_soft_8h 1; have timeconsumable_soft_2h 0; open TopUp");
    test.Play(
        "press decrementButton; expect-no decrementButton; press btn_use; expect Add_items_to_replenish_resources");
    EXPECT_EQ(Held("timeconsumable_soft_8h"), 1);
    test.Play(R"(press UseTimeConsumablesButton[1]/itemView UseTimeConsumablesButton[1]/itemView; expect "1/1")");
    test.Play("press btn_use; expect RewardPopupView; back; expect-no UseTimeConsumablesPopupView");
    EXPECT_GE(Held("soft"), 60000);
    test.Play("expect-in-sync");
}

}  // namespace
}  // namespace ui
