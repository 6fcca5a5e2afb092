/*
 * Runs the wallet bar and the item strip inside a real stack of screens. The wallet test follows
 * one bar from before its screen is pushed until after it is closed, and asks along the way where
 * rewards should fly to. The other test shows that unknown items are dropped from a strip.
 */
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "ui/components/items/item_list.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screens_fixture.h"

namespace ui {
namespace {

TEST_F(Screens, TheWalletBarFollowsTheCacheAndCatchesRewardsWhileItIsShown) {
    const auto shop = Make("shop");
    auto& view = host.Views().Create<SimpleWalletView>(shop->GetView().Owner());
    auto& wallet = shop->AddComponent<SimpleWalletViewController>(view, *shop);
    wallet.SetCurrencyItems({"soft", "hard", "soft"});
    const auto& destinies = wireframe->RewardAnimator().GetMapItemTypeToDestiny;
    // Nobody answers as long as the shop isn't on the stack; the same holds again after it is
    // closed.
    EXPECT_FALSE(destinies.Ask());

    Stack().PushFullScreen(shop).Forget();
    Settle();
    // Soft is listed twice but has one place, so there are two.
    EXPECT_EQ(destinies.Ask().value().size(), 2u);
    // Spending a negative amount adds 750. The cache has it at once, while the bar waits for the
    // flying icons.
    club.Provider().CurrenciesCache().SpendCurrency({"hard", -750}, {});
    Settle();
    player.ExpectText("hard", "0");  // the diamonds are on their way
    player.Advance(1.2);
    player.ExpectText("hard", "750");
    Shot("wallet");

    const Ref<Node> icon = destinies.Ask()->at("hard");
    wallet.SetCurrencyItems({"soft", "hard", "soft"});
    host.RunFrame();
    // The same items again must keep the existing nodes, or icons in flight would lose their
    // target.
    EXPECT_TRUE(icon);
    wallet.ShowCurrenciesOf(home.Get());
    EXPECT_FALSE(player.Sees("hard"));

    shop->Close();
    Settle();
    EXPECT_FALSE(destinies.Ask());
}

TEST_F(Screens, RewardsThatTheConfigurationsLackAreLeftOut) {
    SetLogThreshold(LogLevel::Exception);
    auto& strip = host.Views().Create<ItemList>(home->GetView().Owner());
    strip.Show({{"gear", "of_a_later_version", 1}, {"chest", "unheard_of", 1}, {"profile", "exp", 120}},
               factory->UIContext());
    host.RunFrame();
    // Only the known item leaves a text.
    EXPECT_EQ(player.TextOf("ItemList"), "120");
}

}  // namespace
}  // namespace ui
