/*
 * Checks economy rules that need neither a server nor a player: monthly cards, offer resets,
 * currency exchange, timed items, grouping, and how rewards and prices are read from products. The
 * tests build a small config or message by hand and compare the result with numbers that can be
 * worked out on the spot. Time is passed in as a number where a rule depends on it, so nothing
 * here waits or reads a clock.
 */
#include <gmock/gmock.h>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/monthly_cards/monthly_card.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/store/consume_currency.h"
#include "metagame/economy/store/content_rewards.h"
#include "metagame/economy/store/store_offer.h"
#include "metagame/economy/store/store_product_creation_data.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_config.h"
#include "protocol/consume_currency.pb.h"
#include "protocol/data_monthly_card.pb.h"
#include "protocol/data_store.pb.h"

namespace {

using namespace metagame;

constexpr std::int64_t Day = 86400;

// Pays once for each whole day since the last collection, but not for more days than the card has
// left. Three days and five hours pay 3 * 10 = 30 and leave 7 of 10 days; ten days on a card with
// 2 left pay 20. One second less than a day pays nothing.
TEST(MonthlyCard, MakesUpForMissedDaysAsLongAsItLasts) {
    struct Case {
        std::int32_t remaining;
        std::int64_t elapsed;
        std::int64_t paid;
        std::int32_t left;
    };
    for (const Case& c : {Case{10, Day - 1, 0, 10}, Case{10, Day, 10, 9}, Case{10, 3 * Day + 18000, 30, 7},
                          Case{2, 10 * Day, 20, 0}, Case{0, 10 * Day, 0, 0}}) {
        MetagameStoreConfig config;
        config.MonthlyCards = {{"card", 30, {}, {Reward("currency", "hard", 10)}}};
        protos::DataMonthlyCard message;
        message.set_monthlycardkey("card");
        message.set_remainingdays(c.remaining);
        message.set_unixlastcollectedday(100 * Day);
        MonthlyCard card(message, config);
        const std::int64_t now = 100 * Day + c.elapsed;
        EXPECT_EQ(card.HasDailyRewardToCollect(now), c.paid > 0);
        const auto rewards = card.CollectDailyRewards(now);
        // Missed days come as one reward with a larger amount, so the first entry holds the whole
        // sum.
        EXPECT_EQ(rewards.empty() ? 0 : rewards[0].Amount, c.paid);
        EXPECT_EQ(card.RemainingDays, c.left);
        // The collection is dated to the start of its day. After 3 days and 18000 seconds that is
        // day 103, so the odd hours aren't lost for the next payment. A call that pays nothing
        // leaves the date alone.
        EXPECT_EQ(card.UnixLastCollectedDay, c.paid > 0 ? now - now % Day : 100 * Day);
    }
}

// The number of resets picks the cost from the list, and the last cost stays once the list is used
// up: 10, 20, 50, 50.
TEST(StoreOffer, CostsMoreWithEachResetUntilItRenewsItself) {
    MetagameStoreConfig config;
    config.Offers = {{"daily_deals", "hard", {10, 20, 50}, {}}};
    protos::DataStoreOffer message;
    message.set_offerid("daily_deals");
    message.set_unixrefreshat(1000);
    StoreOffer offer(message, config);
    for (const std::int64_t cost : {10, 20, 50, 50}) {
        EXPECT_EQ(offer.GetResetCost(999), Currency("hard", cost));
        offer.CountReset(999, 0);
    }
    // Four resets have been counted, but the refresh time is reached at exactly 1000, so the price
    // is back at the first step before anything is counted.
    EXPECT_EQ(offer.GetResetCost(1000), Currency("hard", 10));
    // The first reset after the refresh time starts the count over at 1. The next refresh is one
    // day after the second argument, 900, and not after the time of the reset.
    offer.CountReset(1001, 900);
    EXPECT_EQ(offer.ResetCount, 1);
    EXPECT_EQ(offer.UnixRefreshAt, 900 + Day);
    // An offer made from an id alone has no costs to ask for.
    EXPECT_FALSE(StoreOffer("unknown").HasResetCost());
}

// The price is the sum of the chosen amounts, and the rewards of an option are multiplied by its
// amount. It's all or nothing: an empty result means that nothing may be spent or given.
TEST(ConsumeCurrency, PaysOnlyWhatTheBalanceCovers) {
    MetagameStoreConfig config;
    config.ConsumeItemConfigs = {{"card", {{"a", {Reward("currency", "soft", 7)}}, {"b", {Reward("gear", "g", 1)}}}}};
    const auto consume = [&](std::vector<std::pair<std::string, std::int64_t>> options, std::int64_t balance) {
        protos::ConsumeCurrencyArgs args;
        args.set_currencytype("card");
        for (const auto& [key, amount] : options) {
            auto& option = *args.add_datastoreconsumeitemoptions();
            option.set_optionkey(key);
            option.set_amount(amount);
        }
        return ConsumedCurrency::Get(args, config, balance);
    };
    // 2 + 3 cards cost exactly the balance of 5, which is still enough. Option a gives 2 * 7 = 14
    // soft. With a balance of 4 the same choice is refused as a whole.
    const auto consumed = consume({{"a", 2}, {"b", 3}}, 5);
    ASSERT_TRUE(consumed);
    EXPECT_EQ(consumed->SpendCurrency, Currency("card", 5));
    EXPECT_EQ(consumed->Rewards[0].Amount, 14);
    EXPECT_FALSE(consume({{"a", 2}, {"b", 3}}, 4));
    // An amount of zero and an option that the config doesn't have are refused too.
    EXPECT_FALSE(consume({{"a", 0}}, 4));
    EXPECT_FALSE(consume({{"c", 1}}, 4));
    // Sums beyond all numbers are no way around the price.
    EXPECT_FALSE(consume({{"a", INT64_MAX}, {"b", INT64_MAX}}, 4));
}

// Two items of 8 hours stand for 57600 seconds. Soft pays 60 every 60 seconds, which gives 57600.
// Experience pays 1 every 7 seconds, which gives 8228 with the remainder dropped. A timer with a
// cooldown of 0 is left out, so there is nothing to divide by zero.
TEST(TimeConsumable, PaysTheHoursOfTheStage) {
    MetagameTimeConsumableConfig::TimeConsumableConfig item{"timeconsumable_soft_8h", 8, {"soft", "exp", "none"}, 0};
    MetagameStagesConfig::StageConfig stage;
    stage.TimerRewards.resize(3);
    const std::tuple<const char*, int, int> timers[] = {{"soft", 60, 60}, {"exp", 1, 7}, {"none", 5, 0}};
    for (std::size_t i = 0; i < 3; ++i) {
        stage.TimerRewards[i].Type = std::get<0>(timers[i]);
        stage.TimerRewards[i].Amount = std::get<1>(timers[i]);
        stage.TimerRewards[i].Cooldown = std::get<2>(timers[i]);
    }
    const auto rewards = item.GetRewards(2, &stage);
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].Amount, 57600);
    EXPECT_EQ(rewards[1].Amount, 8228);
    // Without a stage there are no timers to go by, and the list is empty.
    EXPECT_TRUE(item.GetRewards(2, nullptr).empty());
}

// The sum of 3 + 5 takes the place of the first soft item but is a new object. The item that was
// passed in keeps its 3, since others may hold the same pointer.
TEST(Items, GroupingAddsUpCopies) {
    const auto first = std::make_shared<Currency>("soft", 3);
    const ListedItems grouped =
        GroupItems({first, std::make_shared<Currency>("hard", 1), std::make_shared<Currency>("soft", 5)});
    ASSERT_EQ(grouped.size(), 2u);
    EXPECT_EQ(grouped[0]->Amount(), 8);
    EXPECT_EQ(first->Amount(), 3);
}

TEST(Rewards, ProductsHoldThemAndGiveThemBack) {
    const std::vector<Reward> rewards = {Reward("currency", "soft", 5), Reward("hero", "archer", 1, TierType::E, "id"),
                                         Reward("gear", "bow", 2, TierType::X).WithFaction("random")};
    modules::content::Content content = ToContent(rewards);
    // An entry whose text can't be read as JSON is skipped, and the three before it still come
    // back.
    content.Items.push_back({"", "no json"});
    const auto read = GetRewards(content);
    ASSERT_EQ(read.size(), 3u);
    // The order is kept, so the rewards can be compared by index. Tier, id and faction have to
    // survive the way there and back as well as key and amount.
    for (std::size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(read[i].GetRewardKey(), rewards[i].GetRewardKey());
        EXPECT_EQ(read[i].Amount, rewards[i].Amount);
        EXPECT_EQ(read[i].Tier, rewards[i].Tier);
        EXPECT_EQ(read[i].Id, rewards[i].Id);
        EXPECT_EQ(read[i].Faction, rewards[i].Faction);
    }
}

// Hard is named first with 300 and last with 250. It stays in front of soft, as its first entry
// was, but with the later amount, and the two aren't added up.
TEST(StoreProductCreationData, ACurrencyThatComesTwiceKeepsItsPlaceAndItsLastAmount) {
    protos::DataStoreProductCreation message;
    for (const auto& [type, amount] : {std::pair("hard", 300), {"soft", 7}, {"hard", 250}}) {
        auto& entry = *message.mutable_price()->add_currencies();
        entry.set_key(type);
        entry.set_value(amount);
    }
    EXPECT_THAT(StoreProductCreationData(message).Price.Currencies,
                testing::ElementsAre(testing::FieldsAre("hard", 250), testing::FieldsAre("soft", 7)));
}

}  // namespace
