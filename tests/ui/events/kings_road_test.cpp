/*
 * Checks the arithmetic of the event road on plain numbers, then plays the event through the whole
 * game. The fixture gives 125 coins before it opens the card, so both played tests start with a
 * score that has reached some chests. They compare the gems before and after to see what was paid
 * out.
 */
#include <gmock/gmock.h>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/events/road_track.h"

namespace ui {
namespace {

TEST(RoadTrack, BarAndPinFollowTheScore) {
    constexpr std::int64_t Chests[] = {20, 60, 100};
    // A chest sits in the middle of its cell, and cells meet halfway between chests. Score 90
    // fills the cell of 60, which ends at 80, and a quarter of the next: (90 - 80) / 40. The last
    // cell stops at half, as no chest follows.
    const struct {
        std::int64_t Score;
        std::array<float, 3> Fills;
        std::size_t Pin, Current;
    } cases[] = {
        {0, {0, 0, 0}, 0, 0},  {10, {0.25f, 0, 0}, 0, 0}, {20, {0.5f, 0, 0}, 0, 0},  {30, {0.75f, 0, 0}, 0, 0},
        {40, {1, 0, 0}, 1, 0}, {90, {1, 1, 0.25f}, 2, 0}, {100, {1, 1, 0.5f}, 2, 1}, {999, {1, 1, 0.5f}, 2, 1},
    };
    for (const auto& [score, fills, pin, current] : cases) {
        SCOPED_TRACE(score);
        for (std::size_t i = 0; i < fills.size(); ++i) EXPECT_EQ(RoadTrack::BarFill(Chests, score, i), fills[i]);
        EXPECT_EQ(RoadTrack::PinCell(Chests, score), pin);
        EXPECT_EQ(RoadTrack::CurrentCell(Chests, score), current);
    }
}

class KingsRoad : public testing::Test {
protected:
    KingsRoad() { test.Play("start; give currency_kings_road_coin 125; press events_label roadCard"); }
    std::int64_t Gems() { return test.Provider().CurrenciesCache().Hard(); }

    tour::Playtest test;
};

TEST_F(KingsRoad, OneTapOpensEveryChestThatIsReachedOnce) {
    const std::int64_t before = Gems();
    test.Play("press selfButton[3]");
    EXPECT_EQ(Gems(), before) << "that chest is not reached";

    // The second press must not pay again: the gain is 50 in total.
    test.Play("press-twice collectHint; advance 3; expect-in-sync");
    EXPECT_EQ(test.Provider().SeasonsCache().GetSeason("kings_road_1")->CollectedRewardsIndex, 4u);
    EXPECT_EQ(Gems(), before + 50);
}

TEST_F(KingsRoad, AnEventThatEndsWhileItIsOpenGivesNothingMore) {
    const std::int64_t before = Gems();
    // Lets the event run out while its screen is open.
    test.Play("skip 191h; advance 60; expect event_is_over");
    EXPECT_EQ(Gems(), before);
    test.Play("back; expect EventsView");
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

}  // namespace
}  // namespace ui
