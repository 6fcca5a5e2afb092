#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "battle/presentation/match/snapshot.h"
#include "battle/simulation/core/event_bus.h"

namespace battle {

class SimulationContext;

/// Where snapshots come from.
class ISnapshotTaker {
public:
    virtual ~ISnapshotTaker() = default;
    /// Fills the snapshot with the present tick and gives that tick's events, in the order of their publishing.
    virtual const std::vector<EventWrapper>& TakeSnapshot(Snapshot& snapshot) = 0;
};

class SimulationSnapshotTaker final : public ISnapshotTaker {
public:
    explicit SimulationSnapshotTaker(const SimulationContext& context) : context_(context) {}
    const std::vector<EventWrapper>& TakeSnapshot(Snapshot& snapshot) override;

private:
    const SimulationContext& context_;
};

/// The snapshot buffer as entity visuals see it.
class IQuerySnapshot {
public:
    virtual ~IQuerySnapshot() = default;
};

/// The simulation runs in whole ticks, the screen at its own pace. This keeps the last few ticks, and shows the world a
/// fixed time behind the newest one, between two of them, together with the events that the picture has reached.
class SnapshotManager final : public IQuerySnapshot {
public:
    /// Steps in seconds. Throws std::invalid_argument for a latency below 100 ms.
    SnapshotManager(std::unique_ptr<ISnapshotTaker> taker, int barriersCount, float simulationStep, float renderStep,
                    int renderLatencyMs);

    /// To be called once after every tick.
    void TakeSnapshot();
    bool IsReady() const { return taken_ > 0; }

    /// Alpha: the share of the present tick that has gone by. The same object every time.
    const Snapshot& GetRender(float alpha);
    /// Publishes what happened up to a tick and hasn't been published yet.
    void ConsumeEvents(EventBus& bus, int32_t tick);

    /// Seconds.
    float RenderLatency() const { return renderLatency_; }
    int BufferSize() const { return static_cast<int>(ring_.size()); }

private:
    std::unique_ptr<ISnapshotTaker> taker_;
    float renderLatency_;
    int latencySlots_;
    std::vector<Snapshot> ring_;
    Snapshot interpolated_;
    int taken_ = 0;
    std::vector<EventWrapper> events_;
    /// The oldest event that waits.
    std::size_t next_ = 0;
};

}  // namespace battle
