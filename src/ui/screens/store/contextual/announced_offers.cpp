/*
 * Tells from the cached data of the player whether an announced offer is already owned.
 */
#include "ui/screens/store/contextual/announced_offers.h"

#include <algorithm>

#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/framework/metagame_provider.h"

namespace ui {

bool HasAdvancementRewards(const metagame::MetagameProvider& provider) {
    return provider.PremiumCache().GetPremiumAmount("advancement_rewards") > 0;
}

bool HasMonthlyCard(const metagame::MetagameProvider& provider) {
    constexpr int lastDays = 2;
    const metagame::MetagameMonthlyCardCache& cards = provider.MonthlyCardCache();
    // The longer of the two cards decides: with 3 days left the player counts as having one, with
    // 2 no longer.
    return std::max(cards.Standard().RemainingDays, cards.Deluxe().RemainingDays) > lastDays;
}

}  // namespace ui
