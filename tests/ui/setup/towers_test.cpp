/*
 * Tests the ways into and out of the tower and the world map around a change of progress. The
 * tower tests enter the setup screen first and then raise the player's stage in the cache, so the
 * open screen has to cope with a floor that is already won. The map test starts with a chapter
 * still pending.
 */
#include <gtest/gtest.h>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "tour/playtest/playtest.h"

namespace ui {
namespace {

TEST(Towers, AWonFloorIsClearedBeforeThePlayerMayLeave) {
    tour::Playtest test({.Account = "day"});
    test.Play("press TabBarButtonMainHub[1] challengesButton; press beginButton");
    const int floor = test.Provider().PlayerCache().WorldTowerStageId();
    // Stands in for a won floor without playing the match.
    test.Provider().PlayerCache().SetStageId(battle::MatchType::WorldTower, floor + 1);
    // The second back comes 0.3 s after the first and must not close the challenges as well, since
    // beginButton is pressed there next.
    test.Play("expect MatchSetupView; back; advance 0.3; back; advance 3; press beginButton");
    test.Play("expect MatchSetupView; expect stageLabel \"Floor " + std::to_string(floor + 1) + "\"");
}

TEST(Towers, AboveTheLastFloorTheWayOutStaysOpen) {
    tour::Playtest test({.Account = "day"});
    test.Play("press TabBarButtonMainHub[1] challengesButton; press beginButton; expect MatchSetupView");
    const int last = test.Provider().ConfigCache().StagesConfig().WorldTowerStages.back().Id;
    // One above the highest floor in the configuration, so there is no stage left to begin.
    test.Provider().PlayerCache().SetStageId(battle::MatchType::WorldTower, last + 1);
    test.Play(
        "back; advance 3; expect ChallengeBrickHeader; expect-no beginButton; back; advance 1; expect-no "
        "ChallengesView");
}

TEST(WorldMap, EnteringAChapterMovesThePlayerOnAndBringsTheWayBack) {
    tour::Playtest test({.Account = "day"});
    // A pending chapter hides the back button: the player has to enter the next chapter first.
    test.Play(
        R"(stage 21; state '{"dataPlayer":{"pendingChapter":true}}'; press worldMapButton; expect-no backButton)");
    test.Play(
        "press nextChapterButton; advance 4; expect ChapterCompletedPopupView; advance 2; back; advance 4; press "
        "chapter_name_3; expect statusText Current");
    // Entering the chapter clears the flag, after which the way back to the hub works again.
    EXPECT_FALSE(test.Provider().PlayerCache().PendingChapter());
    test.Play("back; advance 1; press backButton; advance 1; expect-no WorldMapView; expect-in-sync");
}

}  // namespace
}  // namespace ui
