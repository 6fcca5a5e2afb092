// The home of a guild's members: its chat, and the ways to the members, the bosses and the store.

#include <algorithm>

#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "metagame/social/chat/metagame_chat_client.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/guild/common/guild_page.h"
#include "ui/screens/guild/screens.h"
#include "ui/screens/social/chat/chat_panel.h"
#include "ui/screens/social/chat/chat_scroll_view.h"
#include "ui/screens/store/currency/store_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

class GuildHallView final : public GuildPageView {
public:
    Ref<Button> membersButton, goalRushButton, storeButton;
    Ref<Label> onlineText;
    Ref<ChatScrollView> chat;
};
ELEMENT(GuildHallView, GuildPageView, membersButton, goalRushButton, storeButton, onlineText, chat)

class GuildHallViewController final : public ViewControllerOf<GuildHallView> {
public:
    GuildHallViewController(GuildHallView& view, UIContext& context, bool refreshGuild)
        : ViewControllerOf(view, context) {
        // GuildPage draws the shared parts and calls ShowWhoIsOnline each time it has done so. The
        // count therefore follows the guild cache without an observer of its own here.
        AddComponent<GuildPage>(context, view, refreshGuild, [this] { ShowWhoIsOnline(); });
        // The guild's room is looked up through a callback, so the panel can ask for it again
        // instead of being tied to what the cache held at construction.
        chat_ =
            &AddComponent<ChatPanel>(context, *view.chat, [this] { return Provider().ChatCache().FindGuildRoom(); });
        OnClick(view.membersButton, [this] {
            return PresentStackFullScreen(CreateGuildViewController(Factory(), false, DismissCancellationToken()));
        });
        OnClick(view.goalRushButton, [this] {
            return PresentStackFullScreen(CreateGuildBossViewController(Factory(), DismissCancellationToken()));
        });
        OnClick(view.storeButton, &GuildHallViewController::OpenStore);
    }

private:
    void PresentImplementation() override {
        // A chat that is already connected is left alone. The retry isn't awaited, so presenting
        // the screen doesn't wait for it.
        if (!Provider().ChatClient().IsConnected()) chat_->RetryUpdate().Forget();
    }

    void ShowWhoIsOnline() {
        // The local player counts whatever their stored status is: with three others online and
        // the player's own entry marked offline, the result is 4. A member who meets both
        // conditions still counts once.
        const auto online = std::ranges::count_if(Provider().GuildCache().Members(), [this](const auto& member) {
            return member->OnlineStatus == metagame::OnlineStatus::Online || member->PlayerId == playerId_;
        });
        view_->onlineText->SetText(foundation::Localize("guild_online_n", online));
    }

    Task<> OpenStore() {
        const auto store = co_await CreateStoreViewController(Factory(), DismissCancellationToken());
        store->ShowTab(StoreViewController::Tab::Guild);
        // The tab is chosen and the check added before the store is presented. The store thus
        // opens on the guild's tab, and closes by itself if the player loses the guild while it is
        // on top.
        store->AddComponent<CheckHasGuildComponent>(Context());
        co_await PresentStackFullScreen(store);
    }

    ChatPanel* chat_;
    // Initialised after the base class, which supplies Provider(), and before the constructor's
    // body runs, so the callbacks set up there find it filled.
    const std::string playerId_ = Provider().PlayerCache().PublicId();
};

ScreenTask<GuildHallViewController> CreateGuildHallViewController(ViewControllerFactory& factory, bool refreshGuild,
                                                                  CancellationToken token) {
    return factory.Create<GuildHallViewController>("GuildHallView", token, refreshGuild);
}
LIST_SCREEN(CreateGuildHallViewController, "GuildHallView")

}  // namespace ui
