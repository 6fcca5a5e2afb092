/*
 * Decides whether offers are shown now, and in which order: the carousel with deals and packs
 * first, then the popups that announce advancement rewards and monthly cards. The free functions
 * start a run for screens that just want to go on afterwards. Each popup is awaited until it is
 * dismissed, so they come one after another and the lock is held the whole time.
 */
#include "ui/screens/store/contextual/contextual_offers_flow.h"

#include <algorithm>

#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/campaign_roles.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/store/contextual/announced_offers.h"
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"
#include "ui/screens/store/contextual/deal_reason.h"
#include "ui/screens/store/screens.h"

namespace ui {

namespace {

// For screens that go on afterwards whatever has come of it, also when another run was under way.
Task<> Ended(Task<bool> run, CancellationToken game) {
    try {
        co_await run;
    } catch (const TaskCancelled&) {
        // Two kinds of cancelling end up here. If the game itself is ending, this throws again and
        // the caller stops too; if only this run was turned away, the caller goes on as if nothing
        // had been shown.
        game.ThrowIfCancelled();
    }
}

}  // namespace

Task<> ShowNewContextualOffers(UIContext& context) {
    return Ended(context.Flow().ContextualOffers().TryShowNewContextualOffers(), context.Token());
}

Task<> ShowOldContextualOffer(UIContext& context) {
    return Ended(context.Flow().ContextualOffers().TryShowAnyContextualOfferIfThereIsNoNewOffers(), context.Token());
}

Task<> ShowContextualDealOrPackOffer(UIContext& context) {
    return Ended(context.Flow().ContextualOffers().TryShowAnyContextualDealOrPackOffer(), context.Token());
}

Task<bool> ContextualOffersFlow::TryShowContextualOffers(Mode mode) {
    // Kept in a local so that it lasts over every wait below, up to the end of the run.
    const Locker::Unlocker running = locker_.LockIfAvailable(true);
    bool hasShown = co_await CheckContextualOffers(mode);
    // Announcements belong to the search for something new; the other modes end with the carousel.
    if (mode != Mode::OnlyNew) co_return hasShown;

    if (!HasAdvancementRewards(Provider()) && IsAnnouncementDue("advancement_rewards_popup")) {
        const Task<bool> announced = Announce(CreateAdvancementRewardsPopupViewController(Factory()));
        const bool wasShown = co_await announced;
        hasShown = hasShown || wasShown;
    }
    if (!HasMonthlyCard(Provider()) && IsAnnouncementDue("monthly_cards_popup")) {
        const Task<bool> announced = Announce(CreateMonthlyCardPopupViewController(Factory()));
        const bool wasShown = co_await announced;
        hasShown = hasShown || wasShown;
    }
    co_return hasShown;
}

// The next one waits for another time when the player has just bought something and so reached a level: that is being
// celebrated now.
bool ContextualOffersFlow::IsAnnouncementDue(const std::string& sectionId) const {
    return !Provider().PlayerCache().HasUnseenLevelUp() && GetDeals(sectionId).IsDue(Mode::OnlyNew);
}

ContextualOffersFlow::Offers ContextualOffersFlow::GetDeals(const std::string& sectionId) const {
    const metagame::ProductList deals = Provider().StoreCache().GetValidContextualDeals(sectionId);
    // The first unseen deal, in the order of the store. An empty id beside existing deals means
    // that all have been seen: not due for OnlyNew, but due for the other two modes.
    const auto unseen = std::ranges::find_if(
        deals, [this](const auto& deal) { return !Provider().LocalPersistence().GetDealSeen(deal->Id); });
    return {!deals.empty(), unseen == deals.end() ? "" : (*unseen)->Id};
}

ContextualOffersFlow::Offers ContextualOffersFlow::GetPackOffers() const {
    Offers packs;
    for (const auto& offer : ContextualOffersPopupViewController::GetOfferInfos(Provider())) {
        // The list also holds the deals, which GetDeals has already judged by a mark of their own.
        if (!offer.IsPack) continue;
        packs.Exist = true;
        // The list is sorted by expiry, so this is the unseen pack that ends soonest.
        if (packs.FirstNew.empty() && !Provider().LocalPersistence().GetViewSeen(offer.Id)) packs.FirstNew = offer.Id;
    }
    return packs;
}

// Deals go before packs; the carousel then holds both.
Task<bool> ContextualOffersFlow::CheckContextualOffers(Mode mode) {
    const Offers deals = GetDeals("contextual_deals"), packs = GetPackOffers();
    // Each kind is judged by itself, and one that is due is enough to open the carousel.
    if (!deals.IsDue(mode) && !packs.IsDue(mode)) co_return false;
    const auto carousel = co_await CreateContextualOffersPopupViewController(Factory(), LifeToken());
    // Set before the carousel is presented, because it picks its first page at that moment. In the
    // other modes it is left to choose for itself.
    if (mode == Mode::OnlyNew && deals.IsDue(mode))
        carousel->SetInitialContextualDeal(deals.FirstNew);
    else if (mode == Mode::OnlyNew)
        carousel->SetInitialPackOffer(packs.FirstNew);
    co_await PresentStackPopup(carousel);
    // Without this wait the run would end while the carousel is still open, and the announcements
    // would come on top of it.
    co_await carousel->WaitDismiss(LifeToken());
    co_return true;
}

// Takes the popup while it is still being made, so one method serves both announcements.
Task<bool> ContextualOffersFlow::Announce(ScreenTask<> making) {
    const ScreenPtr<> popup = co_await making;
    co_await PresentStackPopup(popup);
    co_await popup->WaitDismiss(LifeToken());
    co_return true;
}

}  // namespace ui
