/*
 * Drives a scene by hand, one frame at a time, and checks when components are called and when
 * nodes and references end. Noisy components write each of their calls into one shared list, which
 * the tests compare with the order they expect. Frame moves the clock and then runs the loop, so
 * the results do not depend on real time. Several tests clear the list midway, to look only at
 * what comes after that point.
 */
#include "engine/scene/scene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/frame_loop.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> calls;

struct Noisy : Component {
    explicit Noisy(std::string text) : name(std::move(text)) {}
    void Say(const char* what) { calls.push_back(name + " " + what); }
    void OnCreated() override { Say("created"); }
    void OnEnabled() override { Say("enabled"); }
    void OnDisabled() override { Say("disabled"); }
    void OnStart() override { Say("start"); }
    void OnUpdate() override { Say("update"); }
    void OnLateUpdate() override { Say("late"); }
    void OnDestroyed() override { Say("destroyed"); }
    std::string name;
};

class SceneTest : public testing::Test {
protected:
    // The list outlives each test, so it is emptied before the next one adds to it.
    SceneTest() { calls.clear(); }
    void Frame() {
        clock.Advance(0.05);
        loop.RunFrame();
    }
    HandClock clock;
    // Takes the address of the clock, which therefore has to be declared before it and is
    // destroyed after it.
    FrameLoop loop{&clock};
    Scene scene;
};

TEST_F(SceneTest, ATreeBuiltInactiveComesToLifeParentsFirst) {
    Node& parent = scene.AddNode("parent");
    parent.SetActive(false);
    Node& child = parent.AddChild("child");
    // The child gets its component first, yet the parent is expected first in every step: the
    // order is that of the tree, not that of adding. Nothing is called, not even for creation,
    // while the parent is inactive.
    child.Add<Noisy>("child");
    parent.Add<Noisy>("parent");
    EXPECT_TRUE(calls.empty());
    parent.SetActive(true);
    Frame();
    parent.SetActive(false);
    Frame();
    EXPECT_THAT(calls, ElementsAre("parent created", "parent enabled", "child created", "child enabled", "parent start",
                                   "child start", "parent update", "child update", "parent late", "child late",
                                   "parent disabled", "child disabled"));
}

TEST_F(SceneTest, NoCallComesBeforeTheStart) {
    // The node appears in the middle of a frame, when the updates are over. It is still started
    // before its first late update, and the missing update shows that none is made up for. The
    // check for an empty list keeps it to one node.
    const Subscription motion = loop.On(Phase::Motion).Subscribe([&] {
        if (calls.empty()) scene.AddNode().Add<Noisy>("new");
    });
    Frame();
    EXPECT_THAT(calls, ElementsAre("new created", "new enabled", "new start", "new late"));
}

TEST_F(SceneTest, DestroyedNodesStayUntilTheFrameIsDrawnAndEmptyTheirReferences) {
    Node& parent = scene.AddNode();
    Node& child = parent.AddChild();
    const Ref<Node> node = &child;
    const Ref<Noisy> component = &child.Add<Noisy>("child");
    // Destroyed both by itself and with its parent, the child must still report its end only once.
    // Until then it lives through the frame, with its start, update and late update.
    child.Destroy();
    parent.Destroy();
    EXPECT_TRUE(node);
    calls.clear();
    const Subscription draw = loop.On(Phase::Draw).Subscribe([&] { EXPECT_FALSE(node); });
    Frame();
    EXPECT_FALSE(component);
    EXPECT_THAT(calls, ElementsAre("child start", "child update", "child late", "child disabled", "child destroyed"));
    EXPECT_EQ(scene.Root().ChildCount(), 0u);
}

TEST_F(SceneTest, WhatLeavesADestroyedParentInTimeStays) {
    Node& parent = scene.AddNode();
    const Ref<Node> rescued = &parent.AddChild();
    const Ref<Node> lost = &rescued->AddChild();
    lost->Destroy();
    parent.Destroy();
    // A node counts as dying while its parent is. Moving it out before the frame runs saves it,
    // but its own child was destroyed directly and still ends.
    EXPECT_TRUE(rescued->IsDying());
    rescued->SetParent(nullptr);
    EXPECT_FALSE(rescued->IsDying());
    Frame();
    EXPECT_TRUE(rescued);
    EXPECT_FALSE(lost);
}

TEST_F(SceneTest, ADiscardedCrowdLeavesAtOnceAndEndsOverSomeFrames) {
    Node& parent = scene.AddNode();
    std::vector<Ref<Noisy>> crowd;
    for (int i = 0; i < 200; ++i) crowd.emplace_back(&parent.AddChild().Add<Noisy>("one"));
    for (const Ref<Noisy>& one : crowd) one->Owner().Discard();
    // Discarded nodes leave their parent at once, while the objects live on until their turn
    // comes.
    EXPECT_EQ(parent.ChildCount(), 0u);
    EXPECT_TRUE(crowd.back()->Owner().IsDying());
    parent.Destroy();
    calls.clear();
    Frame();
    EXPECT_FALSE(crowd.front());
    // One frame ends the first of the 200 but not the last, so the work is spread out. Ten more
    // frames must be enough for the rest.
    EXPECT_TRUE(crowd.back());
    for (int i = 0; i < 10; ++i) Frame();
    // Exactly one call for each: a discarded component is neither started nor updated any more.
    EXPECT_EQ(calls, std::vector<std::string>(crowd.size(), "one destroyed"));
}

struct Waiting : Component {
    // Static, with a reference of its own as the parameter: the coroutine keeps a copy of it
    // across the wait, and the reference can tell whether the component still exists.
    static Task<> Run(Ref<Waiting> self) {
        try {
            Task<> wait = Delay(100, self->LifeToken());
            co_await wait;
        } catch (const TaskCancelled&) {
            // All of the component is still there.
            calls.push_back(self ? self->text : "gone");
        }
    }
    void OnStart() override { Run(this).Forget(); }
    // Too long for the buffer inside a std::string, so the characters are on the heap and go when
    // the component is destroyed.
    std::string text = "a text that is too long to be kept in place";
};

TEST_F(SceneTest, WhatWaitsForAComponentEndsWithIt) {
    Waiting& waiting = scene.AddNode().Add<Waiting>();
    Frame();
    // Two frames make 0.1 seconds of a delay of 100, so only the cancelled life token can end the
    // wait.
    waiting.Owner().Remove(waiting);
    Frame();
    EXPECT_THAT(calls, ElementsAre("a text that is too long to be kept in place"));
}

TEST_F(SceneTest, MovingANodeToAnotherParentCanKeepItsPlaceInTheWorld) {
    Node& mirrored = scene.AddNode();
    mirrored.SetPosition({10, 0, 0});
    mirrored.SetEulerAngles({0, 180, 0});
    mirrored.SetScale({-1, 1, 1});
    Node& node = scene.AddNode();
    node.SetPosition({1, 2, 3});
    const std::uint32_t moves = node.MoveCount();
    // The mirror and the half turn cancel out in x and leave z reversed: the world position is (10
    // + x, y, -z). To stay at (1, 2, 3) the node needs the local position (-9, 2, -3), and it
    // follows when the parent moves to 11.
    node.SetParent(&mirrored, true);
    EXPECT_LT((node.WorldPosition() - Vec3(1, 2, 3)).Length(), 1e-4f);
    mirrored.SetPosition({11, 0, 0});
    EXPECT_LT((node.WorldPosition() - Vec3(2, 2, 3)).Length(), 1e-4f);
    EXPECT_NE(node.MoveCount(), moves);
    // The node is already below mirrored, so this would close a circle. The call changes nothing.
    mirrored.SetParent(&node);
    EXPECT_EQ(mirrored.Parent(), &scene.Root());
}

}  // namespace
}  // namespace engine
