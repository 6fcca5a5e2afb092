#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/geometry.h"

namespace battle {

/// What the screen needs to know of the entities at one tick: plain values, in units of the field. Positions are
/// (across, along).
struct HeroSnapshot {
    int16_t Id = -1;
    engine::Vec2 Position;
    float Energy = 0;
    int32_t EnergyFullCount = 0;
    float Cooldown = 0;
    int64_t HP = 0;
    int64_t MaxHP = 0;
};

struct EnemySnapshot {
    int16_t Id = -1;
    engine::Vec2 Position;
    float Energy = 0;
    float CollisionRadius = 0;
    float Speed = 0;
    engine::Vec2 Velocity;
    int64_t HP = 0;
    int64_t MaxHP = 0;
    int32_t Damage = 0;
    bool IsSprinting = false;
};

struct ProjectileSnapshot {
    int16_t Id = -1;
    engine::Vec2 Position;
    engine::Vec2 Velocity;
    int64_t HP = 0;
    int64_t MaxHP = 0;
};

struct PropSnapshot {
    int16_t Id = -1;
    engine::Vec2 Position;
    engine::Vec2 Velocity;
    int64_t HP = 0;
};

struct BarrierSnapshot {
    int16_t Id = -1;
    engine::Vec2 Position;
    int32_t HP = 0;
    int32_t MaxHP = 0;
};

/// Records by their ids, in the order in which they were added. Refilled every tick and every frame without
/// allocating.
template <class Record>
class SnapshotRecords {
public:
    void Clear() { records_.clear(); }
    void Add(const Record& record) { records_.push_back(record); }

    /// Null when there is none. The search begins around a place: in lists that change little from tick to tick it
    /// ends there too.
    const Record* Find(int16_t id, std::size_t around = 0) const {
        const std::size_t start = around < records_.size() ? around + 1 : records_.size();
        for (std::size_t i = start; i-- > 0;) {
            if (records_[i].Id == id) return &records_[i];
        }
        for (std::size_t i = start; i < records_.size(); ++i) {
            if (records_[i].Id == id) return &records_[i];
        }
        return nullptr;
    }

    std::size_t Size() const { return records_.size(); }
    const Record& operator[](std::size_t index) const { return records_[index]; }
    auto begin() const { return records_.begin(); }
    auto end() const { return records_.end(); }

private:
    std::vector<Record> records_;
};

struct Snapshot {
    explicit Snapshot(std::size_t barriersCount) : Barriers(barriersCount) {}

    SnapshotRecords<HeroSnapshot> Heroes;
    SnapshotRecords<EnemySnapshot> Enemies;
    SnapshotRecords<ProjectileSnapshot> Projectiles;
    SnapshotRecords<PropSnapshot> Props;
    /// One for each barrier of the battle, in the battle's order.
    std::vector<BarrierSnapshot> Barriers;
    int32_t Tick = 0;

    /// The world between two snapshots. It has the entities of `a`; one that `b` lacks stays where it was, and its hit
    /// points run down to 0.
    static void Lerp(const Snapshot& a, const Snapshot& b, float factor, Snapshot& result);
};

}  // namespace battle
