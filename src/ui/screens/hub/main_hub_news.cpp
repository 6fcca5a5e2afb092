#include <algorithm>
#include <string_view>

#include "engine/core/frame_loop.h"
#include "engine/ui/ui.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "ui/framework/flows/reward_flow.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/hub/main_hub_view_controller.h"
#include "ui/screens/settings/rating/rating_due.h"
#include "ui/screens/store/screens.h"

// What the hub tells a player who comes back to it: new levels, offers, purchases that have come through.

namespace ui {
namespace {

// Whoever was away for so many seconds is greeted with an offer.
constexpr float PauseForAnOffer = 30;

constexpr std::string_view Offers[] = {"ContextualDealsPopupView", "ContextualOffersPopupView"};

bool IsAnOfferOpen(const VCPresenter& presenter) {
    return std::ranges::any_of(presenter.Entries(), [](const VCInfo& entry) {
        return std::ranges::count(Offers, entry.ViewController->ToString()) > 0;
    });
}

}  // namespace

Task<> MainHubViewController::ShowNews() {
    {
        const Locker::Unlocker showing = showingNews_.LockIfAvailable();
        if (!showing) co_return;
        const auto block = view_->BlockTouches();
        co_await CheckLevelUps();
        // One question at a time: the campaign tab is about to ask for a rating.
        if (std::exchange(shouldTryShowOldContextualOffer_, false) && !IsRatingDue(Provider())) {
            const Task<> offer = WithToken(ShowOldContextualOffer(Context()), DismissCancellationToken());
            co_await offer;
        }
        // What has just been collected flies first.
        if (owesOffer_) co_await Flow().Reward().WaitForArrival(*this);
        if (IsFocused() && std::exchange(owesOffer_, false)) {
            const Task<> offer = WithToken(ShowContextualDealOrPackOffer(Context()), DismissCancellationToken());
            co_await offer;
        }
    }
    // The store may never answer: the hub works meanwhile.
    co_await CheckStorePendingOrders();
}

Task<> MainHubViewController::CheckLevelUps() {
    // Whoever asks while they are shown waits for the same end.
    const Locker::Unlocker showing = co_await showingLevelUps_.Lock(DismissCancellationToken());
    metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    if (!player.HasUnseenLevelUp()) co_return;
    co_await Flow().Reward().WaitForArrival(*this);
    if (player.LevelUpInfo().HasLeveledUp) {
        const Task<> shown = ShowLevelUpPopup(CreateLevelUpPopupViewController(Factory()), player.LevelUpInfo());
        co_await shown;
        player.MarkSeenLevelUp();
    }
    if (player.VIPLevelUpInfo().HasLeveledUp) {
        const Task<> shown = ShowLevelUpPopup(CreateVIPLevelUpPopupViewController(Factory()), player.VIPLevelUpInfo());
        co_await shown;
        player.MarkSeenVIPLevelUp();
        // Each VIP level has goods of its own.
        Provider().StoreClient().RefreshStore(true).Forget();
    }
}

Task<> MainHubViewController::ShowLevelUpPopup(ScreenTask<> popup, metagame::PlayerLevelUpInfo info) {
    const ScreenPtr<> screen = co_await popup;
    screen.As<ILevelUpPopup>()->Setup(info);
    const Task<bool> closed = Ask(screen);
    co_await closed;
}

// It waits only while the hub is in front: the notice must not turn up in a battle.
Task<> MainHubViewController::CheckStorePendingOrders() {
    const Locker::Unlocker checking = checkingOrders_.LockIfAvailable();
    if (!checking) co_return;
    metagame::MetagameStoreCache& store = Provider().StoreCache();
    const Task<> settled = Until(
        [&store] {
            return store.HasCachedStore() && !store.IsLoading() &&
                   (!store.HasPendingOrders() || store.HasClaimedPendingOrders());
        },
        FocusOutCancellationToken());
    co_await settled;
    if (!store.HasClaimedPendingOrders() || showingLevelUps_.IsLocked()) co_return;

    const Task<> told =
        Popups().ShowInfoPopup("pending_purchased_rewards_on_mailbox", "btn_ok", DismissCancellationToken());
    co_await told;
    store.ClearClaimedPendingOrders();
    Provider().MailboxCache().MarkPendingUpdate();
}

Task<> MainHubViewController::ApplicationReturnedFromPause(float pausedSeconds) {
    if (pausedSeconds < PauseForAnOffer || foundation::LocalPersistenceVolatile::InGameplay()) co_return;
    if (IsAnOfferOpen(Context().Presenter())) co_return;
    // Whoever was typing or choosing something goes on with that; the offer waits in the hub.
    owesOffer_ = !IsFocused() || Ui::Current().Keys().IsVisible();
    if (!owesOffer_) co_await ShowContextualDealOrPackOffer(Context());
}

}  // namespace ui
