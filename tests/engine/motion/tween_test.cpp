/*
 * Checks easing functions, curves read from text, and tweens that move a node over time, alone or
 * lined up in sequences. Tweens are made on the fixture's node, mostly with even speed, so that
 * the node's position tells how much time they have counted. Each call of Pass is one frame,
 * however long, and the expected values are those that many short frames would give. Callbacks
 * write to a log, which shows their order and whether one came too often or not at all.
 */
#include "engine/motion/tween.h"

#include <gmock/gmock.h>

#include <cmath>
#include <string>

#include "engine/core/faults.h"
#include "engine/motion/node_tweens.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

struct TweenTest : testing::Test {
    HandClock clock;
    FrameLoop loop{&clock};
    Scene scene;
    Node& node = scene.AddNode("hero");
    std::vector<std::string> log;

    void Pass(double seconds) {
        clock.Advance(seconds);
        loop.RunFrame();
    }
    std::function<void()> Note(std::string text) {
        // The text is moved into the callback, which may run long after the caller's string is
        // gone.
        return [this, text = std::move(text)] { log.push_back(text); };
    }
    // A tween of x with even speed, to read the time off the node.
    Tween Slide(float to, float seconds) { return MoveXTo(node, to, seconds).Ease(Ease::Linear); }
    float X() const { return node.Position().x; }
};

TEST(EaseTest, EveryEaseBeginsAtNothingAndEndsAtTheGoal) {
    for (int i = 0; i < EaseCount; ++i) {
        const auto ease = static_cast<Ease>(i);
        EXPECT_NEAR(Apply(ease, 0), 0, 1e-5) << i;
        EXPECT_NEAR(Apply(ease, 1), 1, 1e-5) << i;
        float last = 0;
        for (int step = 1; step <= 1000; ++step) {
            const float value = Apply(ease, static_cast<float>(step) / 1000);
            // No step of a thousandth may change the value by 0.05 or more. The first step is
            // compared with 0, so a leap at the very start is caught too.
            ASSERT_LT(std::abs(value - last), 0.05f) << i << " leaps at " << step;
            last = value;
        }
    }
    EXPECT_GT(Apply(Ease::OutBack, 0.6f), 1.05f);
    // The third argument counts the flashes: an even number ends where it began, an odd one at the
    // goal.
    EXPECT_EQ(Apply(Ease::OutFlash, 1, 4), 0);
    EXPECT_EQ(Apply(Ease::InFlash, 1, 5), 1);
}

TEST(CurveTest, ReadsPointsAndStaysBetweenThem) {
    Curve curve;
    Parse("0 0, 1 2, 3 2", curve);
    EXPECT_EQ(curve.At(-1), 0);
    EXPECT_EQ(curve.At(1), 2);
    // Between two points of equal value the curve stays flat and must not swing past them.
    EXPECT_EQ(curve.At(2), 2);
    EXPECT_EQ(curve.At(9), 2);
    Parse("0 0, 1 1", curve);
    EXPECT_FLOAT_EQ(curve.At(0.25f), 0.25f);
    // Refused are points with too few or too many numbers, times that run backwards, words, nan
    // and an empty point between commas.
    for (const char* text : {"0", "0 0 1", "1 0, 0 0", "x y", "0 0, 1 1 1 1", "0 nan", "0 0, , 1 1"}) {
        EXPECT_THROW(Parse(text, curve), std::invalid_argument) << text;
    }
}

TEST_F(TweenTest, RunsFromTheMomentItWasMade) {
    // The tween is made inside the frame that covers 3 s, and none of these may count for it. The
    // flag lives in the callback and keeps later frames from making another.
    Subscription update = loop.On(Phase::Update).Subscribe([this, made = false]() mutable {
        if (!made) Slide(10, 1).Delay(0.5f).OnStart(Note("start")).OnComplete(Note("end"));
        made = true;
    });
    Pass(3);  // gone before it was made
    EXPECT_EQ(X(), 0);
    Pass(0.25);
    EXPECT_TRUE(log.empty());
    node.SetPosition({5, 7, 0});  // the start value is read after the delay
    Pass(0.75);
    // One second has passed since it was made, half of it delay. Halfway from 5 to 10 is 7.5.
    EXPECT_FLOAT_EQ(X(), 7.5f);
    Pass(9);
    EXPECT_EQ(node.Position(), Vec3(10, 7, 0));
    EXPECT_THAT(log, ElementsAre("start", "end"));
}

TEST_F(TweenTest, ZeroLengthAppliesTheEndInTheSameFrame) {
    Slide(3, 0).OnComplete(Note("end"));
    loop.RunFrame();
    EXPECT_EQ(X(), 3);
    EXPECT_THAT(log, ElementsAre("end"));
}

TEST_F(TweenTest, LoopsRelativeAndShortestTurn) {
    const Tween yoyo = Slide(10, 1).Loops(3, LoopKind::Yoyo).OnLoop(Note("loop"));
    EXPECT_EQ(yoyo.TotalDuration(), 3);
    Pass(0.75);
    EXPECT_FLOAT_EQ(X(), 7.5f);
    Pass(0.5);
    // At 1.25 s the second round is on its way back, 10 - 2.5. The third runs forward again, so
    // the tween ends at 10.
    EXPECT_FLOAT_EQ(X(), 7.5f);
    Pass(5);
    EXPECT_EQ(X(), 10);
    EXPECT_THAT(log, ElementsAre("loop", "loop", "loop"));

    Tween spinner = RotateTo(node, {0, 0, -360}, 2, Turn::Full).Relative().Ease(Ease::Linear).Loops(Forever);
    Pass(0.5);
    EXPECT_THAT(node.EulerAngles().z, FloatNear(270, 0.01f));
    Pass(1000.25);
    // 1000.75 s in all: 500 full turns of 2 s and 0.75 s at -180 degrees a second, which is -135
    // or 225.
    EXPECT_THAT(node.EulerAngles().z, FloatNear(225, 0.01f));
    // A tween without an end has no last value to jump to, so it just ends where it is.
    spinner.Complete();
    EXPECT_FALSE(spinner.IsActive());
    EXPECT_THAT(node.EulerAngles().z, FloatNear(225, 0.01f));

    node.SetEulerAngles({0, 0, 350});
    RotateTo(node, {0, 0, 10}, 1).Ease(Ease::Linear);
    Pass(0.75);
    // The short way from 350 to 10 is 20 degrees forward, and three quarters of it lead to 365,
    // which is 5.
    EXPECT_THAT(node.EulerAngles().z, FloatNear(5, 0.01f));
    Pass(1);
    RotateTo(node, {0, 0, -30}, 1).Relative();
    Pass(1);
    EXPECT_THAT(node.EulerAngles().z, FloatNear(340, 0.01f));
}

TEST_F(TweenTest, FollowsItsClockAndItsOwnSpeed) {
    loop.SetTimeScale(0);
    Node& other = scene.AddNode();
    Slide(10, 1);
    MoveXTo(other, 10, 1).Ease(Ease::Linear).Unscaled().Speed(0.5f);
    Pass(1);
    EXPECT_EQ(X(), 0);
    EXPECT_FLOAT_EQ(other.Position().x, 5);
}

TEST_F(TweenTest, PauseRestartKillAndComplete) {
    Tween tween = Slide(10, 1).Keep().OnComplete(Note("end")).OnKill(Note("killed"));
    Pass(0.5);
    tween.Pause();
    Pass(1);
    EXPECT_FLOAT_EQ(X(), 5);
    tween.Complete();
    EXPECT_EQ(X(), 10);
    tween.Restart();
    // Keep() lets a finished tween be started again. It returns to its first start value at once,
    // without a frame, and is no longer paused.
    EXPECT_EQ(X(), 0);
    Pass(0.25);
    EXPECT_FLOAT_EQ(X(), 2.5f);
    tween.Kill();
    // After Kill() this has no effect, not even for a tween that was kept.
    tween.Restart();
    Pass(0.25);
    EXPECT_FLOAT_EQ(X(), 2.5f);
    EXPECT_THAT(log, ElementsAre("end", "killed"));

    Slide(20, 1).OnUpdate([&] { log.push_back(std::to_string(std::lround(X()))); });
    MoveYTo(node, 8, 1).OnKill(Note("y"));
    EXPECT_EQ(CountTweens(node), 2);
    CompleteTweens(node);
    // Completing still calls OnUpdate, and by then the node has its final value.
    EXPECT_EQ(log.back(), "20");
    EXPECT_EQ(node.Position(), Vec3(20, 8, 0));
    EXPECT_EQ(CountTweens(node), 0);
}

TEST_F(TweenTest, DiesWithItsNodeAndCallsNobody) {
    Slide(10, 1).OnUpdate(Note("update")).OnComplete(Note("end")).OnKill(Note("killed"));
    Node& parent = scene.AddNode();
    Sequence().Append(Slide(1, 1)).Call(Note("call"));
    const Task<> wait = Slide(10, 1).Wait();
    node.Destroy();
    loop.RunFrame();
    // What the end of the node itself may have logged does not matter here, just that nothing
    // comes later.
    log.clear();
    Pass(5);
    EXPECT_TRUE(log.empty());
    EXPECT_TRUE(wait.IsCancelled());
    EXPECT_EQ(CountTweens(parent), 0);
}

TEST_F(TweenTest, WaitsEndWithTheTween) {
    Tween tween = Slide(10, 1);
    const Task<> either = tween.Wait();
    const Task<> completion = tween.WaitForCompletion();
    tween.Kill();
    loop.RunFrame();
    // Wait() takes either way of ending for success, while WaitForCompletion() is cancelled by a
    // kill.
    EXPECT_TRUE(either.Succeeded());
    EXPECT_TRUE(completion.IsCancelled());

    CancellationSource source;
    tween = Slide(10, 1);
    const Task<> cancelled = tween.Wait(source.Token());
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());
    EXPECT_FALSE(tween.IsActive());
    const Task<> late = Slide(10, 1).Wait(source.Token());
    // A token that was cancelled before ends the new tween right away, so none is left on the
    // node.
    EXPECT_TRUE(late.IsCancelled());
    EXPECT_EQ(CountTweens(node), 0);
    EXPECT_TRUE(Tween().Wait().Succeeded());
}

TEST_F(TweenTest, SequencesPlayTheirPartsInOrder) {
    Sequence sequence(node);
    sequence.Call(Note("0"))
        .Append(Slide(10, 1).OnComplete(Note("there")))
        .Join(MoveYTo(node, 4, 0.5f).Ease(Ease::Linear))
        .Interval(0.5f)
        .Append(Slide(0, 1).Delay(0.5f))
        .Call(Note("3"))
        .CallAt(1.25f, Note("1.25"));
    // The slide fills 0 to 1 with the move in y beside it, the interval reaches 1.5, the delay 2
    // and the second slide 3. CallAt counts from the start and does not lengthen anything.
    EXPECT_EQ(sequence.Duration(), 3);
    Pass(0.25);
    EXPECT_EQ(node.Position(), Vec3(2.5f, 2, 0));
    Pass(0.95);
    EXPECT_EQ(node.Position(), Vec3(10, 4, 0));
    EXPECT_THAT(log, ElementsAre("0", "there"));
    Pass(1.3);
    EXPECT_FLOAT_EQ(X(), 5);
    Pass(1);
    EXPECT_EQ(X(), 0);
    EXPECT_THAT(log, ElementsAre("0", "there", "1.25", "3"));
}

TEST_F(TweenTest, SequencesLoopBothWaysAndCompleteQuietly) {
    // One long frame plays what several short ones would.
    Sequence rounds(node);
    rounds.Append(Slide(10, 1))
        .Call(Note("turn"))
        .Append(Slide(4, 1).OnComplete(Note("there")))
        .Loops(3)
        .Keep()
        .OnComplete(Note("end"));
    Pass(4.5);
    // Two rounds take 4 s. The third starts from 0 again, not from the 4 where the second ended,
    // so half a second gives 5.
    EXPECT_FLOAT_EQ(X(), 5);
    Pass(2);
    EXPECT_THAT(log, ElementsAre("turn", "there", "turn", "there", "turn", "there", "end"));
    EXPECT_EQ(X(), 4);

    log.clear();
    rounds.Restart();
    EXPECT_EQ(X(), 0);
    rounds.Complete();
    EXPECT_EQ(X(), 4);
    EXPECT_THAT(log, testing::Contains("there"));
    // Complete() finishes the tweens inside, with their callbacks, but skips the calls placed
    // between them.
    EXPECT_THAT(log, testing::Not(testing::Contains("turn")));
    EXPECT_EQ(log.back(), "end");

    Sequence back(node);
    back.Append(Slide(10, 1)).Append(Slide(4, 1)).Loops(2, LoopKind::Yoyo);
    Pass(3.5);
    // It began at the 4 left by the other sequence. After 3.5 s the way back has reached 0.5 s,
    // halfway between 4 and 10.
    EXPECT_FLOAT_EQ(X(), 7);
    Pass(1);
    EXPECT_EQ(X(), 4);
}

TEST_F(TweenTest, CallbacksMayEndAndStartTweens) {
    Tween first = Slide(10, 1);
    first.OnUpdate([&] {
        log.push_back("update");
        first.Kill();
        Slide(20, 1);
    });
    Slide(1, 1).OnUpdate([] { throw std::runtime_error("broken"); });
    std::vector<std::string> faults;
    SetFaultHandler([&](const std::exception_ptr& fault, const char*) { faults.push_back(FaultText(fault)); });
    Pass(0.5);
    Pass(2);
    // The handler refers to a local list, so it has to go before the test returns.
    SetFaultHandler({});
    EXPECT_THAT(log, ElementsAre("update"));
    // The callback that threw is not called again in the second frame.
    EXPECT_THAT(faults, ElementsAre("broken"));
    EXPECT_EQ(X(), 20);
}

TEST_F(TweenTest, ShakesAndJumpsComeToRest) {
    node.SetPosition({1, 2, 0});
    ShakePosition(node, 1, {.strength = {3, 3, 0}});
    float farthest = 0;
    for (int i = 0; i < 20; ++i) {
        Pass(0.05);
        farthest = std::max(farthest, (node.Position() - Vec3(1, 2)).Length());
    }
    Pass(0.1);
    EXPECT_GT(farthest, 0.5f);
    // The strength bounds the whole distance and not each axis, which would allow about 4.24.
    EXPECT_LE(farthest, 3.001f);
    EXPECT_EQ(node.Position(), Vec3(1, 2, 0));

    JumpTo(node, {5, 2, 0}, 3, 2, 1);
    Pass(0.25);
    // A quarter of the time is the top of the first of two jumps: x is 1 + 4 / 4 and y is 2 + 3.
    EXPECT_EQ(node.Position(), Vec3(2, 5, 0));
    Pass(1);
    EXPECT_EQ(node.Position(), Vec3(5, 2, 0));
}

}  // namespace
}  // namespace engine
