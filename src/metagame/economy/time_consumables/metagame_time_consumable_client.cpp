/*
 * Consumes time consumables on the client at once and then reports this to the server, so the
 * caller gets the rewards without waiting for the answer. The amounts before and after are read
 * around the change for analytics, which makes the order of the steps matter. A single item has
 * its rewards applied before the event is sent; with several items the rewards are gathered first
 * and paid in one go at the end, so the amounts after each item have to be calculated.
 */
#include "metagame/economy/time_consumables/metagame_time_consumable_client.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/consume_multiple_time_consumable_items.pb.h"
#include "protocol/consume_time_consumable_item.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/time_consumable.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

constexpr const char* Origin = "TimeConsumableRewards";

// A type without configuration has no reward types, so its analytics event carries empty lists.
std::vector<std::string> GetRewardTypes(const std::optional<TimeConsumable>& item) {
    return item ? item->RewardCurrencyTypes() : std::vector<std::string>();
}

}  // namespace

// The amounts come back in the order of the types; analytics gets both lists and matches them by
// position.
std::vector<std::int64_t> MetagameTimeConsumableClient::GetAmounts(
    const std::vector<std::string>& currencyTypes) const {
    std::vector<std::int64_t> amounts;
    for (const std::string& type : currencyTypes)
        amounts.push_back(Provider().CurrenciesCache().GetCurrencyAmount(type));
    return amounts;
}

RewardsOutput MetagameTimeConsumableClient::ConsumeItem(const std::string& itemType, std::int64_t amount,
                                                        SuccessCallback success, FailureCallback failure) {
    MetagameTimeConsumableCache& cache = Provider().TimeConsumableCache();
    protos::ConsumeTimeConsumableItemArgs args;
    args.set_itemtype(itemType);
    args.set_itemamount(amount);

    const std::vector<std::string> types = GetRewardTypes(cache.GetTimeConsumableByType(itemType));
    // Both the item's own amount and those of its reward currencies must be read before
    // OptConsumeItem and ApplyRewards change them.
    const std::int64_t previousItems = Provider().CurrenciesCache().GetCurrencyAmount(itemType);
    const std::vector<std::int64_t> previousAmounts = GetAmounts(types);
    RewardsOutput output = Rewards().ApplyRewards(cache.OptConsumeItem(itemType, amount), Origin, true);
    AnalyticsWrapper::ConsumeTimeConsumableItem(itemType, amount, previousItems, types, previousAmounts,
                                                GetAmounts(types));
    // The arguments were filled before anything was spent, and the callbacks are moved, so they
    // can't be used after this.
    SendCollected<routes::ConsumeTimeConsumableItem>(output, args, std::move(success), std::move(failure));
    return output;
}

RewardsOutput MetagameTimeConsumableClient::ConsumeMultipleItems(const std::vector<std::string>& itemTypes,
                                                                 const std::vector<std::int64_t>& amounts,
                                                                 SuccessCallback success, FailureCallback failure) {
    MetagameTimeConsumableCache& cache = Provider().TimeConsumableCache();
    // Taken once, so the events of all the items carry the same time.
    const std::int64_t now = Provider().SafeClock().Now();
    protos::ConsumeMultipleTimeConsumableItemsArgs args;
    std::vector<Reward> rewards;
    // They are paid together, so those of the items before count as held.
    const auto getAmounts = [&](const std::vector<std::string>& types) {
        std::vector<std::int64_t> held = GetAmounts(types);
        for (const Reward& reward : rewards) {
            // Holding 100 gold, a first item that pays 50 gives 100 before and 150 after. A second
            // that pays 30 then gives 150 and 180, although the cache still says 100.
            for (std::size_t i = 0; i < types.size(); ++i) held[i] += reward.Type == types[i] ? reward.Amount : 0;
        }
        return held;
    };
    // The lists are matched by position and the shorter one decides: with three types and two
    // amounts, the third type is ignored.
    for (std::size_t i = 0; i < std::min(itemTypes.size(), amounts.size()); ++i) {
        args.add_itemtypes(itemTypes[i]);
        args.add_itemamounts(amounts[i]);
        const std::vector<std::string> types = GetRewardTypes(cache.GetTimeConsumableByType(itemTypes[i]));
        // Spending takes effect at once, unlike the rewards, so a type listed twice shows the
        // reduced amount the second time.
        const std::int64_t previousItems = Provider().CurrenciesCache().GetCurrencyAmount(itemTypes[i]);
        const std::vector<std::int64_t> previousAmounts = getAmounts(types);
        // The rewards must be added before getAmounts is called again below, since it reads this
        // list by reference to get the amounts after.
        for (Reward& reward : cache.OptConsumeItem(itemTypes[i], amounts[i])) rewards.push_back(std::move(reward));
        AnalyticsWrapper::ConsumeMultipleTimeConsumableItems(itemTypes[i], amounts[i], previousItems, types,
                                                             previousAmounts, getAmounts(types), now);
    }
    return Collect<routes::ConsumeMultipleTimeConsumableItems>(RewardHelper::SumRewards(rewards), Origin, args,
                                                               std::move(success), std::move(failure));
}

}  // namespace metagame
