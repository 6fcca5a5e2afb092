/*
 * Small hand-made worlds are fed into a SnapshotManager to check what it gives out to be drawn.
 * TakeSnapshot pulls one tick from the taker, and GetRender blends two buffered ticks by a
 * fraction, some ticks behind the newest. Events take a separate way, through ConsumeEvents to a
 * bus. The order of the calls matters, as each check rests on how many ticks were taken before it.
 */
#include <gtest/gtest.h>

#include "battle/presentation/match/snapshot_manager.h"
#include "battle/simulation/events/prop_events.h"

namespace battle {
namespace {

// A world of one enemy that walks a unit a tick and is gone after the fifth.
class Walk final : public ISnapshotTaker {
public:
    const std::vector<EventWrapper>& TakeSnapshot(Snapshot& snapshot) override {
        // Ticks begin at 1, and position and lost hit points follow the tick, so each rendered
        // number tells which ticks it came from.
        snapshot.Tick = ++tick_;
        snapshot.Enemies.Clear();
        if (tick_ <= 5) {
            EnemySnapshot enemy;
            enemy.Id = 7;
            enemy.Position.y = static_cast<float>(tick_);
            enemy.Speed = 1;
            enemy.HP = Boss - tick_;
            snapshot.Enemies.Add(enemy);
        }
        return none_;
    }
    // A float near this value moves in steps of 524288, so the tolerance of 10 below also shows
    // that hit points are not blended as floats.
    static constexpr std::int64_t Boss = 5'000'000'000'000;

private:
    int tick_ = 0;
    std::vector<EventWrapper> none_;
};

TEST(Snapshots, ShowTheWorldAFixedTimeBehindTheNewestTick) {
    // With ticks of 0.1 seconds the delay has to cover one whole tick: 99 is refused, 100 will do.
    EXPECT_THROW(SnapshotManager(std::make_unique<Walk>(), 0, 0.1f, 0, 99), std::invalid_argument);
    EXPECT_EQ(SnapshotManager(std::make_unique<Walk>(), 0, 0.1f, 0, 100).BufferSize(), 4);

    SnapshotManager buffer(std::make_unique<Walk>(), 0, 0.1f, 1.0f / 60, 300);
    EXPECT_EQ(buffer.BufferSize(), 6);
    EXPECT_FALSE(buffer.IsReady());
    for (int i = 0; i < 3; ++i) buffer.TakeSnapshot();
    EXPECT_EQ(buffer.GetRender(0.9f).Enemies[0].Position.y, 1) << "the picture waits for its delay";
    buffer.TakeSnapshot();
    buffer.TakeSnapshot();
    // Five ticks taken and three of delay show tick 2; half way on to tick 3 the enemy stands at
    // 2.5.
    EXPECT_EQ(buffer.GetRender(0.5f).Tick, 2);
    EXPECT_EQ(buffer.GetRender(0.5f).Enemies[0].Position.y, 2.5f);
    EXPECT_EQ(buffer.GetRender(7).Enemies[0].Position.y, 3) << "never beyond the next tick";
    EXPECT_NEAR(static_cast<double>(buffer.GetRender(0.5f).Enemies[0].HP), Walk::Boss, 10) << "more than 32 bits";

    for (int i = 0; i < 3; ++i) buffer.TakeSnapshot();
    // Eight ticks taken show tick 5, and tick 6 no longer has the enemy. It stays at 5, while
    // speed and hit points are blended towards zero.
    const EnemySnapshot gone = buffer.GetRender(0.5f).Enemies[0];
    EXPECT_EQ(gone.Position.y, 5);
    EXPECT_EQ(gone.Speed, 0.5f);
    EXPECT_NEAR(static_cast<double>(gone.HP), Walk::Boss / 2.0, 10);
    buffer.TakeSnapshot();
    EXPECT_EQ(buffer.GetRender(0).Enemies.Size(), 0u);
}

// Events come when the picture reaches their tick, in their order, whatever their listeners do meanwhile.
TEST(Snapshots, PublishEventsUpToTheShownTick) {
    class Events final : public ISnapshotTaker {
    public:
        const std::vector<EventWrapper>& TakeSnapshot(Snapshot&) override { return pool.Events(); }
        EventPool pool;
    };
    auto taker = std::make_unique<Events>();
    for (const int tick : {3, 3, 4}) {
        // The ids are 0, 1 and 2, for the ticks 3, 3 and 4.
        const auto id = static_cast<std::int16_t>(taker->pool.Events().size());
        taker->pool.Publish(id, tick, OnPropUnspawnedEvent{.EntityId = id});
    }
    SnapshotManager buffer(std::move(taker), 0, 0.1f, 0, 100);
    buffer.TakeSnapshot();
    EventBus bus;
    std::vector<int> heard;
    bus.Subscribe<OnPropUnspawnedEvent>([&](const OnPropUnspawnedEvent& e) { heard.push_back(e.EntityId); });
    buffer.ConsumeEvents(bus, 3);
    EXPECT_EQ(heard, (std::vector{0, 1}));
    // Only the event of tick 4 is new; the first two are not published again.
    buffer.ConsumeEvents(bus, 4);
    EXPECT_EQ(heard, (std::vector{0, 1, 2}));
}

}  // namespace
}  // namespace battle
