/*
 * Checks the calculations behind the gym, the medical center and the training pitch by calling
 * them directly. For the two ascension strategies, Club turns a short description into a list of
 * heroes, and Told turns the answer into a line of text to compare. The refund of a reset is
 * checked against what the balances really become, while retiring and buying slots are checked
 * against small tables of limits.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <chrono>
#include <map>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "thread_time.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/facilities/gym/auto_ascend_strategy.h"
#include "ui/screens/facilities/gym/smart_ascend_strategy.h"
#include "ui/screens/facilities/medical_center/reset_hero_helper.h"
#include "ui/screens/facilities/medical_center/retire_selection.h"
#include "ui/screens/facilities/training_pitch/slot_offer.h"

namespace {

using enum metagame::TierType;

// Describes a run of equal heroes, which Club numbers from zero.
struct Copies {
    char Name;  // their ids are a0, a1, …
    const char* Key;
    metagame::TierType Tier;
    int Count;
    int Level = 1;
};

struct PlanCase {
    std::vector<Copies> Club;
    // Ascensions are parted by spaces and the ids within one by plus signs, in the order in which
    // the strategy gives them.
    std::string Expected;
};

constexpr const char *First = "hero_fir_flamesphere", *Second = "hero_fir_meteorite", *Elite = "hero_fir_draco";

class Strategies : public testing::Test {
protected:
    metagame::HeroList Club(const std::vector<Copies>& kinds) {
        const metagame::PlayerHeroEnricher enricher(game_.Provider());
        metagame::HeroList heroes;
        for (const Copies& kind : kinds) {
            for (int i = 0; i < kind.Count; ++i) {
                const auto hero = heroes.emplace_back(std::make_shared<metagame::Hero>());
                // The number is hexadecimal, so the eleventh and twelfth copies of a are aa and
                // ab, which is how they appear in the expected plans.
                hero->SetId(fmt::format("{}{:x}", kind.Name, i));
                hero->SetItemInfoId(kind.Key);
                hero->SetTier(kind.Tier);
                hero->SetBaseLevel(kind.Level);
            }
        }
        // The pool is made from the complete list, so the heroes are enriched in a second pass,
        // once all of them have been created.
        const metagame::AscensionPool pool(heroes, game_.Provider().ConfigCache().HeroConfig());
        for (const auto& hero : heroes) enricher.Enrich(*hero, pool, false);
        return heroes;
    }

    static std::string Told(const std::vector<ui::AscensionInfo>& ascensions) {
        std::vector<std::string> groups;
        for (const auto& each : ascensions) groups.push_back(fmt::to_string(fmt::join(each.GetHeroIds(), "+")));
        return fmt::to_string(fmt::join(groups, " "));
    }

    tour::Playtest game_{{.Account = "day"}};
};

TEST_F(Strategies, AutoLiftsTheFirstCopiesWithTheLast) {
    // Five E copies make two pairs from the outside in, and a2 is left over. Seven R copies make
    // two groups of three, again leaving a2. Two copies each of two different heroes don't mix. In
    // the last case E goes before R, and level 9 before level 1.
    const PlanCase cases[] = {
        {{{'a', Elite, E, 5}}, "a0+a4 a1+a3"},
        {{{'a', First, R, 7}}, "a0+a5+a6 a1+a3+a4"},
        {{{'a', First, R, 2}, {'b', Second, R, 2}}, ""},
        {{{'a', First, Rx, 3}, {'b', Elite, Ex, 2}, {'c', "hero_nat_archer", C, 3}}, ""},
        {{{'a', First, R, 3}, {'b', Second, R, 3, 9}, {'c', First, E, 2}, {'d', Elite, E, 2}},
         "d0+d1 c0+c1 b0+b1+b2 a0+a1+a2"},
    };
    for (const auto& [club, expected] : cases)
        EXPECT_EQ(Told(ui::AutoAscendStrategy::GetAscensionInfos(Club(club))), expected);
}

TEST_F(Strategies, SmartMakesEliteCopiesInTwos) {
    // The first id of a group is the copy that is lifted, and the rest are spent on it. With an E
    // copy of First in the club a0 leads, and with one of Second b0 does, so that a pair comes
    // about. Where two E copies are already there, nothing is planned, and a copy of level 2 is
    // not spent either.
    const PlanCase cases[] = {
        {{{'e', First, E, 1}, {'a', First, Rx, 2}, {'b', Second, Rx, 1}}, "a0+a1+b0"},
        {{{'e', Second, E, 1}, {'a', First, Rx, 2}, {'b', Second, Rx, 1}}, "b0+a0+a1"},
        {{{'a', First, Rx, 2}, {'b', Second, Rx, 2}}, "a0+b0+b1"},
        {{{'a', First, Rx, 3}, {'b', Second, Rx, 3}}, "a0+a2+b0 a1+b1+b2"},
        {{{'a', First, Rx, 4}, {'b', Second, Rx, 4}}, "a0+a2+a3 a1+b0+b1"},
        {{{'a', First, Rx, 12}}, "a0+a2+a3 a1+a4+a5 a6+a8+a9 a7+aa+ab"},
        {{{'e', First, E, 2}, {'a', First, Rx, 5}}, ""},
        {{{'a', First, Rx, 2}, {'b', Second, Rx, 1, 2}}, ""},
        {{{'i', "hero_ice_icicle", Rx, 3}, {'a', First, Rx, 3}}, "a0+a1+a2 i0+i1+i2"},
    };
    for (const auto& [club, expected] : cases)
        EXPECT_EQ(Told(ui::SmartAscendStrategy::GetAscensionInfos(Club(club))), expected);
}

TEST_F(Strategies, BothAnswerWithinAFrameForAThousandHeroes) {
    const auto heroes =
        Club({{'a', First, Rx, 250}, {'b', Second, Rx, 250}, {'c', First, R, 300}, {'d', Elite, E, 200}});
    // Keeps the fastest of ten runs, so a single slow one doesn't decide. Each run times both
    // strategies together.
    auto best = std::chrono::nanoseconds::max();
    for (int run = 0; run < 10; ++run) {
        const auto start = testing::ThreadTime();
        // The 300 R copies make 100 groups of three and the 200 E copies make 100 pairs. The 500
        // Rx copies are left to the smart strategy.
        ASSERT_EQ(ui::AutoAscendStrategy::GetAscensionInfos(heroes).size(), 200u);
        ASSERT_EQ(ui::SmartAscendStrategy::GetAscensionInfos(heroes).size(), 4u);
        best = std::min(best, testing::ThreadTime() - start);
    }
    RecordProperty("microseconds", static_cast<int>(best / std::chrono::microseconds(1)));
#ifndef __SANITIZE_ADDRESS__
    // The sanitizer slows the code down, so the time limit is left out under it, while the sizes
    // above are still checked.
    EXPECT_LT(best, std::chrono::milliseconds(16));
#endif
}

TEST(ResetHeroHelper, PromisesWhatTheServerPaysBack) {
    tour::Playtest test;
    const auto& provider = test.Provider();
    const metagame::HeroPtr hero = provider.HeroCache().GetAllHeroes().front();
    const metagame::ListedItems promised = ui::ResetHeroHelper::CashBackAllItems(hero, provider);
    std::map<std::string, std::int64_t> expected;
    const metagame::Currency cost = ui::ResetHeroHelper::Cost(provider);
    // Worked out before the reset, while the balances are still the old ones. This entry is what
    // has to be left once the cost is paid.
    expected[cost.Type()] = provider.CurrenciesCache().GetCurrencyAmount(cost.Type()) - cost.Amount();
    for (const auto& item : promised) {
        // The promised list also holds the hero, who is no currency and has no balance to compare,
        // so the cast passes over it.
        if (const auto* currency = dynamic_cast<const metagame::Currency*>(item.get()))
            expected[currency->Type()] =
                provider.CurrenciesCache().GetCurrencyAmount(currency->Type()) + currency->Amount();
    }
    EXPECT_EQ(promised.front(), hero);
    // Makes sure that four different currencies are really compared, the one that pays for the
    // reset among them.
    EXPECT_EQ(expected.size(), 4u);

    provider.HeroClient().Reset(hero->Id());
    test.Play("advance 1; expect-in-sync");
    for (const auto& [type, amount] : expected)
        EXPECT_EQ(provider.CurrenciesCache().GetCurrencyAmount(type), amount) << type;
}

TEST(RetireSelection, TakesAtMostTwelveAndLeavesFive) {
    std::vector<std::string> candidates;
    for (int i = 0; i < 20; ++i) candidates.push_back(std::to_string(i));
    // Five heroes always have to stay: of 6 owned one may go, and of 16 eleven. With 40 owned, 35
    // could go, but the limit of twelve comes first.
    const std::pair<std::size_t, std::size_t> ownedAndTaken[] = {{3, 0}, {5, 0}, {6, 1}, {16, 11}, {40, 12}};
    for (const auto& [owned, taken] : ownedAndTaken) {
        ui::RetireSelection selection;
        EXPECT_EQ(selection.Add(candidates, owned), taken > 0);
        // Heroes already chosen count against the limits, so the same call finds no room the
        // second time and reports that nothing was added.
        EXPECT_FALSE(selection.Add(candidates, owned));
        EXPECT_EQ(selection.Ids().size(), taken);
    }
}

TEST(SlotOffer, CountsWhatTheBalancePaysUpToTheLastSlot) {
    metagame::MetagameResonationConfig config;
    config.MaxCapacity = 6;
    config.UnlockCost = {{10, 20, 30}, "coin"};
    // The price depends on the capacity already reached, and the last price repeats. From capacity
    // 1, a balance of 30 pays 10 + 20 for two slots. From 2, 49 pays 20 but not another 30. From
    // 3, 60 pays 30 twice. From 4, even 999 buys only the two slots left below the maximum of 6.
    const int capacityBalanceSlots[][3] = {{1, 9, 0}, {1, 30, 2}, {2, 49, 1}, {3, 60, 2}, {4, 999, 2}, {6, 999, 0}};
    for (const auto& [capacity, balance, slots] : capacityBalanceSlots)
        EXPECT_EQ(ui::CountAffordableSlots(config, capacity, balance), slots) << capacity << " " << balance;
}

}  // namespace
