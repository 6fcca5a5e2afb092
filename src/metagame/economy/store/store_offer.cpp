/*
 * Keeps the state of a renewable section between sessions, prices its next reset and counts the
 * resets made. The count belongs to a period that ends at UnixRefreshAt.
 */
#include "metagame/economy/store/store_offer.h"

#include <algorithm>

#include "foundation/time/date_time.h"
#include "protocol/data_store.pb.h"

namespace metagame {

StoreOffer::StoreOffer(const protos::DataStoreOffer& message, const MetagameStoreConfig& config)
    : OfferId(message.offerid()), ResetCount(message.resetcount()), UnixRefreshAt(message.unixrefreshat()) {
    if (const auto* own = config.GetOfferConfig(OfferId)) Config = *own;
}

void StoreOffer::SaveTo(protos::DataStoreOffer& message) const {
    message.set_offerid(OfferId);
    message.set_resetcount(ResetCount);
    message.set_unixrefreshat(UnixRefreshAt);
}

Currency StoreOffer::GetResetCost(std::int64_t now) const {
    const std::int64_t count = now < UnixRefreshAt ? ResetCount : 0;
    const std::int64_t last = std::ssize(Config.ResetCostAmounts) - 1;
    // Needs HasResetCost(), since at() throws on an empty list. With costs 50, 100, 200, a count
    // of 0 gives 50 and a count of 5 is capped at index 2, giving 200.
    return {Config.ResetCostType, Config.ResetCostAmounts.at(static_cast<std::size_t>(std::min(count, last)))};
}

void StoreOffer::CountReset(std::int64_t now, std::int64_t sameDayMidnight) {
    if (UnixRefreshAt < now) {
        UnixRefreshAt = sameDayMidnight + foundation::SecondsPerDay;
        // This reset is already the first of the new period.
        ResetCount = 1;
    } else {
        ++ResetCount;
    }
}

}  // namespace metagame
