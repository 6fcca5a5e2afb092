/*
 * Checks which steps of a season a score reaches, what collecting them gives, and how scores and
 * premium are spread over a player's seasons. Seasons are built as protocol messages from one
 * template, which tests change before they make a PlayerSeason or PlayerSeasons of it. The type of
 * a reward serves as a label, so a list of types tells which entries of the lanes were paid and in
 * what order. No server is involved.
 */
#include <gmock/gmock.h>

#include "metagame/economy/seasons/player_seasons.h"
#include "protocol/data_season.pb.h"

namespace {

using metagame::PlayerSeason;
using metagame::PlayerSeasons;
using testing::ElementsAre;
using testing::IsEmpty;

// Appends one entry with a single reward. The progress is text: either "default", for steps
// without an entry of their own, or a score.
void AddEntry(google::protobuf::RepeatedPtrField<protos::LaneReward>& lane, const std::string& progress,
              const std::string& rewardType) {
    protos::LaneReward& entry = *lane.Add();
    entry.set_progress(progress);
    protos::Reward& reward = *entry.add_rewards();
    reward.set_category("currency");
    reward.set_type(rewardType);
    reward.set_amount(1);
}

// Ten steps of 100; the improved lane pays at every fifth.
protos::PlayerSeason Steps(const std::string& kind = "season_gauntlet_pass") {
    protos::PlayerSeason season;
    season.set_kind(kind);
    season.set_endsat(1000);
    season.mutable_config()->set_rewardsamount(10);
    season.mutable_config()->set_rewardsscorestep(100);
    season.mutable_config()->set_improvedrewardsfrequency(5);
    auto& rewards = *season.mutable_config()->mutable_rewards();
    AddEntry(*rewards.mutable_basicrewards()->mutable_freelane(), "default", "free");
    // An entry with its own score stands in for the default at that step.
    AddEntry(*rewards.mutable_basicrewards()->mutable_freelane(), "200", "free2");
    AddEntry(*rewards.mutable_basicrewards()->mutable_premiumlane(), "default", "premium");
    AddEntry(*rewards.mutable_improvedrewards()->mutable_freelane(), "default", "better");
    return season;
}

// Keeps the order and the duplicates, which the tests compare too.
std::vector<std::string> Types(const std::vector<metagame::Reward>& rewards) {
    std::vector<std::string> types;
    for (const auto& reward : rewards) types.push_back(reward.Type);
    return types;
}

// A score of 250 reaches the steps at 0, 100 and 200. The first is an improved one and pays
// "better" instead of "free", the second pays the default, and the third has an entry of its own.
// What is collected once doesn't come again.
TEST(Seasons, CollectWhatTheScoreHasReachedOnce) {
    PlayerSeason season(Steps());
    season.Score = 250;
    EXPECT_TRUE(season.HasPrizeToCollect(0));
    EXPECT_THAT(Types(season.CollectRewards(0)), ElementsAre("better", "free", "free2"));
    EXPECT_FALSE(season.HasPrizeToCollect(0));
    EXPECT_THAT(season.CollectRewards(0), IsEmpty());
    // The premium lane makes up for all steps from the first.
    season.Premium = true;
    EXPECT_TRUE(season.HasPrizeToCollect(0));
    // Three steps are reached but only two pay: the step at 0 takes its rewards from the improved
    // lanes, and those have no premium entry.
    EXPECT_THAT(Types(season.CollectRewards(0)), ElementsAre("premium", "premium"));
    // 5000 would be far beyond the ten steps, so the index stops at the last, 9.
    season.Score = 5000;
    EXPECT_EQ(season.GetCurrentScoreIndex(0), 9);
}

// The first step isn't at 0 here but at 50. A score of 49 reaches nothing in either lane, and 50
// is enough.
TEST(Seasons, BelowTheFirstScoreNothingIsReached) {
    protos::PlayerSeason message = Steps();
    message.mutable_config()->set_rewardsfirstscore(50);
    PlayerSeason season(message);
    season.Premium = true;
    season.Score = 49;
    EXPECT_FALSE(season.HasPrizeToCollect(0));
    EXPECT_THAT(season.CollectRewards(0), IsEmpty());
    season.Score = 50;
    EXPECT_TRUE(season.HasPrizeToCollect(0));
}

TEST(Seasons, EntriesThatSayTheirScoresAreReachedByThemAndDefaultsNever) {
    protos::PlayerSeason message = Steps("packoffer.campaign.one");
    // Without a step size, the scores come from the entries themselves, here 5 and 20. The default
    // has no score, so it can't be reached.
    message.mutable_config()->set_rewardsscorestep(0);
    message.mutable_config()->set_improvedrewardsfrequency(-1);
    auto& lane = *message.mutable_config()->mutable_rewards()->mutable_basicrewards()->mutable_freelane();
    lane.Clear();
    AddEntry(lane, "default", "never");
    AddEntry(lane, "5", "five");
    AddEntry(lane, "20", "twenty");
    PlayerSeason season(message);
    season.Score = 4;
    EXPECT_FALSE(season.HasPrizeToCollect(0));
    // The index is 0 although nothing is reached yet, so it can't be used alone to tell whether a
    // step is open.
    EXPECT_EQ(season.GetCurrentScoreIndex(0), 0);
    EXPECT_THAT(season.CollectRewards(0), IsEmpty());
    season.Score = 20;
    // Both entries are reached at once and come in the order of the lane, followed by one more
    // reward that has the season's kind as its type.
    EXPECT_THAT(Types(season.CollectRewards(0)), ElementsAre("five", "twenty", "packoffer.campaign.one"));
    // A season set up like this has no progress to tell, and the call throws instead of returning
    // a number.
    EXPECT_THROW(season.CalculateProgress(0), std::invalid_argument);
}

// The argument is the VIP level. A score of 900 would reach index 9, but below level 5 a season of
// this kind stops at index 3.
TEST(Seasons, BundlesOfGrowingHeroesOpenTheirLastStepsToVips) {
    PlayerSeason season(Steps("hero_growth_bundles_archer"));
    season.Score = 900;
    EXPECT_EQ(season.GetCurrentScoreIndex(4), 3);
    EXPECT_EQ(season.GetCurrentScoreIndex(5), 9);
}

TEST(Seasons, ScoresReachAKindOrAllThatBeginWithIt) {
    protos::DataSeasons message;
    *message.add_seasons() = Steps("season_heroexp_pass_1");
    *message.add_seasons() = Steps("season_heroexp_pass_2");
    // The second season ends at 10, long before the time of 500 used below.
    message.mutable_seasons(1)->set_endsat(10);
    PlayerSeasons seasons(message);
    // The key is the beginning of both kinds, so both seasons get 7 points, even the one that ends
    // earlier: no time is passed here.
    seasons.EarnScore({{"season_heroexp_pass", 7}});
    // The full kind reaches only its own season. The sum doesn't fit into the 32 bits of the
    // message, so it stops at the largest value instead of wrapping.
    seasons.EarnScore({{"season_heroexp_pass_2", std::int64_t{1} << 40}});
    // Raises scores only to a given height. Both are above 5 already, so nothing changes and the
    // result is false.
    EXPECT_FALSE(seasons.EarnMaxScore({{"season_heroexp_pass", 5}}));
    // The same beginning matches both seasons, but premium goes only to the one that is still
    // running at 500.
    seasons.EarnPremium("season_heroexp_pass", 500);
    seasons.SaveTo(message);
    EXPECT_EQ(message.seasons(0).score(), 7u);
    EXPECT_EQ(message.seasons(1).score(), 0xffffffffu);
    EXPECT_TRUE(message.seasons(0).haspremium());
    EXPECT_FALSE(message.seasons(1).haspremium());
}

}  // namespace
