/*
 * Serves the player's store offers from their own GetStoreOffersResponse record, renews an offer
 * for a price and takes the choice of a hero for the special deals. Reading the offers changes
 * nothing; scheduleOffers is the request that brings the store up to date.
 */
#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/economy/store/store_offer.h"
#include "protocol/get_store_offers.pb.h"
#include "protocol/reset_offer.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/select_store_special_deal_hero.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/store/player_store.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

const Serve<routes::ScheduleOffers> scheduleOffers([](RouteContext& context, const protos::DefaultArgs&) {
    UpdateStore(context);
});

const Serve<routes::GetStoreOffers> getStoreOffers([](RouteContext& context, const protos::DefaultArgs&) {
    return context.Own<protos::GetStoreOffersResponse>();
});

const Serve<routes::ResetOffer> resetOffer([](RouteContext& context, const protos::ResetOfferArgs& args) {
    auto& offers = *context.Own<protos::GetStoreOffersResponse>().mutable_datastoreoffers();
    // Points into the player's record, so that SaveTo below changes the offer in place.
    const auto saved = std::ranges::find(offers, args.offerid(), &protos::DataStoreOffer::offerid);
    Require(saved != offers.end(), "No offer " + args.offerid());
    metagame::StoreOffer offer(*saved, Config<metagame::MetagameStoreConfig>(context));
    Require(offer.HasResetCost(), "An offer that can't be renewed");
    // The price is asked before CountReset, so this renewal doesn't count towards its own cost.
    Spend(context, offer.GetResetCost(context.Now()));
    offer.CountReset(context.Now(), foundation::SafeClock::Midnight(context.Now()));
    // Has to come before RenewSection, which gets only the offer's id and so can't see the new
    // count in the local copy.
    offer.SaveTo(*saved);
    RenewSection(context, args.offerid());
});

const Serve<routes::SelectStoreSpecialDealHero> selectStoreSpecialDealHero(
    [](RouteContext& context, const protos::SelectStoreSpecialDealHeroArgs& args) {
        // The pointer is null when the configuration has no special deals; every choice is then
        // refused.
        const auto* offer = Config<metagame::MetagameStoreConfig>(context).GetOfferConfig("special_deals");
        Require(offer && std::ranges::count(offer->SelectableHeroKeys, args.herokey()) > 0,
                "A hero that can't be chosen");
        SelectSpecialDealHero(context, args.herokey());
    });

}  // namespace server
