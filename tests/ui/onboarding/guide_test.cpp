/*
 * Runs onboarding lessons inside a real game and checks what they lock, show and report, then
 * which steps are due at given points of the campaign. For the lessons a popup named Pupil is
 * pushed over the hub; when its step comes due it hands the Guide to a function set by the test,
 * which runs rows of GuideRow and counts the endings. The later tests use no popup: they change
 * the account by script and ask RefreshStep. Steps are flags, so results are masked with & before
 * they are compared.
 */
#include "ui/screens/onboarding/guide.h"

#include <gmock/gmock.h>

#include "app/game.h"
#include "engine/ui/ui.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/components/input/action_onboarding.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/onboarding/pending_steps.h"

namespace ui {
namespace {

using Step = OnboardingStep;

// A popup that teaches what a test tells it to.
class Pupil final : public ViewControllerOf<GenericPopupView>, public IOnboardingViewController {
public:
    using ViewControllerOf::ViewControllerOf;
    void HandleOnboardingStep(Step step, const Guide& guide) override {
        // Other steps are ignored. Teach must be set before the popup is presented, because the
        // step may be handled from then on.
        if (step == Step::SpecialDealChangeHero) Teach(guide);
    }

    std::function<void(const Guide&)> Teach;
};

class Guides : public testing::Test {
protected:
    // Marks the lesson as not yet taught before the game starts, so the step is due when Pupil
    // appears.
    Guides() { test.Play("untaught SpecialDealChangeHero; start"); }

    void Teach(std::vector<GuideRow> rows) {
        SceneWireframe& screens = test.Game().Screens();
        pupil = screens.ViewLoader().Load<Pupil>("GenericPopupView", screens.MainHubVc().Get()->Context());
        // The rows are captured by value, since the lesson runs on after this function has
        // returned. The ending is counted in the fixture and so can be checked after the popup is
        // gone.
        pupil->Teach = [this, rows](const Guide& guide) { guide.Run(rows, [this] { ++ends; }); };
        screens.Presenter().PushPopup(pupil).Forget();
        test.Play("advance 0.5");
    }

    tour::Playtest test;
    ScreenPtr<Pupil> pupil;
    int ends = 0;
};

TEST_F(Guides, RowsFollowThePlayerAndTheServerLearnsOfIt) {
    ActionOnboarding<int> swapped;
    // Four cases in a row: a text to tap away, a row passed over because its condition is false, a
    // row that waits for swapped, and the one that marks the step as done.
    Teach({{.Dark = Dark::Dim, .Say = "onboarding_guild_1", .TapAfter = 0.5f},
           {.If = [] { return false; }, .Lock = 100},
           {.NoBack = true, .At = Rect{-100, -100, 200, 200}, .Hand = Hand::Tap, .HandAfter = 8, .Until = swapped},
           {.Complete = true}});
    // Neither back closes the popup. The hand is still missing at the end of this line because it
    // comes only after 8 seconds.
    test.Play("back; expect onboarding_guild_1; follow-hand; expect-no balloon; back; expect-no fingertip");
    test.Play("advance 8; expect fingertip");
    EXPECT_TRUE(pupil->IsPresented());

    swapped.Invoke(3);
    test.Play("advance 1; expect-no fingertip; expect-in-sync");
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(RefreshStep(test.Provider()) & Step::SpecialDealChangeHero, Step::None);
    // With the lesson over, back works again and closes the popup.
    test.Play("back");
    EXPECT_FALSE(pupil->IsPresented());
}

TEST_F(Guides, AStepThatIsCutShortGivesBackItsLocks) {
    Teach({{.Dark = Dark::Block, .Say = "onboarding_guild_1"}, {.NoBack = true, .Lock = 1000}, {.Complete = true}});
    // While the first row blocks the screen, only a single element can be pressed.
    EXPECT_THAT(test.Player().Pressable(), testing::SizeIs(1));

    pupil->Close();
    test.Play("advance 1; expect-no balloon; press TabBarButtonMainHub[3]; open SettingsView; back");
    // The ending is reported even though the popup closed in the middle. The row with Complete was
    // not reached, so the step is still due afterwards.
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(test.Game().Screens().Presenter().Entries().size(), 1u);
    EXPECT_EQ(RefreshStep(test.Provider()) & Step::SpecialDealChangeHero, Step::SpecialDealChangeHero);
}

TEST_F(Guides, OnlyTheHoleTakesTouchesAndAHoleThatIsGoneBlocksNothing) {
    std::optional<Rect> hole = Rect{-100, -100, 200, 200};
    // The place is a function that reads hole by reference, so a later reset reaches the running
    // row. An empty Spot stands for a target that is gone.
    Teach({{.At = [&] { return hole ? Spot(*hole) : Spot(); }, .Dark = Dark::Block}});
    const auto reaches = [&](Vec2 point) { return Ui::Current().Hit(point)->IsWithin(pupil->GetView().Owner()); };
    EXPECT_TRUE(reaches({90, 90}));
    // The hole runs from -100 to 100 on both axes: {90, 90} lies inside, and each of these points
    // lies 50 beyond one edge.
    for (const Vec2 outside : {Vec2{0, 150}, {0, -150}, {150, 0}, {-150, 0}}) EXPECT_FALSE(reaches(outside));

    hole.reset();
    test.Play("advance 0.1");
    EXPECT_TRUE(reaches({0, 150}));
}

TEST_F(Guides, ALessonHoldsThePlayerOnlyOnce) {
    const std::vector<GuideRow> rows = {
        {.Say = "onboarding_guild_1", .TapAfter = 0.f},
        {.At = Rect{-100, -100, 200, 200}, .Dark = Dark::Block, .Hand = Hand::Tap, .Say = "onboarding_guild_2"}};
    Teach(rows);
    test.Play("follow-hand; expect onboarding_guild_2");
    // Counted in the second row of the first run, where the screen around the hole is blocked. The
    // repeat has to leave more to press than this.
    const std::size_t held = test.Player().Pressable().size();
    pupil->Close();
    test.Play("advance 1");

    // The same rows again, with the step still due because none of them has Complete. This time
    // the hand shows without text or block.
    Teach(rows);
    test.Play("expect fingertip; expect-no balloon");
    EXPECT_THAT(test.Player().Pressable(), testing::SizeIs(testing::Gt(held)));
}

TEST_F(Guides, ARestartEndsWhatWaits) {
    Teach({{.Say = "onboarding_guild_1", .TapAfter = 0.f}});
    // Let go before the restart, so that the fixture holds no pointer to a screen of the game that
    // ends.
    pupil = nullptr;
    test.Game().Restart();
    test.Play("advance 3; expect-no onboarding_guild_1");
    EXPECT_TRUE(test.Game().HasStarted());
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

TEST(PendingSteps, FollowTheCampaign) {
    constexpr Step OfTheCampaign = Step::FirstMatch | Step::SecondMatch | Step::FirstLevelUp | Step::FourthMatch |
                                   Step::FirstSummon | Step::SecondLeagueUnlocked | Step::MatchDefeatLevelUp |
                                   Step::MatchDefeatCollectRewards;
    constexpr const char* Lost = "; start; flag MatchDefeatLevelUp; flag MatchDefeatCollectRewards";
    // The cases build on one another, as all run on the same account: team-level 2 is applied at
    // stage 4, and the single scroll arrives at stage 11. Moving or removing a row can change what
    // the later ones see.
    const std::pair<std::string, Step> cases[] = {
        {"stage 1; team-level 1", Step::FirstMatch},
        {"stage 4", Step::FirstLevelUp},
        {"team-level 2", Step::FourthMatch},
        {"stage 11; have hard 0; have currency_scroll_hero_common 0", Step::None},
        {"have currency_scroll_hero_common 1", Step::FirstSummon},
        {std::string("stage 5") + Lost, Step::MatchDefeatLevelUp},
        {std::string("stage 6") + Lost, Step::MatchDefeatCollectRewards},
        {R"(stage 11; state '{"dataPlayer":{"pendingChapter":true}}')", Step::SecondLeagueUnlocked},
        {"stage 301", Step::None},
    };
    tour::Playtest test({.Account = "new"});
    test.Play("start");
    for (const auto& [change, due] : cases) {
        test.Play(change);
        // The mask drops steps that do not belong to the campaign and may be due at the same time.
        EXPECT_EQ(RefreshStep(test.Provider()) & OfTheCampaign, due) << change;
    }
}

TEST(PendingSteps, TheTrainingPitchWaitsForASixthHero) {
    tour::Playtest test({.Account = "new"});
    test.Play("stage 25; start");
    // std::ssize keeps the difference signed. The account may hold at most five heroes: with three
    // of them, 5 - 3 = 2 are given, and the next gift is the sixth.
    const auto missing = 5 - std::ssize(test.Provider().HeroCache().GetAllHeroes());
    test.Play("give hero_fir_flamesphere " + std::to_string(missing) + " R");
    EXPECT_EQ(RefreshStep(test.Provider()) & Step::TrainingPitchUnlocked, Step::None);
    test.Play("give hero_ele_bolt 1 R");
    EXPECT_EQ(RefreshStep(test.Provider()) & Step::TrainingPitchUnlocked, Step::TrainingPitchUnlocked);
}

}  // namespace
}  // namespace ui
