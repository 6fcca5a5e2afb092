/*
 * Takes a page about the player's own guild from hidden to drawn. Presenting starts ShowGuild,
 * which hides the content, refreshes the guild if asked to, and then either leaves for the search
 * or draws and fades in. A change in the cache goes straight to UpdateView, so both paths draw
 * through the same method.
 */
#include "ui/screens/guild/common/guild_page.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/motion/ui_tweens.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/guild/screens.h"

namespace ui {

ELEMENT(GuildPageView, CanvasView, nameText, bannerBadge, header, viewCanvasGroup, loadingContainer)

GuildPage::GuildPage(UIContext& context, GuildPageView& view, bool refreshGuild, std::function<void()> drawRest)
    : ViewControllerComponent(context), view_(&view), refreshGuild_(refreshGuild), drawRest_(std::move(drawRest)) {
    TipRegister();
    AddComponent<CheckHasGuildComponent>(context);
    AddCacheObserverCallback(Provider().GuildCache(), &GuildPage::UpdateView, ObserverType::Focus);
}

void GuildPage::PresentImplementation() {
    ViewControllerComponent::PresentImplementation();
    analytics::AnalyticsWrapper::OpenGuildView();
    ShowGuild().Forget();
}

Task<> GuildPage::ShowGuild() {
    view_->viewCanvasGroup->SetAlpha(0);
    if (refreshGuild_) {
        const auto refreshed = WithFeedback(Provider().GuildClient().RefreshGuild(DismissCancellationToken()), false,
                                            [this](CancellationToken token) { return ShowLoading(token); });
        co_await refreshed;
        view_->loadingContainer->SetActive(false);
        // The refresh may have shown that the guild is gone. Leaving here skips the drawing, and
        // the content stays at the alpha of 0 set above.
        if (!Provider().GuildCache().HasGuild()) co_return co_await GoToSearch();
    }
    UpdateView();
    FadeTo(*view_->viewCanvasGroup, 1, 0.3f);
}

Task<> GuildPage::ShowLoading(CancellationToken token) {
    // ShowGuild switches the container off once, after the refresh, so switching it on under a
    // cancelled token could leave it showing.
    if (!token.IsCancelled()) view_->loadingContainer->SetActive(true);
    return DoneTask();
}

Task<> GuildPage::GoToSearch() {
    const ScreenTask<> making = CreateSearchGuildViewController(Factory());
    const ScreenPtr<> search = co_await making;
    co_await Wireframe().PresentMainHub(MainHubTab::Club, search);
}

void GuildPage::UpdateView() {
    const metagame::GuildPtr guild = Provider().GuildCache().Guild();
    // When the cache has no guild, the last drawing stays as it is.
    if (!guild) return;
    view_->nameText->SetPlayerText(guild->Name);
    view_->bannerBadge->Setup(guild->BadgeMask);
    view_->header->ShowOwn(*guild, TipRegister());
    drawRest_();
}

}  // namespace ui
