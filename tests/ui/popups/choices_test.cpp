/*
 * Checks two pieces of list logic without any screen: which time items are chosen to cover missing
 * hours, and which currencies the inventory shows and in what order. The first test runs
 * TimeConsumableChoice over a table of holdings, the second feeds a mixed pocket to
 * ListInventoryCurrencies.
 */
#include <gmock/gmock.h>

#include "ui/screens/popups/consume/time_consumable_choice.h"
#include "ui/screens/popups/inventory/inventory_items.h"

namespace ui {
namespace {

using metagame::TimeConsumable;
using testing::ElementsAre;

TimeConsumable Hours(std::int32_t hours, std::int64_t held, std::vector<std::string> yields = {"soft"}) {
    const TimeConsumable::TimeConsumableConfig config{.Id = "", .Hours = hours, .RewardCurrencyTypes = yields};
    return {{"timeconsumable_any", held}, &config};
}

TEST(TimeConsumableChoice, TakesTheLongestFirstAndOnlyWhatCanHelp) {
    const struct {
        std::int64_t Missing;
        std::vector<TimeConsumable> Held;
        // Amounts in the order of Entries, longest first, not in the order held. For 10 hours, {1,
        // 2} means one item of 8 hours and two of 1 hour, although the short ones were passed in
        // first.
        std::vector<std::int64_t> Chosen;
    } cases[] = {
        {3, {Hours(2, 1), Hours(8, 1)}, {1, 0}},
        {10, {Hours(1, 5), Hours(8, 1)}, {1, 2}},
        {99, {Hours(8, 2)}, {2}},
        {0, {Hours(8, 2)}, {0}},
        {5, {Hours(8, 1, {"hero-exp"}), Hours(2, 9)}, {0, 3}},
        {5, {Hours(8, 0), Hours(0, 4), Hours(8, 1, {"soft", "hero-exp"})}, {}},
    };
    for (const auto& each : cases) {
        TimeConsumableChoice choice(each.Held);
        // The last item may overshoot: 5 hours from items of 2 take three, which makes 6. In the
        // final case no entry is left, since the items are none held, of zero hours, or yielding
        // two currencies.
        choice.Cover("soft", each.Missing);
        std::vector<std::int64_t> chosen;
        for (const auto& entry : choice.Entries()) chosen.push_back(entry.ConsumeAmount);
        EXPECT_EQ(chosen, each.Chosen) << each.Missing << " hours";
    }
}

TEST(InventoryItems, DustComesFirstThenHoursByKindThenTheRest) {
    metagame::MetagameTimeConsumableConfig config;
    // Only the oxireward items are in the config. The other two time items lack an entry there but
    // must still be listed among the hours.
    for (const auto& [type, hours] :
         {std::pair{"timeconsumable_oxireward_2h", 2}, {"timeconsumable_oxireward_24h", 24}})
        config.Items.push_back({.Id = type, .Hours = hours, .RewardCurrencyTypes = {}});
    // Deliberately out of order. The soft currency, the guild coins and the shard with amount 0
    // must not show up in the result, and the 24 hours have to come before the 2.
    const std::deque<metagame::Currency> pocket{
        {"currency_shard_rare", 1},    {"timeconsumable_unheard_1h", 1}, {"soft", 9},
        {"timeconsumable_soft_8h", 1}, {"currency_guild_coin", 9},       {"timeconsumable_oxireward_2h", 1},
        {"currency_shard_elite", 0},   {"currency_gauntlet_ticket", 1},  {"timeconsumable_oxireward_24h", 1},
        {"currency_dust", 5}};
    std::vector<std::string> types;
    for (const auto& item : ListInventoryCurrencies(pocket, config)) types.push_back(item->Type());
    EXPECT_THAT(types, ElementsAre("currency_dust", "timeconsumable_oxireward_24h", "timeconsumable_oxireward_2h",
                                   "timeconsumable_soft_8h", "timeconsumable_unheard_1h", "currency_gauntlet_ticket",
                                   "currency_shard_rare"));
}

}  // namespace
}  // namespace ui
