#include "ui/screens/store/contextual/contextual_offers_flow.h"

#include <algorithm>

#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/campaign_roles.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"
#include "ui/screens/store/contextual/deal_reason.h"
#include "ui/screens/store/screens.h"

namespace ui {

namespace {

// Whoever has a monthly card for longer isn't offered one.
constexpr std::int32_t LastDaysOfACard = 2;

// For screens that go on afterwards whatever has come of it, also when another run was under way.
Task<> Ended(Task<bool> run, CancellationToken game) {
    try {
        co_await run;
    } catch (const TaskCancelled&) {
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
    const Locker::Unlocker running = locker_.LockIfAvailable(true);
    bool hasShown = co_await CheckContextualOffers(mode);
    if (mode != Mode::OnlyNew) co_return hasShown;

    const bool hasAdvancement = Provider().PremiumCache().GetPremiumAmount("advancement_rewards") > 0;
    if (!hasAdvancement && GetDeals("advancement_rewards_popup").IsDue(mode)) {
        const Task<bool> announced = Announce(CreateAdvancementRewardsPopupViewController(Factory()));
        const bool wasShown = co_await announced;
        hasShown = hasShown || wasShown;
    }
    const metagame::MetagameMonthlyCardCache& cards = Provider().MonthlyCardCache();
    const bool hasCard = std::max(cards.Standard().RemainingDays, cards.Deluxe().RemainingDays) > LastDaysOfACard;
    if (!hasCard && GetDeals("monthly_cards_popup").IsDue(mode)) {
        const Task<bool> announced = Announce(CreateMonthlyCardPopupViewController(Factory()));
        const bool wasShown = co_await announced;
        hasShown = hasShown || wasShown;
    }
    co_return hasShown;
}

ContextualOffersFlow::Offers ContextualOffersFlow::GetDeals(const std::string& sectionId) const {
    const metagame::ProductList deals = Provider().StoreCache().GetValidContextualDeals(sectionId);
    const auto unseen = std::ranges::find_if(
        deals, [this](const auto& deal) { return !Provider().LocalPersistence().GetDealSeen(deal->Id); });
    return {!deals.empty(), unseen == deals.end() ? "" : (*unseen)->Id};
}

ContextualOffersFlow::Offers ContextualOffersFlow::GetPackOffers() const {
    Offers packs;
    for (const auto& offer : ContextualOffersPopupViewController::GetOfferInfos(Provider())) {
        if (!offer.IsPack) continue;
        packs.Exist = true;
        if (packs.FirstNew.empty() && !Provider().LocalPersistence().GetViewSeen(offer.Id)) packs.FirstNew = offer.Id;
    }
    return packs;
}

// Deals go before packs; the carousel then holds both.
Task<bool> ContextualOffersFlow::CheckContextualOffers(Mode mode) {
    const Offers deals = GetDeals("contextual_deals"), packs = GetPackOffers();
    if (!deals.IsDue(mode) && !packs.IsDue(mode)) co_return false;
    const auto carousel = co_await CreateContextualOffersPopupViewController(Factory(), LifeToken());
    if (mode == Mode::OnlyNew && deals.IsDue(mode))
        carousel->SetInitialContextualDeal(deals.FirstNew);
    else if (mode == Mode::OnlyNew)
        carousel->SetInitialPackOffer(packs.FirstNew);
    co_await PresentStackPopup(carousel);
    co_await carousel->WaitDismiss(LifeToken());
    co_return true;
}

Task<bool> ContextualOffersFlow::Announce(ScreenTask<> making) {
    const ScreenPtr<> popup = co_await making;
    co_await PresentStackPopup(popup);
    co_await popup->WaitDismiss(LifeToken());
    co_return true;
}

}  // namespace ui
