/*
 * Checks that the client announces a new day once and that the daily changes have arrived. The
 * fixture logs in, counts NewDay events and moves time relative to the next midnight of the
 * player's own clock. One test crosses midnight while connected, the other while cut off, so that
 * a new log-in has to bring the changes.
 */
#include <gtest/gtest.h>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/local_game.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"

namespace {

constexpr auto Tower = battle::MatchType::FactionTowerFire;

class NewDay : public testing::Test {
protected:
    metagame::MetagameProvider& Provider() { return player_->Provider(); }
    std::int64_t ToMidnight() {
        const foundation::SafeClock& clock = Provider().SafeClock();
        // SameDayMidnight is the start of the current day, so at 23:00 this is 86400 - 82800 =
        // 3600.
        return clock.SameDayMidnight() + foundation::SecondsPerDay - clock.Now();
    }
    std::int32_t Challenges() { return Provider().FactionTowerCache().GetFactionTower(Tower).RemainingChallenges; }

    // The order matters: player_ is made from game_, and counting_ is destroyed first, before the
    // days_ that its callback writes to.
    testing::LocalGame game_;
    std::unique_ptr<metagame::HeadlessPlayer> player_ = game_.LogIn();
    int days_ = 0;
    engine::Subscription counting_ = Provider().NewDay.Subscribe([this] { ++days_; });
};

TEST_F(NewDay, IsToldAtMidnightAndBringsWhatComesDaily) {
    ASSERT_TRUE(game_.Settle(*player_));
    const std::int32_t challenges = Challenges();
    const std::string faction = Provider().FactionSummonCache().SelectedFaction();
    int drawn = 0;
    const auto card = Provider().MonthlyCardCache().AddCacheObserverCallback([&] { ++drawn; });

    // One second before midnight nothing may be told yet; the 5 seconds after that cross it.
    game_.Advance(static_cast<double>(ToMidnight()) - 1);
    ASSERT_TRUE(game_.Settle(*player_));
    EXPECT_EQ(days_, 0);
    game_.Advance(5);
    ASSERT_TRUE(game_.Settle(*player_));
    EXPECT_EQ(days_, 1);
    EXPECT_EQ(drawn, 1);
    EXPECT_GT(Challenges(), challenges);
    EXPECT_NE(Provider().FactionSummonCache().SelectedFaction(), faction);
}

TEST_F(NewDay, IsToldOnceAfterANightAway) {
    ASSERT_TRUE(game_.Settle(*player_));
    const std::int32_t challenges = Challenges();
    std::int32_t atDawn = 0;
    // Read inside the event, so it shows what listeners find at that moment and not what arrives
    // later.
    const auto dawn = Provider().NewDay.Subscribe([&] { atDawn = Challenges(); });
    game_.Server().DropConnections();
    game_.Advance(static_cast<double>(ToMidnight()) + 3600);
    ASSERT_TRUE(game_.Until([&] { return days_ > 0; }));
    EXPECT_GT(atDawn, challenges);  // the log-in has brought them before
    ASSERT_TRUE(game_.Settle(*player_));
    // Another minute gives a second, unwanted event time to show up.
    game_.Advance(60);
    EXPECT_EQ(days_, 1);
}

}  // namespace
