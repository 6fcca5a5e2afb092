#include <fmt/format.h>
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "app/game.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/quests/common/quest_view_controller_helper.h"

namespace ui {
namespace {

class QuestScreens : public testing::Test {
protected:
    metagame::QuestPtr Quest(std::string_view id) { return test.Provider().QuestCache().GetQuestById(id); }
    ViewController& Top() { return *test.Game().Screens().Presenter().Peek()->ViewController.Get(); }

    // As "Go" on the quest screen does.
    void Go(const std::string& stepId) {
        test.Game().Screens().PresentMainHub(MainHubTab::Chat).Forget();
        test.Play("advance 0.5; open QuestView");
        Top().AddComponent<QuestViewControllerHelper>().GoToStep(stepId).Forget();
        test.Play("advance 2");
    }

    tour::Playtest test;
};

TEST_F(QuestScreens, GoLeadsToWhereEachMissionIsDone) {
    const std::map<std::string, std::vector<std::string>> steps = {
        {"CampaignMenuView",
         {"start_match", "complete_stage", "complete_chapter", "collect_time_rewards", "collect_fast_rewards",
          "use_barbarian_heroes_to_win_matches", "use_controller_heroes_to_win_matches",
          "use_hunter_heroes_to_win_matches", "use_sorcerer_heroes_to_win_matches",
          "use_support_heroes_to_win_matches"}},
        {"HeroesMenuView", {"level_up_hero", "reach_hero_level", "enhance_gear", "enhance_gear_to_grade"}},
        {"SummonView",
         {"summon_hero", "summon_elite_hero", "acquire_heroes", "acquire_elite_hero",
          "aquire_elite_or_higher_fire_heroes", "aquire_elite_or_higher_ice_heroes",
          "aquire_elite_or_higher_nature_heroes", "aquire_elite_or_higher_electro_heroes"}},
        {"GymView", {"ascend_hero"}},
        {"MedicalCenterView", {"retire_hero"}},
        {"TrainingPitchView", {"resonate_hero", "resonating_level", "unlock_resonating_crystal_slot"}},
        {"MainStoreTabView", {"buy_item_on_store_n_times"}},
        {"GauntletStoreTabView", {"buy_item_on_gauntlet_store_n_times"}},
        {"GuildStoreTabView", {"buy_item_on_guild_store_n_times"}},
        {"SearchGuildView", {"join_guild"}},
        {"GuildBossView", {"start_guild_hunt"}},
        {"GauntletView", {"start_gauntlet_match", "win_gauntlet_match", "complete_gauntlet", "reach_quarter_finals"}},
        {"BountyBoardView",
         {"begin_solo_bounty_mission", "complete_solo_bounty_mission", "complete_team_bounty_mission"}},
        {"PvPArenaView", {"start_pvp_arena_match", "win_pvp_arena_match", "reach_arena_of_heroes_points"}},
        {"SelectTowerModeView", {"start_kings_tower_match", "complete_tower_floor"}},
        {"QuestView", {"acquire_daily_quest_points", "acquire_weekly_quest_points", "Start_Match"}},
        {"FriendsView", {"send_friend_gift_n_times"}},
        {"MainHubView", {"share_game"}},
        {"AccountSettingsView", {"login_facebook"}},
    };
    std::set<std::string> followed;
    for (const auto& [view, stepIds] : steps) {
        for (const std::string& stepId : stepIds) {
            Go(stepId);
            EXPECT_THAT(test.SeenViews(), testing::Contains(view)) << stepId;
            followed.insert(stepId);
        }
    }
    for (const metagame::QuestPtr& quest : test.Provider().QuestCache().GetQuests()) {
        if (quest->QuestId == "quest_campaign" || quest->QuestId == "quest_firstdailylogin") continue;
        for (const auto& mission : quest->Missions()) EXPECT_TRUE(followed.contains(mission.StepId)) << mission.StepId;
    }
}

TEST_F(QuestScreens, AClosedRoadSaysWhyAndLeavesThePlayerWhereTheyAre) {
    test.Play("without guild; start");
    Go("buy_item_on_guild_store_n_times");
    test.Play("expect you_do_not_belong_to_a_guild; expect QuestView");
}

TEST_F(QuestScreens, ADoubleTapCountsOnceAndMidnightBeginsTheDayAnew) {
    test.Play(
        "did start_match 5; press quests_label quest_daily; press-twice collectButton; advance 2; expect-in-sync");
    EXPECT_EQ(Quest("quest_daily")->PrizeProgress, 20);
    test.Play(R"(expect prizeProgressText "20"; skip 24h; advance 3; expect prizeProgressText "0")");
    test.Play("expect-no completeContainer; expect-in-sync");
}

TEST_F(QuestScreens, TheCampaignTabLivesOnAfterATabChangeInTheMiddleOfACollect) {
    const auto collected = [this] {
        return Quest("quest_campaign")->GetMissionById("campaign_stage").CollectedMilestones;
    };
    test.Play("press quests_label quest_campaign; advance 1");
    const int before = collected();
    test.Play("press collectButton[0] quest_weekly quest_campaign; advance 1; press collectButton[0]; advance 2");
    EXPECT_EQ(collected(), before + 2);
    test.Play("expect-in-sync");
}

TEST_F(QuestScreens, TheExplorationIsPlayedToItsHero) {
    const metagame::QuestPtr exploration = Quest("quest_exploration_1");
    std::string deeds;
    for (const auto& mission : exploration->Missions()) deeds += fmt::format("did {} 15;", mission.StepId);
    test.Play(deeds + "without portraits; press event_name_quest_exploration");
    constexpr auto Collect = "press {} collectButton; expect RewardPopupView; advance 1; back; advance 1";
    for (int i = 0; i < 15; ++i) test.Play(fmt::format(Collect, fmt::format("basicButton[{}]", i)));
    for (int i = 0; i < 8; ++i) test.Play(fmt::format(Collect, fmt::format("chestButton[{}]", i)));
    const std::size_t heroes = test.Provider().HeroCache().GetAllHeroes().size();
    test.Play("press finalPrizeItem/chestButton collectButton; expect HeroIntroView; advance 4; back");
    test.Play("expect RewardPopupView; expect-in-sync");
    EXPECT_EQ(test.Provider().HeroCache().GetAllHeroes().size(), heroes + 1);
    test.Play("advance 1; back; advance 2; expect finalPrizeItem/collectedContainer; expect-no fogs");
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

TEST_F(QuestScreens, TheNextRoundOfAnExplorationBeginsInFogWithANewFinalReward) {
    const auto seen = [this] {
        return test.Provider().LocalPersistence().GetViewSeen(
            "ExplorationQuestViewController.quest_exploration_1.final_reward");
    };
    test.Play(
        "did start_match 5; press event_name_quest_exploration basicButton[0] collectButton; expect RewardPopupView;"
        "advance 1; back; press finalPrizeItem/chestButton goButton; advance 1; back; press "
        "event_name_quest_exploration;"
        "expect doneMark");
    EXPECT_TRUE(seen());
    test.Play("back; advance 1; skip 28d; start; press event_name_quest_exploration; expect fogs; expect-no doneMark");
    EXPECT_FALSE(seen());
}

TEST_F(QuestScreens, AnExplorationThatEndsUnderAPopupClosesWithIt) {
    test.Play("press event_name_quest_exploration basicButton[0]; expect QuestMissionPopupView; skip 12d; advance 3");
    test.Play("expect-no QuestMissionPopupView; expect-no ExplorationQuestView");
}

TEST_F(QuestScreens, TheAssemblysShortcutOutlivesItsPopup) {
    test.Play("press assembly_of_heroes tavernButton; advance 2");
    EXPECT_THAT(test.SeenViews(), testing::Contains("SummonView"));
}

TEST(Bootcamp, OpensOnTheNewestDayAndClosesWhenItIsOver) {
    tour::Playtest test({.Account = "day"});
    test.Play(R"(start; skip 2d; start; press bootcamp_label; expect "Clear floor 5 of the World Tower")");
    test.Play("skip 5d; advance 3; expect-no BootcampView");
}

}  // namespace
}  // namespace ui
