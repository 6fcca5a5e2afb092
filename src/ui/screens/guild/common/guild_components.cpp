/*
 * Runs one check from two triggers, gaining focus and a change in the guild cache, and closes the
 * screen if the player still has no guild a frame later.
 */
#include "ui/screens/guild/common/guild_components.h"

#include "metagame/social/guild/metagame_guild_cache.h"
#include "ui/framework/screen.h"

namespace ui {

CheckHasGuildComponent::CheckHasGuildComponent(UIContext& context) : ViewControllerComponent(context) {
    AddCacheObserverCallback(
        Provider().GuildCache(), [this] { CheckHasGuild().Forget(); }, ObserverType::Focus);
}

void CheckHasGuildComponent::FocusIn() {
    ViewControllerComponent::FocusIn();
    CheckHasGuild().Forget();
}

Task<> CheckHasGuildComponent::CheckHasGuild() {
    metagame::MetagameGuildCache& cache = Provider().GuildCache();
    if (cache.HasGuild()) co_return;
    // The stack may be in the middle of a change.
    co_await NextFrame(FocusOutCancellationToken());
    // Both conditions are read again because the wait may have brought a guild or put another
    // screen on top. A screen that lost focus must not take the news or close.
    if (cache.HasGuild() || !IsFocused()) co_return;
    if (cache.TakeNewsOfLoss()) {
        const Task<> told = Popups().ShowInfoPopup("guild_lost");
        co_await told;
    }
    Close();
}

}  // namespace ui
