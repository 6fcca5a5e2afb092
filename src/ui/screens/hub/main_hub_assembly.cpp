/*
 * Puts the main hub together from its tabs, the two inner tabs of the heroes menu, and its
 * widgets. The tasks for all of them are created first and awaited afterwards, so the order of
 * making is independent of the order of adding, which follows HubTabs. The caller gets the hub
 * only once everything is in it.
 */
#include <map>

#include "ui/framework/screen.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/hub/hub_tabs.h"
#include "ui/screens/hub/main_hub_view_controller.h"
#include "ui/screens/hub/screens.h"
#include "ui/screens/social/screens.h"

namespace ui {

// All screens of the hub are made in the same frames. Whatever isn't put in goes with its pointer, also after a
// cancellation.
ScreenTask<MainHubViewController> CreateMainHubViewController(ViewControllerFactory& factory, CancellationToken token) {
    using metagame::BadgeType;
    const auto holder = factory.Create<MainHubViewController>("MainHubView", token);
    // Looked up by tab below, since HubTabs has another order. A new row there needs an entry here
    // too, or at() throws.
    std::map<MainHubTab, ScreenTask<>> tabs;
    tabs.emplace(MainHubTab::Campaign, CreateCampaignMenuViewController(factory, token));
    tabs.emplace(MainHubTab::Heroes, CreateHeroesMenuViewController(factory, token));
    tabs.emplace(MainHubTab::Club, CreateClubMenuViewController(factory, token));
    tabs.emplace(MainHubTab::Compete, CreateCompeteMenuViewController(factory, token));
    tabs.emplace(MainHubTab::Chat, CreateChatMenuViewController(factory, token));
    const ScreenTask<> heroesList = CreateHeroesListViewController(factory, token);
    const ScreenTask<> portraits = CreateHeroesPortraitsViewController(factory, token);
    const ScreenTask<> wallet = CreateWalletViewController(factory, token);
    const ScreenTask<> sideBars = CreateSideBarsViewController(factory, token);

    const ScreenPtr<MainHubViewController> hub = co_await holder;
    for (const HubTab& row : HubTabs) {
        const ScreenTask<>& making = tabs.at(row.Tab);
        const ScreenPtr<> tab = co_await making;
        // Null for the other tabs, which skip this block. The heroes menu gets its list and its
        // album, in that order, before it goes into the hub itself.
        if (const auto menu = row.Tab == MainHubTab::Heroes ? tab.As<IHeroesMenu>() : nullptr) {
            const ScreenPtr<> list = co_await heroesList;
            // The list goes in as the main tab, the album below doesn't.
            menu->AddTab(list.As<ITabViewController>(), true, BadgeType::StarsTabButton);
            const ScreenPtr<> album = co_await portraits;
            menu->AddTab(album.As<ITabViewController>(), false, BadgeType::PortraitTabButton);
        }
        hub->AddTab(row, tab.As<ITabViewController>());
    }
    // Both widgets are awaited before either is added, so no wait comes between the check of the
    // token and the two calls.
    const ScreenPtr<> below = co_await sideBars;
    const ScreenPtr<> above = co_await wallet;
    // The last chance to stop: a cancellation that came during the waits throws here, and the hub
    // isn't returned.
    token.ThrowIfCancelled();
    hub->AddWidget(WidgetType::SideBars, below);
    hub->AddWidget(WidgetType::Wallet, above);
    co_return ScreenPtr<>(hub);
}
LIST_SCREEN(CreateMainHubViewController, "MainHubView")

}  // namespace ui
