/*
 * Plays small controllers on a scene of two nodes and checks which state holds, how far a clip has
 * moved a node and which events were raised. A test sets parameters, moves a hand-driven clock on
 * and runs one frame, in which rules are tried and clips advance. Four tests share the Chest
 * controller, whose tracks name their node by a path. The last test hands similar tracks to a
 * timeline, which is driven by its time instead of by rules.
 */
#include "engine/motion/animator.h"

#include <gmock/gmock.h>

#include "engine/motion/timeline.h"
#include "engine/motion/ui_tweens.h"
#include "engine/scene/scene.h"
#include "engine/ui/picture.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct AnimatorTest : testing::Test {
    HandClock clock;
    FrameLoop loop{&clock};
    Scene scene;
    Node& node = scene.AddNode("chest");
    Node& lid = node.AddChild("lid");
    std::vector<std::string> log;
    Subscription events;

    void Pass(double seconds) {
        clock.Advance(seconds);
        loop.RunFrame();
    }
    template <class T>
    void Listen(T& component) {
        // There is room for one subscription, so a second call replaces the first. The value
        // follows the name: "0.5 Step 1" is logged as Step1, "0 Step" as Step0.
        events = component.Raised.Subscribe(
            [this](const ClipEvent& event) { log.push_back(event.name + std::to_string(event.value)); });
    }
};

// What a view's code offers to its animations.
class Stars : public Component {
public:
    void AddStar(int index) { calls.push_back("star " + std::to_string(index)); }
    void OnShown() { calls.push_back("shown"); }
    std::vector<std::string> calls;
};
// Clip events can call the members named here, so "0.5 AddStar 2" becomes AddStar(2). OnBegin is
// not among them and shows up in the log alone.
ELEMENT(Stars, Component, AddStar, OnShown)

constexpr const char* Chest = R"({
    "parameters": {"Unlock": "trigger", "Kick": "moment", "level": 0, "locked": false, "fill": 0.0,
                   "Break": "trigger", "Mend": "trigger"},
    "states": {
        "Closed": {"clip": "closed"},
        "Opening": {"clip": "open", "speed": 2},
        "Open": {"clip": "open", "time": "fill"},
        "Walk": {"clip": "spin", "paced": true},
        "Broken": {"last": true}
    },
    "rules": [
        "Closed: Unlock and not locked -> Opening",
        "Opening: end -> Open",
        "Open: Kick -> Closed",
        "any: level >= 3 and level != 5 -> Walk",
        "any: Break -> Broken",
        "Broken: Mend -> Closed"
    ],
    "clips": {
        "closed": {"tracks": {"lid.angle": "0 0"}},
        "open": {"tracks": {"lid.angle": "0 0, 1 90"}, "events": ["0 OnBegin", "1 OnShown", "0.5 AddStar 2"]},
        "spin": {"length": 1, "loop": true, "tracks": {"lid.x": "0 0, 1 10"}, "events": ["0 Step", "0.5 Step 1"]}
    }})";

TEST_F(AnimatorTest, FollowsItsRulesAndRaisesEvents) {
    Stars& stars = scene.Root().Add<Stars>();
    Animator& animator = node.Add<Animator>();
    animator.SetController(AnimatorController::Read(Chest, "chest"));
    Listen(animator);
    animator.SetBool("locked", true);
    animator.SetTrigger("Unlock");
    animator.SetTrigger("Kick");
    Pass(0.1);
    EXPECT_EQ(animator.CurrentStateName(), "Closed");
    animator.SetBool("locked", false);
    Pass(0.1);  // the trigger has waited
    EXPECT_EQ(animator.CurrentState(), NameId("Opening"));
    Pass(0.25);
    // The frame that took the rule already counted for Opening: 0.1 + 0.25 s at speed 2 is 0.7 of
    // the clip, and 0.7 × 90 is 63 degrees.
    EXPECT_NEAR(lid.EulerAngles().z, 63, 0.1);
    Pass(0.25);
    // Events come in the order of their times, though the one at 0.5 stands last in the clip's
    // list.
    EXPECT_THAT(log, ElementsAre("OnBegin0", "AddStar2", "OnShown0"));
    EXPECT_THAT(stars.calls, ElementsAre("star 2", "shown"));
    animator.SetFloat("fill", 0.5f);
    animator.Advance(0.01f);
    EXPECT_EQ(animator.CurrentStateName(), "Open");
    EXPECT_NEAR(lid.EulerAngles().z, 45, 0.1);
    EXPECT_EQ(animator.Value("Unlock"), 0);
    Pass(0.1);
    EXPECT_EQ(animator.CurrentStateName(), "Open") << "the kick was for the closed one";
    // A moment does not wait for a fitting state as a trigger does, so it has to be set again
    // here.
    animator.SetTrigger("Kick");
    Pass(0.1);
    EXPECT_EQ(animator.CurrentStateName(), "Closed");
}

TEST_F(AnimatorTest, StaysInALastStateUntilARuleNamesIt) {
    Animator& animator = node.Add<Animator>();
    animator.SetController(AnimatorController::Read(Chest, "chest"));
    animator.SetTrigger("Break");
    Pass(0.1);
    // Level 3 fulfils the rule that leads from any state to Walk, but a state marked as last does
    // not follow such rules.
    animator.SetInt("level", 3);
    Pass(0.1);
    EXPECT_EQ(animator.CurrentStateName(), "Broken");
    // Left at 3, the level would send the animator on to Walk once Closed was reached.
    animator.SetInt("level", 0);
    animator.SetTrigger("Mend");
    Pass(0.1);
    EXPECT_EQ(animator.CurrentStateName(), "Closed");
}

TEST_F(AnimatorTest, LoopsAtThePaceItIsGiven) {
    Animator& animator = node.Add<Animator>();
    animator.SetController(AnimatorController::Read(Chest, "chest"));
    Listen(animator);
    animator.SetFloat(0, 2);
    animator.SetInt("level", 5);
    Pass(0.1);
    EXPECT_EQ(animator.CurrentStateName(), "Closed");
    animator.Play("Walk");
    Pass(0.7);
    // At the pace of 2 set above, 0.7 s are 1.4 rounds, so x is read at 0.4. The second round
    // raises the event at 0 again.
    EXPECT_NEAR(lid.Position().x, 4, 0.01);
    EXPECT_THAT(log, ElementsAre("Step0", "Step1", "Step0"));
}

TEST_F(AnimatorTest, KeepsItsStateWhileDisabledIfAsked) {
    Animator& animator = node.Add<Animator>();
    animator.SetController(AnimatorController::Read(Chest, "chest"));
    for (const bool keep : {true, false}) {
        animator.SetKeepState(keep);
        animator.Play("Walk");
        Pass(0.5);
        node.SetActive(false);
        Pass(5);
        node.SetActive(true);
        // A frame without time lets the animator settle after it is switched on and does not move
        // its clip further.
        Pass(0);
        EXPECT_EQ(animator.CurrentStateName(), keep ? "Walk" : "Closed");
    }
}

TEST_F(AnimatorTest, BrokenControllersAreRefused) {
    // In this order: no text, no states, an unknown field, a rule without a colon, a goal that is
    // no state, an undeclared parameter, a key without a value, an event without a time.
    for (const char* text :
         {"", "{}", R"({"states": {"A": {"clap": "x"}}})", R"({"states": {"A": {}}, "rules": ["A -> B"]})",
          R"({"states": {"A": {}}, "rules": ["A: end -> B"]})", R"({"states": {"A": {}}, "rules": ["A: Go -> A"]})",
          R"({"states": {"A": {}}, "clips": {"c": {"tracks": {"x.y": "0"}}}})",
          R"({"states": {"A": {}}, "clips": {"c": {"events": ["soon"]}}})"}) {
        EXPECT_ANY_THROW(AnimatorController::Read(text, "x")) << text;
    }
    Animator& animator = node.Add<Animator>();
    animator.SetTrigger("Nothing");
    animator.Play("Nowhere");
    Pass(1);
    EXPECT_EQ(animator.CurrentState(), NameId());
}

TEST_F(AnimatorTest, ClipsAndTweensReachWhatIsOnCanvases) {
    Ui ui(scene);
    Node& bar = ui.Root().AddChild("bar");
    Picture& picture = bar.Add<Picture>();
    CanvasGroup& group = ui.Root().Add<CanvasGroup>();
    Animator& animator = ui.Root().Add<Animator>();
    animator.SetController(AnimatorController::Read(R"({"states": {"In": {"clip": "in"}}, "clips": {"in": {"tracks": {
        ".alpha": "0 0, 1 1", "bar.fill": "0 1, 1 0", "bar.alpha": "0 0.5", "bar.width": "0 100, 1 200"}}}})",
                                                    "in"));
    // A path that begins with the dot means the animator's own node. After a quarter of the clip
    // fill is 1 - 0.25 and width 100 + 0.25 × 100.
    Pass(0.25);
    EXPECT_FLOAT_EQ(group.Alpha(), 0.25f);
    EXPECT_FLOAT_EQ(picture.FillAmount(), 0.75f);
    EXPECT_FLOAT_EQ(picture.GetColor().a, 0.5f);
    EXPECT_FLOAT_EQ(picture.Box().Width(), 125);
    // While enabled, the animator would go on writing its tracks over what the tweens set.
    animator.SetEnabled(false);
    FadeTo(group, 1, 0.2f);
    ResizeTo(picture.Box(), {50, 60}, 0.2f);
    Pass(0.3);
    EXPECT_EQ(group.Alpha(), 1);
    EXPECT_EQ(picture.Box().Size(), Vec2(50, 60));
}

TEST_F(AnimatorTest, ATimelineHoldsExactlyAtItsEnd) {
    Timeline& timeline = node.Add<Timeline>();
    timeline.SetScript(TimelineScript::Read(R"({"length": 2.1, "tracks": {
        "Lid": {"tracks": {"lid.x": "0 0, 1 10, 2 20"}, "events": ["1.07 Pause"]},
        "Light": {"tracks": {"lid.y": "0 5"}, "events": ["1.5 Flash"]}}})"));
    Listen(timeline);
    int stops = 0;
    const Subscription stopped = timeline.Stopped.Subscribe([&] { ++stops; });
    timeline.Mute("Light");
    timeline.Play();
    const Subscription pause = timeline.Raised.Subscribe([&](const ClipEvent&) { timeline.Pause(); });
    Pass(1.2);
    Pass(5);
    EXPECT_FALSE(timeline.IsPlaying());
    // Starting right on the event must not raise it again, or the timeline would be paused at
    // once. From there 0.03 s lead to 1.1, where x is 11.
    timeline.SetTime(1.07);
    timeline.Play();
    Pass(0.03);
    EXPECT_NEAR(lid.Position().x, 11, 0.05);
    Pass(5);
    // The long frame is cut off at the length of 2.1. The muted track has neither moved y nor
    // raised Flash.
    EXPECT_EQ(timeline.Time(), timeline.Duration());
    EXPECT_EQ(lid.Position().y, 0);
    EXPECT_THAT(log, ElementsAre("Pause0"));
    EXPECT_EQ(stops, 1);

    timeline.SetTime(0.5);
    timeline.Evaluate();
    EXPECT_NEAR(lid.Position().x, 5, 0.3);
    timeline.Stop();
    EXPECT_EQ(stops, 1);
}

}  // namespace
}  // namespace engine
