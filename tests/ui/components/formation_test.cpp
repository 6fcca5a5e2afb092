/*
 * Drives formation slots by tap and drag, then checks the hero order conversions, the
 * argument-matching action, the click interceptor and the disposable action. Formation lays three
 * slots side by side and gathers what the left one reports in a single string, so the order of
 * events is checked along with their number. The remaining tests build what they need themselves.
 */
#include "ui/components/heroes/hero_slots_helper.h"
#include "ui/components/heroes/match_setup_slot.h"
#include "ui/components/input/click_interceptor.h"
#include "ui/components/input/disposable_action.h"
#include "ui/components/tiles_fixture.h"

namespace ui {
namespace {

class Formation : public Tiles {
protected:
    Formation() {
        Show(
            R"(<Node><MatchSetupSlot name="left" pos="-300 0"/><MatchSetupSlot name="middle"/><MatchSetupSlot name="right" pos="300 0"/></Node>)")
            .CollectInChildren(slots_);
        // The index given here is the one OnSwap reports later, so it has to follow the order from
        // left to right.
        for (int i = 0; MatchSetupSlot * slot : slots_) slot->Setup(i++, NewHero("hero_fir_draco").get());
        slots_[0]->OnClick.Add([this] { reports_ += "tap "; });
        slots_[0]->OnSwap.Add([this](int, int other) { reports_ += "swap" + std::to_string(other) + " "; });
    }
    void ExpectAllAtHome() {
        // Gives a released slot time to glide back before positions are compared.
        player_.Advance(0.3);
        for (float x = -300; const MatchSetupSlot* slot : slots_) {
            EXPECT_NEAR(slot->Owner().WorldPosition().x, x, 0.01);
            x += 300;
        }
    }

    std::vector<MatchSetupSlot*> slots_;
    std::string reports_;
};

TEST_F(Formation, SlotsAreTappedAndSwapped) {
    player_.Press("left");
    player_.Hold("left", 0.3);
    // Ends at -180, still nearer to its own place at -300 than to the middle one, so nothing is
    // swapped.
    player_.Drag("left", {120, 0});
    ExpectAllAtHome();
    // From -300 to 260, which is next to the right slot: swap2.
    player_.Drag("left", {560, 0});
    ExpectAllAtHome();
    slots_[1]->Swappable = false;
    player_.Drag("left", {280, 0});
    ExpectAllAtHome();
    EXPECT_EQ(reports_, "tap swap2 ");
}

TEST_F(Formation, ASlotThatIsSwitchedOffWhileDraggedGoesHome) {
    // With &= the slot stays off once the drag has reached another one, even if it returns.
    slots_[0]->OnDrag.Add([this](int own, int other) { slots_[0]->Interactable &= own == other; });
    player_.Drag("left", {300, 0});
    EXPECT_FALSE(slots_[0]->Interactable);
    ExpectAllAtHome();
    EXPECT_EQ(reports_, "");
}

TEST(HeroSlots, TeamsComeBackFromTheBattleAsTheyStood) {
    const std::string shown = "ABCDE";
    EXPECT_EQ(HeroSlotsHelper::ToEngineOrder(shown), "DBACE");
    EXPECT_EQ(HeroSlotsHelper::ToViewOrder(HeroSlotsHelper::ToEngineOrder(shown)), shown);
    EXPECT_EQ(HeroSlotsHelper::ToTeamBonusOrder(shown), "ABDEC");
    // Engine place 0 is view place 3 and engine place 1 is view place 1, so 7 and 8 land there and
    // the gaps become 0.
    EXPECT_THAT(HeroSlotsHelper::ToViewOrder(std::vector{7, 8}), ::testing::ElementsAre(0, 8, 0, 7, 0));
}

TEST_F(Tiles, AnActionCallsFewerArgumentsFirstAndTheLatestFirst) {
    ActionOnboarding<int, int> action, inner;
    std::string calls;
    const auto forwarded = action.ForwardTo(inner);
    inner.Add([&] { calls += "inner "; });
    action.Add([&](int a, int b) { calls += std::to_string(a + b) + " "; });
    Subscription ended = action.Subscribe([&](int) { calls += "ended "; });
    action.Add([&](int a) { calls += std::to_string(a) + " "; });
    action.Add([&] { calls += "early "; });
    action.Add([&] {
        calls += "late ";
        // Drops a subscriber while the action is being invoked; it must be skipped in that same
        // round.
        ended.Reset();
    });
    const Task<> next = action.GetNextActionTask();
    EXPECT_FALSE(next.IsDone());
    action.Invoke(3, 5);
    EXPECT_EQ(calls, "late early 3 8 inner ");
    EXPECT_TRUE(next.Succeeded());
    EXPECT_FALSE(action.GetNextActionTask().IsDone());
}

TEST_F(Tiles, AnInterceptorNoticesTapsOnWhatCoversIt) {
    auto& interceptor = Make<ClickInterceptor>(R"(<ClickInterceptor size="400"/><Button name="cover" size="200"/>)");
    std::string seen;
    const auto began = interceptor.ClickBegan.Subscribe([&](Vec2) { seen += "down "; });
    const auto ended = interceptor.ClickEnded.Subscribe([&](Vec2) { seen += "up "; });
    player_.Hold("cover", 0.1);
    player_.Drag("cover", {40, 0});
    // The hold gives a down and an up, the drag only a down.
    EXPECT_EQ(seen, "down up down ");
}

TEST(DisposableActionTest, RunsOnceAndNotForAScreenThatIsGone) {
    int runs = 0;
    CancellationSource screen;
    {
        DisposableAction first(screen.Token(), [&] { ++runs; });
        // The moved-from action must not run too, or the count would be 2.
        const DisposableAction moved = std::move(first);
    }
    {
        const DisposableAction late(screen.Token(), [&] { ++runs; });
        screen.Cancel();
    }
    EXPECT_EQ(runs, 1);
}

}  // namespace
}  // namespace ui
