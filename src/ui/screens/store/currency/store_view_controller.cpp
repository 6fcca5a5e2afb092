/*
 * Assembles the currency store from its tabs and decides which of them the player can reach. A
 * macro gives each tab a class of its own over one shared base, so that ShowTab and the guild
 * check can find a tab by its type. The factory function fixes the order of the tabs, and the
 * constructor relies on that order when it reaches the guild tab by index. Membership of a guild
 * is read anew from the guild cache at each check.
 */
#include "ui/screens/store/currency/store_view_controller.h"

#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "ui/framework/factory/assembly.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/currency/store_tab_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

// The class adds nothing to its base. It exists to be a distinct type, which dynamic_cast and
// ShowTabViewController need to tell one tab from another.
#define STORE_TAB(Name, sectionId, currency)                                                                         \
    class Name##TabViewController final : public StoreTabViewController {                                            \
    public:                                                                                                          \
        using StoreTabViewController::StoreTabViewController;                                                        \
    };                                                                                                               \
    SCREEN_AS(Create##Name##TabViewController, Name##TabViewController, #Name "TabView", #Name "TabView", sectionId, \
              currency)

STORE_TAB(MainStore, "main_store", "soft")
STORE_TAB(GuildStore, "guild_store", "currency_guild_coin")
STORE_TAB(DisbandStore, "disband_store", "currency_hero_coins")
STORE_TAB(GauntletStore, "gauntlet_store", "currency_gauntlet_token")

#undef STORE_TAB

ScreenTask<StoreViewController> CreateStoreViewController(ViewControllerFactory& factory, CancellationToken token) {
    const metagame::MetagameProvider& provider = factory.UIContext().Provider();
    std::vector<TabInfo> tabs = {{CreateMainStoreTabViewController(factory, token)}};
    // Has to stay second: the constructor of StoreViewController takes the guild tab to be at
    // index 1.
    tabs.push_back({CreateGuildStoreTabViewController(factory, token)});
    tabs.push_back({CreateDisbandStoreTabViewController(factory, token)});
    // Comes last, so that leaving it out shifts no other index. The flag is read only while the
    // screen is built.
    if (provider.FeatureFlagCache().IsGauntletEnabled())
        tabs.push_back({CreateGauntletStoreTabViewController(factory, token)});
    return AssembleTabs(factory.Create<StoreViewController>("StoreView", token), std::move(tabs));
}
LIST_SCREEN(CreateStoreViewController, "StoreView")

// The guild may be heard of later, and come and go.
StoreViewController::StoreViewController(WalletTabHolderView& view, UIContext& context)
    : WalletTabHolder(view, context) {
    constexpr int GuildTab = 1;
    const auto hasGuild = [this] { return Provider().GuildCache().HasGuild(); };
    tabBar_.CanPresentTab = [hasGuild](ITabViewController& tab) {
        return !dynamic_cast<GuildStoreTabViewController*>(&tab) || hasGuild();
    };
    // Leaving the guild while its tab is open would strand the player there, so the main tab takes
    // over. A player on another tab stays where they are.
    AddCacheObserverCallback(Provider().GuildCache(), [this, hasGuild] {
        if (!hasGuild() && tabBar_.TabIndex() == GuildTab) tabBar_.SelectMainTab();
    });
    KeepDrawn(*this, [this, hasGuild] { view_->tabBarView->GetButton(GuildTab).SetVisible(hasGuild()); });
}

// Goes by type because the enum and the bar are ordered differently: Disband is 1 in the enum but
// sits at index 2 in the bar, behind the guild.
void StoreViewController::ShowTab(Tab tab) {
    switch (tab) {
        case Tab::Store:
            return tabBar_.ShowTabViewController<MainStoreTabViewController>();
        case Tab::Disband:
            return tabBar_.ShowTabViewController<DisbandStoreTabViewController>();
        case Tab::Gauntlet:
            return tabBar_.ShowTabViewController<GauntletStoreTabViewController>();
        case Tab::Guild:
            return tabBar_.ShowTabViewController<GuildStoreTabViewController>();
    }
}

}  // namespace ui
