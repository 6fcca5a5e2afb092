/*
 * Checks the calculations behind summoning: the stretches of the token bar, the merged results,
 * the price, the odds and the showcase. The functions are called directly with configurations and
 * results built by hand, so no game is started and the tests share no state.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "metagame/economy/currencies/currency.h"
#include "protocol/data_summon.pb.h"
#include "ui/screens/facilities/transfer_office/tavern_tokens.h"
#include "ui/screens/summon/odds.h"
#include "ui/screens/summon/stargazing/stargazing_prizes.h"

namespace ui {
namespace {

using metagame::MetagameHeroConfig;

TEST(TavernTokens, TheBarStopsAtEachPrizeAndBeginsAgainAfterTheLast) {
    const MetagameHeroConfig::TavernTokenConfig ladder{{"basic"}, {{50, 0, {}}, {100, 50, {}}}};
    // From 45 to 110 the bar stops at 50 and at 100, then begins again and shows the remaining 10
    // as 0-10. Ending exactly on the last prize adds no empty stretch, and a start beyond it, as
    // 120, gives none.
    const struct {
        int From, Target;
        const char* Way;  // ! marks a prize
    } cases[] = {{3, 13, "3-13 "},          {40, 50, "40-50! "},
                 {95, 105, "95-100! 0-5 "}, {45, 110, "45-50! 50-100! 0-10 "},
                 {90, 100, "90-100! "},     {120, 130, ""}};
    for (const auto& each : cases) {
        std::string way;
        for (const TokenStretch& part : GetTokenStretches(ladder, each.From, each.Target))
            way += std::to_string(part.From) + "-" + std::to_string(part.To) + (part.ReachesPrize() ? "! " : " ");
        EXPECT_EQ(way, each.Way);
    }
    EXPECT_THAT(GetTokenStretches({}, 0, 10), testing::IsEmpty());
}

TEST(TavernTokens, AChainCountsEveryHeroAndSumsWhatItBrought) {
    metagame::SummonResult ten;
    ten.SummonedHeroInfos.assign(10, metagame::SummonedHeroInfo(protos::DataSummonedHeroInfo()));
    ten.SummonedHeroInfos[3].IsRetired = true;
    ten.SummonedHeroInfos[3].RetiredRewards = {{"currency", "currency_dust", 5}};
    ten.TavernTokenRewards = {{"currency", "hard", 100}};
    // The retired hero still counts, hence 20. Equal rewards are merged into one entry: dust 5 + 5
    // = 10, gems 100 + 100 = 200.
    const SummonHaul haul = MergeSummonResults({ten, ten});
    EXPECT_EQ(haul.Heroes, 20);
    EXPECT_THAT(haul.RetiredRewards, testing::ElementsAre(testing::Field(&metagame::Reward::Amount, 10)));
    EXPECT_THAT(haul.TavernTokenRewards, testing::ElementsAre(testing::Field(&metagame::Reward::Amount, 200)));
}

TEST(SummonPrice, GroupsAreCheaperAndTheFallbackStepsIn) {
    MetagameHeroConfig::SummonConfig summon;
    summon.Cost = {"scroll", 10};
    summon.FallbackCost = {"hard", 300};
    summon.DiscountMainCost = 5;
    summon.DiscountFallbackCost = 200;
    const struct {
        int Group, Amount, Balance;
        const char* Type;
        // The discount applies once for each full group. Nine cost 9 * 10 = 90, ten cost 100 - 5 =
        // 95 and twenty 200 - 2 * 5 = 190. A balance of 94 can't pay 95, so the fallback is asked:
        // 10 * 300 - 200 = 2800. A group of 0 means no discount.
        int Price;
    } cases[] = {{10, 9, 90, "scroll", 90},
                 {10, 10, 95, "scroll", 95},
                 {10, 10, 94, "hard", 2800},
                 {10, 20, 999, "scroll", 190},
                 {0, 10, 999, "scroll", 100}};
    for (const auto& each : cases) {
        summon.ApplyDiscountSummonAmount = each.Group;
        const metagame::Currency cost = summon.GetCost(each.Amount, each.Balance);
        EXPECT_EQ(cost.Type(), each.Type);
        EXPECT_EQ(cost.Amount(), each.Price);
    }
}

TEST(SummonOdds, AreSharesOfTheSum) {
    EXPECT_EQ(ToOddsText(2, 3), "66.67%");
    // An empty sum must not lead to a division by zero.
    EXPECT_EQ(ToOddsText(0, 0), "0.00%");
}

TEST(Stargazing, TheShowcaseSkipsPlacesWithoutAPrize) {
    const auto gold = std::make_shared<metagame::Currency>("soft", 1);
    // The place without a prize is dropped, so the result has no null entry.
    EXPECT_THAT(GetShowcase({{gold}, {nullptr}, {gold}}), testing::ElementsAre(gold));
}

}  // namespace
}  // namespace ui
