/*
 * Checks progression rules on configs built by hand: idle rewards, bounty requirements, shooter
 * stages, gauntlet waves, event start dates and quests. Each test feeds a rules object or a static
 * function with small numbers, so the expected results can be worked out from the config beside
 * them. Time is a plain count of seconds handed in by the test, which makes a new day or a clock
 * that goes back just another value. The idle rewards, the shooter progress, the gauntlet run and
 * the quest book keep state between calls, so the order of calls within their tests matters.
 */
#include <gmock/gmock.h>

#include <map>

#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "metagame/progression/gauntlet/gauntlet.h"
#include "metagame/progression/quests/quest_book.h"
#include "metagame/progression/quests/quest_facts.h"
#include "metagame/progression/shooter/shooter_progress.h"
#include "metagame/progression/timer/idle_rewards.h"
#include "metagame/progression/timer/metagame_timer_config.h"
#include "protocol/data_quest.pb.h"

namespace {

using metagame::IdleRewards;
using metagame::MetagameBountyConfig;
using metagame::MetagameStagesConfig;
using metagame::Quest;
using metagame::Reward;

constexpr std::int64_t Day = 86400;

// Lists the perks with the value 0 instead of leaving them out, so the amounts expected below are
// the plain ones from the stage config.
metagame::MetagameVIPConfig NoVIP() {
    metagame::MetagameVIPConfig vip;
    vip.Cost = {0};
    for (const char* perk : {"vip_oxi_total", "vip_oxi_gold", "vip_oxi_hero_exp"}) vip.Configs.push_back({perk, {0}});
    return vip;
}

MetagameStagesConfig::TimerRewardConfig Gathering(const char* type, std::int64_t amount, std::int64_t cooldown) {
    MetagameStagesConfig::TimerRewardConfig reward;
    // Assigns only the Reward part of the object; the fields that TimerRewardConfig adds keep
    // their defaults until they are set one by one.
    static_cast<Reward&>(reward) = Reward("currency", type, amount);
    reward.Cooldown = cooldown;
    return reward;
}

// Sets nothing but the three numbers. Rewards and star thresholds stay at their defaults, and a
// test that needs them fills them in.
MetagameStagesConfig::StageConfig Stage(std::int32_t id, std::int32_t chapter, std::int32_t number) {
    MetagameStagesConfig::StageConfig stage;
    stage.Id = id;
    stage.Chapter = chapter;
    stage.Stage = number;
    return stage;
}

TEST(IdleRewards, KeepsWhatIsNotEnoughYetAndStopsWhenFull) {
    metagame::MetagameTimerConfig timer;
    timer.maxRewards = 3600;
    auto stage = Stage(1, 1, 1);
    stage.TimerRewards = {Gathering("soft", 5, 60)};
    const metagame::MetagameGearConfig gears;
    const auto vip = NoVIP();
    const metagame::IdleRewardRules rules{timer, stage, gears, vip, 0};

    IdleRewards rewards;
    // Nothing gathered yet means an empty list, not an entry with amount 0, so front() must wait
    // for the check.
    const auto amount = [&] { return rewards.Rewards.empty() ? 0 : rewards.Rewards.front().Amount; };
    // At 130 two cooldowns of 60 seconds have passed and give 2 * 5 = 10, with 10 seconds left
    // over; the 50 seconds up to 180 complete the third. Going back to 170 gives nothing, and
    // neither does the second 180, or those ten seconds would count twice and show up in Left. At
    // 10000 the limit of 3600 seconds allows 60 cooldowns, so the amount stops at 300.
    struct {
        std::int64_t Now, Amount, Left;
    } const steps[] = {{130, 10, 10}, {180, 15, 0}, {170, 15, 0}, {180, 15, 0}, {10000, 300, 0}, {20000, 300, 0}};
    for (const auto& step : steps) {
        SCOPED_TRACE(step.Now);
        rewards.Refresh(rules, step.Now);
        EXPECT_EQ(amount(), step.Amount);
        EXPECT_EQ(rewards.CarryOver["0:currencysoft"], step.Left);
        // Looking up a missing key with [] above inserts a zero, so zeros are removed before the
        // next Refresh can meet an entry that only the test made.
        std::erase_if(rewards.CarryOver, [](const auto& entry) { return entry.second == 0; });
    }
}

// The counters on screen count from the last collection, cut down to a whole multiple of the cooldown.
TEST(IdleRewards, ArriveWhenTheirCountersSaySo) {
    metagame::MetagameTimerConfig timer;
    timer.maxRewards = 3600;
    auto stage = Stage(1, 1, 1);
    stage.TimerRewards = {Gathering("soft", 1, 60)};
    const metagame::MetagameGearConfig gears;
    const auto vip = NoVIP();
    const metagame::IdleRewardRules rules{timer, stage, gears, vip, 0};
    struct Case {
        std::int64_t Collected, Refreshed, Gathered, Carried;  // as a log-in finds them
    };
    // The found states disagree with the counters in different ways: at 1040 nothing is gathered
    // though the counters already show (1040 - 960) / 60 = 1, while at 9000 the limit has long
    // been reached.
    for (const Case& found : {Case{1010, 1010, 0, 0}, Case{1010, 1040, 0, 30}, Case{1010, 1075, 1, 5},
                              Case{1010, 1050, 1, 10}, Case{1010, 9000, 60, 0}}) {
        SCOPED_TRACE(found.Refreshed);
        IdleRewards rewards;
        rewards.LastCollect = found.Collected;
        rewards.LastRefresh = found.Refreshed;
        if (found.Gathered > 0) rewards.Rewards = {metagame::Reward("currency", "soft", found.Gathered)};
        rewards.CarryOver["0:currencysoft"] = found.Carried;
        for (const std::int64_t now : {1100, 1139, 1140, 4610}) {
            // The correction comes before Refresh, which then adds the new time. The same object
            // goes through all four times, so repeating the correction must not pay for the same
            // seconds again.
            rewards.FollowCounters(rules);
            rewards.Refresh(rules, now);
            // A collection at 1010 counts from 960. At 1100 the counters therefore show 140 / 60 =
            // 2, although only 90 seconds have really passed. 1139 and 1140 lie on either side of
            // the third cooldown: 179 / 60 = 2, 180 / 60 = 3.
            const std::int64_t begin = found.Collected / 60 * 60;
            // The later of both times counts because a refresh in the past takes nothing away: a
            // state refreshed at 9000 keeps its 60 at 1100 too.
            const std::int64_t shown = std::min<std::int64_t>(std::max(now, found.Refreshed) - begin, 3600) / 60;
            EXPECT_EQ(rewards.Rewards.empty() ? 0 : rewards.Rewards.front().Amount, shown) << now;
        }
    }
}

TEST(Bounties, RarerOnesCountForTheBoardsLevelToo) {
    using Accomplishments = MetagameBountyConfig::Accomplishments;
    // Three rare and one common make the four common ones asked for, but the common one doesn't
    // help towards four rare. Solo and team are counted apart. A requirement of 0 is met even when
    // nothing of that kind was done.
    const struct {
        Accomplishments Done;
        MetagameBountyConfig::Requirements Needed;
        bool Enough;
    } cases[] = {{{{"rare_solo", 3}, {"common_solo", 1}}, {{"common_solo", 4}}, true},
                 {{{"rare_solo", 3}, {"common_solo", 1}}, {{"rare_solo", 4}}, false},
                 {{{"rare_team", 5}}, {{"common_solo", 1}}, false},
                 {{{"rare_team", 5}}, {{"common_team", 5}, {"elite_solo", 0}}, true}};
    for (const auto& test : cases) {
        EXPECT_EQ(MetagameBountyConfig::SatisfyRequirements(test.Done, test.Needed), test.Enough);
    }
}

TEST(Shooter, StagesOpenInBracketsAndKeepTheirBestStars) {
    metagame::MetagameShooterConfig config;
    // Stage 8 falls in the bracket that begins at 6, and its number has to be exceeded: 20 is too
    // little, 21 is enough. Stage 11, where the last bracket begins, is open even at 0.
    config.StageRequirements = {{1, 0}, {6, 20}, {11, 40}};
    EXPECT_TRUE(config.IsStageAvailable(3, 1));
    EXPECT_FALSE(config.IsStageAvailable(8, 20));
    EXPECT_TRUE(config.IsStageAvailable(8, 21));
    EXPECT_TRUE(config.IsStageAvailable(11, 0));

    MetagameStagesConfig stages;
    auto forest = Stage(7, 1000, 7);
    forest.HeroesCountToStar1 = 3;
    forest.HeroesCountToStar2 = 5;
    forest.HeroesCountToStar3 = 7;
    forest.Rewards = {Reward("currency", "hard", 1)};
    auto campaign = Stage(3, 1, 3);
    // Both stages have a reward to give, so an empty list further down means that it was held
    // back.
    campaign.Rewards = forest.Rewards;
    stages.ShooterStages = {campaign, forest};
    metagame::ShooterProgress progress;
    // Six heroes lie between the thresholds 5 and 7 and earn two stars. The replay with four would
    // earn only one, so a total of 2 shows that the better result stays.
    EXPECT_EQ(progress.AdvanceStage(stages, 7, 7, 6).NextStageId, 8);
    progress.PlayingStageId = 7;
    EXPECT_THAT(progress.AdvanceStage(stages, 8, 8, 4).Rewards, testing::IsEmpty());
    EXPECT_EQ(progress.TotalStars(), 2);
    // Who plays an early stage again neither falls back nor is paid again.
    progress.PlayingStageId = 3;
    const auto again = progress.AdvanceStage(stages, 8, 8, 6);
    EXPECT_FALSE(again.NextStageId);
    EXPECT_THAT(again.Rewards, testing::IsEmpty());
    // The same stage moves on to 4 once 3 is passed in place of 8, even though this object has
    // just played it.
    EXPECT_EQ(progress.AdvanceStage(stages, 3, 6, 6).NextStageId, 4);
}

TEST(Gauntlet, PaysEachWaveOnce) {
    metagame::MetagameGauntletConfig config;
    config.WavesPerStage = 3;
    config.Phases.emplace_back();
    // Powers of two make every sum tell which waves were paid: 7 is the first three, 8 the fourth
    // alone, 48 the last two.
    config.Phases[0].WaveGauntletTokens = {1, 2, 4, 8, 16, 32};
    config.Phases[0].StagesRewards.resize(2);
    MetagameStagesConfig stages;
    stages.CampaignStages = {Stage(1, 1, 1)};
    const metagame::GauntletRules rules{config, stages, 0, false};

    metagame::Gauntlet run;
    run.CampaignStageId = 1;
    EXPECT_EQ(run.AdvanceStage({}, rules).Rewards.front().Amount, 7);
    EXPECT_EQ(run.LoseStage(1, rules).front().Amount, 8);
    // Four waves are paid, so the fifth is next. After the whole phase the number stays at 6, the
    // last wave, and doesn't run on to 7.
    EXPECT_EQ(run.CurrentWave, 5);
    // The 1 counts waves from the start of the stage, not from the last defeat, so losing at the
    // same place again earns nothing.
    EXPECT_THAT(run.LoseStage(1, rules), testing::IsEmpty());
    const auto win = run.AdvanceStage({{3, "all"}}, rules);
    EXPECT_EQ(win.Rewards.front().Amount, 48);
    EXPECT_TRUE(win.IsPhaseComplete);
    EXPECT_EQ(run.CurrentWave, 6);
}

TEST(Events, BeginByTheirRules) {
    // With mindsi the later of three days and Now wins: Now at two days gives three, Now at four
    // gives four. Upper and lower case make no difference, and a written date is taken as UTC.
    const struct {
        const char* Rule;
        std::int64_t Now, Start;
    } cases[] = {{"dsi:3", 0, 3 * Day},
                 {"MINDSI:3", 2 * Day, 3 * Day},
                 {"mindsi:3", 4 * Day, 4 * Day},
                 {"1970-01-02T00:00:00Z", 0, Day}};
    for (const auto& test : cases) {
        EXPECT_EQ(metagame::MetagameEventsConfig::Event::GetDate(test.Rule, 0, test.Now), test.Start) << test.Rule;
    }
}

class Quests : public testing::Test {
protected:
    Quests() {
        stages_.CampaignStages = {Stage(1, 1, 1), Stage(2, 1, 2)};
        auto& daily = config_.Quests.emplace_back();
        daily.Id = "quest_daily";
        daily.Period = "daily";
        // Two milestones share a single prize entry of 10. The last entry serves for the later
        // milestone as well, which is how collecting both comes to 20 points.
        daily.Missions = {{.Id = "fight",
                           .Name = "fight",
                           .StepId = "start_match",
                           .StepMilestones = {2, 3},
                           .MilestonesPrizeProgress = {10},
                           .MilestonesRewards = {{Reward("currency", "soft", 5)}},
                           .Requirement = {},
                           .IsHide = false}};
    }

    static protos::DataQuest Message(const char* questId, const std::vector<const char*>& missions) {
        protos::DataQuest quest;
        quest.set_questid(questId);
        quest.set_hasenddate(true);
        quest.set_unixenddate(Day);
        for (const char* id : missions) {
            protos::DataQuestMission& mission = *quest.add_missions();
            mission.set_missionid(id);
            mission.set_stepid("start_match");
        }
        return quest;
    }

    void Fill(const std::vector<protos::DataQuest>& quests) {
        google::protobuf::RepeatedPtrField<protos::DataQuest> messages(quests.begin(), quests.end());
        book_.Fill(messages, config_);
    }

    std::int64_t now_ = 100;
    MetagameStagesConfig stages_;
    metagame::MetagameFeatureFlagConfig flags_;
    metagame::MetagameVIPConfig vip_ = NoVIP();
    metagame::MetagamePlayerLevelConfig levels_;
    metagame::MetagameQuestConfig config_;
    // The facts are put together anew at each call, so a test moves the book's clock by setting
    // now_. The book stands last because its callback reads the members above, which have to exist
    // before it and outlive it.
    metagame::QuestBook book_{[this] {
        return metagame::QuestFacts{.Stages = stages_,
                                    .FeatureFlags = flags_,
                                    .VIP = vip_,
                                    .PlayerLevels = levels_,
                                    .Now = now_,
                                    .CampaignStageId = 1};
    }};
};

TEST_F(Quests, OneThatMakesNoSenseLeavesTheOthersAlone) {
    // Three messages name quest_daily, yet a single quest with a single mission remains: neither
    // the repeated mission nor the unknown one is added, and the unknown quest is dropped without
    // stopping the rest.
    Fill({Message("quest_unknown", {}), Message("quest_daily", {"fight", "fight"}), Message("quest_daily", {}),
          Message("quest_daily", {"fight", "nobody_knows"})});
    ASSERT_EQ(book_.Quests().size(), 1u);
    EXPECT_EQ(book_.Quests().front()->Missions().size(), 1u);
}

TEST_F(Quests, BeginAnewWithTheDayAndPayOneMilestoneAtATime) {
    Fill({Message("quest_daily", {"fight"})});
    // This reference is read again after the day has changed, so the quest has to reset its
    // missions in place and not replace them.
    const Quest::Mission& mission = book_.Quests().front()->Missions().front();
    book_.NotifyStep("start_match", 1);
    // The quest ends at exactly this second, which already belongs to the new day. The one step
    // made before is dropped, hence a progress of 3 and not 4, and the end moves on by a day.
    now_ = Day;
    book_.NotifyStep("start_match", 3);
    EXPECT_EQ(mission.Progress, 3);
    EXPECT_EQ(book_.Quests().front()->UnixEndDate, 2 * Day);

    std::int32_t points = 0;
    const auto collect = [&] {
        return book_.CollectMissions("quest_daily", "", true, [&](std::int32_t earned) { points += earned; })
            .Missions.size();
    };
    // A progress of 3 reaches both milestones, 2 and 3, but each call takes one. The mission stays
    // Complete while the second is waiting, turns Collected with it, and a third call finds
    // nothing.
    EXPECT_EQ(collect(), 1u);
    EXPECT_EQ(mission.State, Quest::MissionState::Complete);
    EXPECT_EQ(collect(), 1u);
    EXPECT_EQ(mission.State, Quest::MissionState::Collected);
    EXPECT_EQ(collect(), 0u);
    EXPECT_EQ(points, 20);
}

}  // namespace
