/*
 * Loads a player's profile, shows it and keeps the friendship in step with the server and the
 * friends cache. Presenting the popup starts LoadProfile, which fills profile_, and the button
 * handlers work from that copy. ChangeFriendship writes the new status to the profile, view and
 * cache before it asks the server, and restores the old one on failure. Changes in the cache come
 * back through FollowFriendship.
 */
#include "ui/screens/social/profile/public_player_profile_view_controller.h"

#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "ui/components/display/state_view.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/guild/screens.h"
#include "ui/screens/guild/search/guild_popup_view_controller.h"
#include "ui/screens/social/profile/fetch_profile.h"
#include "ui/screens/social/screens.h"

namespace ui {

using metagame::FriendshipStatus;

ScreenTask<PublicPlayerProfileViewController> CreatePlayerProfilePopupViewController(ViewControllerFactory& factory,
                                                                                     std::string playerId,
                                                                                     std::string deckKey,
                                                                                     CancellationToken token) {
    return factory.Create<PublicPlayerProfileViewController>("PublicPlayerProfileView", std::move(token),
                                                             std::move(playerId), std::move(deckKey));
}
LIST_SCREEN(CreatePlayerProfilePopupViewController, "PublicPlayerProfileView")

PublicPlayerProfileViewController::PublicPlayerProfileViewController(PublicPlayerProfileView& view, UIContext& context,
                                                                     std::string publicId, std::string deckKey)
    : ViewControllerOf(view, context), publicId_(std::move(publicId)), deckKey_(std::move(deckKey)) {
    // A request and an unblocking go out at once; removing and blocking pass a question and so
    // need a confirmation first.
    OnClick(view_->addFriendButton,
            [this] { return ChangeFriendship(FriendshipStatus::Requested, &FriendsClient::RequestFriendship); });
    OnClick(view_->removeFriendButton, [this] {
        return ChangeFriendship(FriendshipStatus::None, &FriendsClient::DeleteFriendship, "confirm_remove_friend");
    });
    OnClick(view_->blockFriendButton, [this] {
        return ChangeFriendship(FriendshipStatus::Blocked, &FriendsClient::BlockFriend, "confirm_block_friend");
    });
    OnClick(view_->unblockFriendButton,
            [this] { return ChangeFriendship(FriendshipStatus::None, &FriendsClient::UnblockFriend); });
    OnClick(view_->guildButton, &PublicPlayerProfileViewController::GuildButtonClicked);
    OnClick(view_->moreOptionsButton, &PublicPlayerProfileViewController::ShowMoreOptions);
    // A retry runs the whole load again, beginning with the loading state.
    Listen(view_->infoLoading->OnRetry(), [this] { LoadProfile().Forget(); });
    AddCacheObserverCallback(Provider().FriendsCache(), &PublicPlayerProfileViewController::FollowFriendship);
}

Task<> PublicPlayerProfileViewController::LoadProfile() {
    const CancellationToken dismissed = DismissCancellationToken();
    view_->ShowLoading();
    const auto fetched = co_await FetchProfile(Provider(), publicId_, deckKey_);
    // The popup may have been dismissed during the wait; throwing here ends the coroutine before
    // it touches the view.
    dismissed.ThrowIfCancelled();
    if (!fetched) co_return view_->infoLoading->ShowFailed();
    profile_ = std::make_unique<metagame::PublicPlayerProfile>(*fetched.Data);
    // The friendship section needs the friends feature to be unlocked, and is left out when
    // players look at their own profile.
    view_->Show(
        *profile_, deckKey_,
        Provider().FeatureFlagCache().IsFriendsUnlocked() && profile_->PublicId != Provider().PlayerCache().PublicId());
}

// It shows at once, and is taken back if the server refuses.
Task<> PublicPlayerProfileViewController::ChangeFriendship(FriendshipStatus status, Request request,
                                                           std::string question) {
    // Held until the coroutine ends, through both the question and the request. A click in the
    // meantime is dropped, not queued, so two changes can't overlap and restore each other's
    // status.
    const auto alone = changing_.LockIfAvailable();
    if (!alone) co_return;
    if (!question.empty()) {
        const bool sure = co_await Popups().ShowConfirmationPopup(question, DismissCancellationToken());
        if (!sure) co_return;
    }
    // Read after the confirmation, since FollowFriendship may have changed the status while the
    // question was open. A failure must restore the latest status, not the one at the click.
    const FriendshipStatus before = profile_->FriendshipStatus;
    SetStatus(status);
    const metagame::Result<> result = co_await AskFriends(Provider(), request, publicId_);
    if (!result) {
        SetStatus(before);
        Tips().ShowAlertMessageTip(result.Error.Message);
    } else if (request == &FriendsClient::DeleteFriendship) {
        Close();
    }
}

// Needs a loaded profile. It writes the status to all three places, for a change and for its
// reversal alike.
void PublicPlayerProfileViewController::SetStatus(FriendshipStatus status) {
    profile_->FriendshipStatus = status;
    view_->SetupFriendsButtons(status);
    metagame::MetagameFriendsCache& cache = Provider().FriendsCache();
    // A player whom the cache doesn't know yet is added with an entry made from the profile.
    if (cache.GetFriend(publicId_))
        cache.OptSetStatus(publicId_, status);
    else
        cache.AddFriendVolatile(std::make_shared<metagame::Friend>(*profile_, status));
}

// The other one can end a friendship, or agree to one, at any time.
void PublicPlayerProfileViewController::FollowFriendship() {
    const metagame::MetagameFriendsCache& cache = Provider().FriendsCache();
    // Until the cache has its list, a missing player proves nothing, and going on would turn a
    // real friendship into None. Once the list is there, missing does mean None.
    if (!profile_ || !cache.HasList()) return;
    const metagame::FriendPtr known = cache.GetFriend(publicId_);
    // Only the profile and the view are written here, not the cache, so an observer call caused by
    // SetStatus can't start a loop.
    profile_->FriendshipStatus = known ? known->Status : FriendshipStatus::None;
    view_->SetupFriendsButtons(profile_->FriendshipStatus);
}

Task<> PublicPlayerProfileViewController::GuildButtonClicked() {
    // Bound to the loss of focus, not to dismissal: the guild popup isn't wanted once something
    // else covers the profile.
    const CancellationToken covered = FocusOutCancellationToken();
    const auto guild = co_await Provider().GuildClient().GetGuild(profile_->GuildId, covered);
    if (!guild) co_return Tips().ShowAlertMessageTip(guild.Error.Message);
    const auto popup = co_await CreateGuildPopupViewController(Factory(), covered);
    popup->Setup(guild.Data, Guard([this] { EnterJoinedGuild().Forget(); }));
    co_await PresentStackPopup(popup);
}

Task<> PublicPlayerProfileViewController::EnterJoinedGuild() {
    const ScreenTask<> making = CreateGuildViewController(Factory(), false, DismissCancellationToken());
    const ScreenPtr<> guild = co_await making;
    // The guild screen is made before the profile closes, so the profile stays up during the wait,
    // and also if the making throws.
    Close();
    co_await Context().Presenter().PushFullScreen(guild);
}

// An empty list hides the button, so a caller can also use this to withdraw its actions.
void PublicPlayerProfileViewController::ShowMoreOptionsButton(std::vector<ButtonInfo> buttonInfos) {
    moreOptions_ = std::move(buttonInfos);
    view_->moreOptionsButton->SetVisible(!moreOptions_.empty());
}

Task<> PublicPlayerProfileViewController::ShowMoreOptions() {
    const auto popup = co_await CreateProfileMoreOptionsPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(moreOptions_);
    co_await PresentStackPopup(popup);
}

}  // namespace ui
