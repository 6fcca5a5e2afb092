/*
 * Sends a new club name or badge to the server without making the caller wait, and asks for
 * whichever of them the server lacks. Each change pairs a client call with a Reply, whose task
 * TellIfRefused awaits in the background. The asking shows its popups one after the other.
 */
#include "ui/screens/social/identity/club_identity.h"

#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/social/screens.h"

namespace ui {

namespace {

Task<> TellIfRefused(UIContext* context, Task<metagame::Result<>> change) {
    // Taken before the wait, because the context may be gone when the reply comes. The check after
    // the wait has to stand before the context is touched again.
    const CancellationToken life = context->Token();
    const metagame::Result<> result = co_await change;
    life.ThrowIfCancelled();
    if (!result) context->TipShower().ShowAlertMessageTip(result.Error.Message);
}

// Ends only when the popup has been dismissed, which is what keeps the name and badge popups from
// overlapping.
Task<> ShowUntilClosed(UIContext* context, ScreenTask<> making, CancellationToken token) {
    const ScreenPtr<> popup = co_await making;
    co_await context->Presenter().PushPopup(popup);
    token.ThrowIfCancelled();
    co_await popup->WaitDismiss(token);
}

Task<> AskForWhatIsMissing(UIContext* context, CancellationToken token) {
    const metagame::MetagamePlayerCache& player = context->Provider().PlayerCache();
    if (!player.IsServerNameSet())
        co_await ShowUntilClosed(context, CreateChooseClubNamePopupViewController(context->VcFactory(), token), token);
    // Read after the name popup has gone, and through a reference to the cache, so it sees what
    // changed meanwhile.
    if (!player.IsServerClubBadgeSet())
        co_await ShowUntilClosed(context, CreateChooseClubBadgePopupViewController(context->VcFactory(), token), token);
}

}  // namespace

Task<> AskForClubNameAndBadge(UIContext& context, CancellationToken token) {
    return AskForWhatIsMissing(&context, std::move(token));
}

void ChangeClubName(UIContext& context, const std::string& name) {
    const Reply<> reply;
    context.Provider().PlayerClient().ChangeName(name, reply.Success(), reply.Failure("error_change_club_name"));
    TellIfRefused(&context, reply.Task()).Forget();
}

void ChangeClubBadge(UIContext& context, const metagame::ClubBadgeInfo& badge, metagame::RandomBadgeParts random) {
    const Reply<> reply;
    context.Provider().PlayerClient().ChangeClubBadge(badge, random, reply.Success(),
                                                      reply.Failure("error_change_club_badge"));
    TellIfRefused(&context, reply.Task()).Forget();
}

}  // namespace ui
