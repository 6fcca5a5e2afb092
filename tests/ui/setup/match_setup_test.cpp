/*
 * Tests the screen on which a team is set up before a match. SpawnPreview is a rule checked on
 * plain data, while the other tests play the game through the MatchSetup fixture. The fixture
 * offers two views of a team: Team reads the slots on the screen, and Saved reads the deck in the
 * cache. Comparing them shows when an edit is merely displayed and when it has been stored.
 * Another fixture adds changed content for the lesson that returns to the same screen.
 */
#include <gmock/gmock.h>

#include "app/game.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/own_content.h"
#include "ui/screens/campaign/setup/match_setup_rules.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"

namespace ui {
namespace {

using battle::MatchType;
using ::testing::Each;

TEST(SpawnPreview, ShowsTheFactionOfMostWavesAndAnyBoss) {
    std::vector<metagame::Enemy> enemies;
    for (const std::string faction : {"fire", "ice", "neutral"}) {
        const auto metadata = std::make_shared<metagame::EnemyMetadata>();
        metadata->Faction = faction;
        // The neutral enemy is the only boss, so the cases below can tell a boss from a faction.
        metadata->IsBoss = faction == "neutral";
        enemies.emplace_back(faction, 1, metagame::TierType::C).SetMetadata(metadata);
    }
    // Kinds are indexes into enemies: 0 is fire, 1 is ice and 2 is the neutral boss. In {1, 0, 0}
    // fire wins by two waves to one. In {1, 0} the tie goes to ice, which comes first. In {2, 2,
    // 0} fire wins with one wave against two, because neutral waves announce a boss but do not
    // count as a faction.
    const struct {
        std::vector<std::size_t> Kinds;
        SpawnPreview Expected;
    } cases[] = {{{}, {}},
                 {{1, 0, 0}, {false, "fire"}},
                 {{1, 0}, {false, "ice"}},
                 {{2, 2}, {true, ""}},
                 {{2, 2, 0}, {true, "fire"}}};
    for (const auto& [kinds, expected] : cases) {
        std::vector<metagame::WaveConfig> waves;
        for (const std::size_t kind : kinds) waves.emplace_back().EnemyId = enemies[kind].Id();
        // Each case ends with a wave whose enemy is not in the list; it must be passed over.
        waves.emplace_back().EnemyId = "unknown";
        EXPECT_EQ(GetSpawnPreview(0, waves, enemies), expected) << ::testing::PrintToString(kinds);
        // The same waves show nothing for 1, so the first argument decides which waves are looked
        // at.
        EXPECT_EQ(GetSpawnPreview(1, waves, enemies), SpawnPreview());
    }
}

class MatchSetup : public ::testing::Test {
protected:
    explicit MatchSetup(std::string content = {}) : test({.Account = "week", .ContentFolder = std::move(content)}) {}

    // The heroes on the pitch, in the order of its slots.
    std::vector<std::string> Team() {
        // Works only while the match setup is the top screen; with another one there the cast
        // throws.
        auto& top = dynamic_cast<MatchSetupViewController&>(*test.Game().Screens().Presenter().Peek()->ViewController);
        std::vector<std::string> keys;
        for (const auto& slot : top.GetView().homeSlots) keys.push_back(slot->HeroKey());
        return keys;
    }
    // Reads the stored deck instead of the screen. An empty place gives "", as in Team, so the two
    // can be compared.
    std::string Saved(MatchType type, int deck, std::size_t column) {
        const metagame::HeroPtr hero = test.Provider().DeckCache().GetDeckHeroes(type, deck).at(column);
        return hero ? hero->HeroKey() : "";
    }
    // Needs a mode with three teams, all of them empty. One hero goes into each: the first is
    // refused for the second team, and the empty third team keeps the match from starting. It ends
    // with the third team on the screen, so Team then reads deck 2.
    void FillThreeTeams() {
        test.Play("press ItemView[0] playButton ItemView[0]; expect star_already_in_team");
        test.Play("press ItemView[1] playButton playButton; expect gameplay_start_empty_team_desc; press ItemView[2]");
    }

    tour::Playtest test;
};

TEST_F(MatchSetup, TheTeamIsEditedAndPlaysAsItStands) {
    test.Play("press btn_begin; press ItemView[6]; expect team_is_full");
    std::vector<std::string> team = Team();
    // The press takes the hero out of slot 3, and the drag swaps slots 0 and 2. The copy in team
    // is changed in the same way below.
    test.Play("press homeSlots[3]; drag homeSlots[0] 200 0; advance 1");
    team[3] = "";
    std::swap(team[0], team[2]);
    EXPECT_EQ(Team(), team);

    test.Play("press playButton; expect GameplayView");
    // Deck columns are numbered differently from the slots on the screen: the emptied slot 3 is
    // column 0, and slot 0 is column 2.
    EXPECT_EQ(Saved(MatchType::Campaign, 0, 0), "");
    EXPECT_EQ(Saved(MatchType::Campaign, 0, 2), team[0]);
    test.Play("advance 3; press quitButton btn_abandon; advance 2; expect-no MatchSetupView; expect-in-sync");
}

TEST_F(MatchSetup, AWinLeadsToTheNextStageAndADefeatToTheSameOne) {
    // The team's level settles the outcome: 200 wins at stage 22, and 1 loses at stage 201. With
    // ten stages to a chapter, the stage after 22 is 3-3.
    test.Play("stage 22; team-level 200; press btn_begin; press playButton; finish-battle; press nextStageButton");
    test.Play("expect \"Campaign 3-3\"; stage 201; team-level 1; press btn_begin; press playButton; finish-battle");
    test.Play("press tryAgainButton playButton; expect GameplayView");
}

TEST_F(MatchSetup, AFormationIsSavedOnlyWithAHeroInEveryTeam) {
    test.Play("press TabBarButtonMainHub[1] pvpButton pvpLegendsButton formationButton; expect MatchSetupView");
    FillThreeTeams();
    const std::string last = Team()[0];
    // The hero is on the screen but not in the deck yet, as nothing is stored before the
    // confirmation.
    EXPECT_EQ(Saved(MatchType::PvpLegends, 2, 2), "");
    test.Play("press btn_confirm; advance 1; expect-no MatchSetupView; expect-in-sync");
    EXPECT_EQ(Saved(MatchType::PvpLegends, 2, 2), last);

    test.Play("press formationButton clearDeckButton; expect remove_stars_from_all_formations");
    test.Play("press btn_confirm deckNumberButtons[2]");
    // Looks at the third team, which was just shown to be saved with a hero in it.
    EXPECT_THAT(Team(), Each(""));
}

TEST_F(MatchSetup, ARefusedOpponentLeavesAScreenThatWorks) {
    test.Play(
        "press TabBarButtonMainHub[1] pvpButton pvpLegendsButton beginButton playButton; expect PvpMatchSetupView");
    FillThreeTeams();
    // Reasons that are written for developers never reach a player.
    test.Play("fail setPvPLegendsMatchEnemy 400 Gibberish; press playButton; expect error_generic_desc");
    // The teams are not filled again, so they must have outlasted the refusal.
    test.Play("press error_generic_button; well; press playButton; expect GameplayView");
}

// Only "Next stage" comes back to the very screen that has taught, and the game's own content opens it later.
struct EarlyNextStage : testing::OwnContent {
    EarlyNextStage() { Patch("feature_flag.json", {{"StageIds", {{"NextStageButton", 2}}}}); }
};
// The order of the bases matters: EarlyNextStage is built first, so its content is patched and
// Path is set when MatchSetup starts the game with it.
class MatchSetupInARow : private EarlyNextStage, public MatchSetup {
protected:
    MatchSetupInARow() : MatchSetup(Path) {}
};

TEST_F(MatchSetupInARow, ALessonGivesTheSlotsBack) {
    test.Play(
        "stage 2; untaught SecondMatch; press btn_begin; follow-hand 2; expect onboarding_second_match_setup_play");
    test.Play("press playButton; finish-battle; press nextStageButton; expect MatchSetupView; press homeSlots[0]");
    // Pressing a slot takes its hero out again, which shows that the lesson no longer holds the
    // slots.
    EXPECT_EQ(Team()[0], "");
}

}  // namespace
}  // namespace ui
