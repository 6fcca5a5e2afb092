/*
 * Holds what happens when a shortcut is pressed: each handler creates a screen or popup and puts
 * it on the stack. Those that depend on a gift, a quest or an unlock check it again at the press,
 * because the bar may have been built while things stood differently. Screens that need data are
 * created, set up and then presented, in that order. Sharing the game opens no screen of the hub
 * but reports its outcome to analytics and, on success, to the quests.
 */
#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/util/deep_link.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/screen.h"
#include "ui/framework/sharing.h"
#include "ui/screens/campaign/campaign_roles.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/events/double_rewards_popup_view_controller.h"
#include "ui/screens/events/screens.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/gear/screens.h"
#include "ui/screens/hub/side_bars/side_bars_view_controller.h"
#include "ui/screens/popups/screens.h"
#include "ui/screens/quests/screens.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/social/screens.h"
#include "ui/screens/store/screens.h"

// Where the shortcuts lead.

namespace ui {

Task<> SideBarsViewController::PurchaseGiftButtonClicked() {
    // The gift may have gone since the button was made; the press then does nothing.
    if (!Provider().PurchaseGiftCache().HasPurchaseGift(DefaultGift)) co_return;
    co_await PresentStackPopup(CreatePurchaseGiftPopupViewController(Factory()));
}

Task<> SideBarsViewController::OffersButtonClicked() {
    return PresentStackFullScreen(CreateOffersViewController(Factory()));
}

Task<> SideBarsViewController::EventsButtonClicked() {
    return PresentStackFullScreen(CreateEventsViewController(Factory(), DismissCancellationToken()));
}

// The event is taken by value: the coroutine needs it after its first wait, when the caller's
// object may be gone.
Task<> SideBarsViewController::GameEventButtonClicked(metagame::PlayerEvent playerEvent) {
    namespace Kind = metagame::PlayerEvents::Kind;
    const std::string kind = playerEvent.Kind();
    const CancellationToken hidden = DismissCancellationToken();
    if (kind == Kind::TrialHero) {
        const ScreenPtr<> popup = co_await CreateTrialHeroPopupViewController(Factory(), hidden);
        // Setup tells the popup which event it is about, so it has to come before the popup is
        // presented.
        popup.As<ITrialHeroPopup>()->Setup(playerEvent.Id);
        co_await PresentStackPopup(popup);
    } else if (kind == Kind::DoubleBountyRewards || kind == Kind::DoubleGauntletRewards) {
        // Both kinds of doubled rewards share this popup, which gets the whole event and not just
        // its id, as it must tell them apart.
        const auto popup = co_await CreateDoubleRewardsPopupViewController(Factory(), hidden);
        popup->Setup(playerEvent);
        co_await PresentStackPopup(popup);
    } else if (kind == Kind::QuestExploration) {
        const ScreenPtr<> screen = co_await CreateExplorationQuestViewController(Factory(), hidden);
        screen.As<IPlayerEventScreen>()->Setup(playerEvent.Id);
        co_await PresentStackFullScreen(screen);
    } else {
        Tips().ShowAlertMessageTip("Not implemented yet!");
    }
}

Task<> SideBarsViewController::BootcampButtonClicked() {
    // The button can outlast the quest, so a late press gets a tip instead of a screen about a
    // finished quest.
    if (HasBootcampQuestExpired()) co_return Tips().ShowAlertMessageTip("event_finished");
    co_await PresentStackFullScreen(CreateBootcampViewController(Factory()));
}

Task<> SideBarsViewController::DailyLoginButtonClicked() {
    if (!HasFirstDailyLoginQuest()) co_return Tips().ShowAlertMessageTip("event_finished");
    co_await PresentStackFullScreen(CreateFirstDailyLoginViewController(Factory()));
}

Task<> SideBarsViewController::ContextualDealsButtonClicked() {
    return PresentStackPopup(CreateContextualOffersPopupViewController(Factory(), DismissCancellationToken()));
}

Task<> SideBarsViewController::AssemblyOfHeroesButtonClicked() {
    return PresentStackPopup(CreateQuestAssemblyOfHeroesPopupViewController(Factory()));
}

Task<> SideBarsViewController::QuestButtonClicked() {
    return PresentStackFullScreen(CreateQuestViewController(Factory()));
}

Task<> SideBarsViewController::BagButtonClicked() {
    const ScreenPtr<> bag = co_await CreateInventoryViewController(Factory());
    // Cleared once the bag's screen exists but before it opens. If creating it throws, the badge
    // stays lit.
    Provider().NotificationBadgeCache().Custom().ClearBagNotification();
    co_await PresentStackPopup(bag);
}

Task<> SideBarsViewController::MailboxButtonClicked() {
    return PresentStackFullScreen(CreateMailboxViewController(Factory()));
}

Task<> SideBarsViewController::FriendsButtonClicked() {
    std::string lockText;
    // The call fills lockText with the reason, which is shown as the tip when friends are still
    // locked.
    if (!Provider().FeatureFlagCache().IsFriendsUnlocked(lockText)) co_return Tips().ShowAlertMessageTip(lockText);
    // The question about name and badge comes first and is waited for; its result is not looked
    // at, so the screen follows either way.
    co_await AskForClubNameAndBadge(Context(), DismissCancellationToken());
    co_await PresentStackFullScreen(CreateFriendsViewController(Factory()));
}

Task<> SideBarsViewController::LeaderboardButtonClicked() {
    const CancellationToken hidden = DismissCancellationToken();
    co_await AskForClubNameAndBadge(Context(), hidden);
    co_await PresentStackFullScreen(CreateHallOfFameViewController(Factory(), hidden));
}

Task<> SideBarsViewController::InviteFriends() {
    using analytics::AnalyticsWrapper;
    AnalyticsWrapper::InviteFriendsClicked();
    std::string text = foundation::Localize("share_game_message");
    // Without a server address the message goes out as it is, and the player is not asked for a
    // name that it would not contain.
    if (const std::string server = Context().AppDelegate().ServerAddress(); !server.empty()) {
        co_await AskForClubNameAndBadge(Context(), DismissCancellationToken());
        const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
        // The name is read after the question, so one given just now is already in the text. An id
        // shorter than eight characters is used whole.
        text += " " + foundation::Localize("share_game_place", server, player.Name(), player.PublicId().substr(0, 8));
    }
    // A link stored on the device under "share_link" takes precedence over the built-in one.
    const Task<bool> sharing = Share(Context(), {.subject = foundation::Localize("share_game_title"),
                                                 .text = text,
                                                 .link = foundation::LocalPersistenceDevice::Raw().GetString(
                                                     "share_link", foundation::DeepLink::GameLink)});
    const bool hasShared = co_await sharing;
    // A share that was not completed is counted and ends here: it neither marks the game as shared
    // nor advances the quest.
    if (!hasShared) co_return AnalyticsWrapper::InviteFriendsNotShared();
    AnalyticsWrapper::InviteFriendsShared();
    Provider().LocalPersistence().MarkSharedGameWithFriend();
    // Nobody waits for the quest's answer; the share is already marked in the local storage by
    // then.
    Provider().QuestClient().NotifyQuestStepFromClient("share_game", 1).Forget();
}

}  // namespace ui
