/*
 * Checks the order in which the event bus delivers records and how long it keeps listeners alive.
 * Listeners made by Hear append to one shared list, so that list shows the delivery order. Other
 * tests publish, subscribe and unsubscribe from inside a running listener, or drop the last
 * outside handle to a subscribed entity.
 */
#include "battle/simulation/core/event_bus.h"

#include <gmock/gmock.h>

#include "battle/simulation/core/game_entity.h"

namespace battle {
namespace {

using testing::ElementsAre;

struct Ping {
    int Value = 0;
    FIELDS(Value)
};
struct Pong {
    int Value = 0;
    FIELDS(Value)
};

class EventBusTest : public testing::Test {
protected:
    // The text is stored before `then` runs, so whatever a nested Publish causes appears after the
    // entry that caused it.
    void Hear(int16_t id, const std::string& name, std::function<void()> then = {}) {
        events_.Subscribe<Ping>(id, [this, name, then](const Ping& ping) {
            heard_.push_back(name + std::to_string(ping.Value));
            if (then) then();
        });
    }

    EventPool events_;
    std::vector<std::string> heard_;
};

TEST_F(EventBusTest, GlobalListenersHearFirstAndOnlyTheirType) {
    Hear(7, "seven");
    Hear(8, "eight");
    Hear(EventWrapper::NoEntity, "all");
    events_.Subscribe<Pong>([this](const Pong&) { heard_.push_back("pong"); });
    events_.Publish(7, 1, Ping{1});
    events_.Publish(1, Ping{2});
    EXPECT_THAT(heard_, ElementsAre("all1", "seven1", "all2"));
}

TEST_F(EventBusTest, RecordsPublishedByListenersAreDeliveredFirstAndLoggedAfter) {
    Hear(7, "a", [this] {
        // Ends the recursion: the nested Ping calls this listener again, when heard_ already holds
        // two entries.
        if (heard_.size() == 1) events_.Publish(7, 1, Ping{2});
    });
    Hear(7, "b");
    events_.Publish(7, 1, Ping{1});
    EXPECT_THAT(heard_, ElementsAre("a1", "a2", "b2", "b1"));
    ASSERT_EQ(events_.Events().size(), 2u);
    EXPECT_EQ(events_.Events()[0].As<Ping>()->Value, 1);
    EXPECT_EQ(events_.Events()[0].As<Pong>(), nullptr);

    // A ready wrapper is delivered, but not logged again.
    const EventWrapper first = events_.Events()[0];
    events_.ClearEvents();
    events_.Publish(first);
    // Four entries from before plus a1 and b1; heard_ is no longer of size 1, so nothing nested is
    // published.
    EXPECT_EQ(heard_.size(), 6u);
    EXPECT_TRUE(events_.Events().empty());
}

TEST_F(EventBusTest, ListsCanBeDroppedAndGrowWhileTheyAreWalked) {
    Hear(EventWrapper::NoEntity, "dropper", [this] { events_.UnSubscribeAll(7); });
    Hear(7, "never");
    events_.Publish(7, 1, Ping{1});
    EXPECT_THAT(heard_, ElementsAre("dropper1"));

    heard_.clear();
    Hear(8, "clearer", [this] {
        // A hundred additions make the list grow during the walk. "after" was subscribed before
        // Publish and still hears Ping 2, the late ones do not.
        for (int i = 0; i < 100; ++i) Hear(8, "late");
        events_.ClearListeners();
    });
    Hear(8, "after");
    events_.Publish(8, 1, Ping{2});
    events_.Publish(8, 1, Ping{3});
    EXPECT_THAT(heard_, ElementsAre("dropper2", "clearer2", "after2"));
}

struct Listener : GameComponent {
    explicit Listener(int& heard) : Heard(heard) {}
    void Awake() override { Events().Subscribe<&Listener::OnPing>(this); }
    void OnPing(const Ping&) { ++Heard; }
    void HashState(StateHash&) const override {}
    int& Heard;
};

TEST_F(EventBusTest, AComponentLivesAsLongAsItsListeners) {
    int heard = 0;
    Counted<GameEntity> entity = new GameEntity(3, events_, {});
    entity->AddComponent<Listener>(heard);
    // From here on the subscription made in Awake is what keeps the entity and its component
    // alive.
    entity = nullptr;
    events_.Publish(1, Ping{});
    EXPECT_EQ(heard, 1);
}

}  // namespace
}  // namespace battle
