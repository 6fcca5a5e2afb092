/*
 * Computes the world at a moment between two snapshots. Lerp pairs barriers by index and the other
 * entities by id, and hands each pair to the Blend overload for its kind. A record missing from
 * the later snapshot is blended towards its own Gone copy instead. Fields that Blend doesn't
 * touch, such as Id and MaxHP, keep the earlier snapshot's value.
 */
#include "battle/presentation/match/snapshot.h"

#include <algorithm>
#include <limits>

namespace battle {
namespace {

/// Whole hit points between two values. Small ones blend in single precision, which is what bars have always shown;
/// those of huge bosses don't fit there.
template <class Whole>
Whole BlendHp(Whole from, Whole to, float t) {
    // Equal values return untouched, since a float can't hold every whole number above 16777216
    // and a steady value could otherwise shift.
    if (from == to) return from;
    constexpr int64_t Small = std::numeric_limits<int32_t>::max();
    if (from >= -Small && from <= Small && to >= -Small && to <= Small) {
        const auto a = static_cast<float>(from);
        const float blended = a + t * (static_cast<float>(to) - a);
        // The cast drops the fraction: from 100 to 50 at 0.25 gives 87.5, hence 87. The clamp
        // matters at the top, where 2147483647 rounds up to 2147483648 as a float and would no
        // longer fit 32 bits.
        return static_cast<Whole>(std::clamp<int64_t>(static_cast<int64_t>(blended), -Small - 1, Small));
    }
    const auto a = static_cast<double>(from);
    return static_cast<Whole>(a + static_cast<double>(t) * (static_cast<double>(to) - a));
}

/// Each kind of record says which of its values run from one snapshot to the next. `gone` is the goal of an entity that
/// is no longer there.
HeroSnapshot Gone(HeroSnapshot record) {
    // All else stays equal to the start, so only the hit points move: 80 at 0.25 becomes 60.
    record.HP = 0;
    return record;
}
HeroSnapshot Blend(HeroSnapshot a, const HeroSnapshot& b, float t) {
    a.Position = engine::Lerp(a.Position, b.Position, t);
    a.Energy = engine::Lerp(a.Energy, b.Energy, t);
    a.Cooldown = engine::Lerp(a.Cooldown, b.Cooldown, t);
    a.HP = BlendHp(a.HP, b.HP, t);
    return a;
}

EnemySnapshot Gone(EnemySnapshot record) {
    record.Speed = 0;
    record.HP = 0;
    return record;
}
EnemySnapshot Blend(EnemySnapshot a, const EnemySnapshot& b, float t) {
    a.Position = engine::Lerp(a.Position, b.Position, t);
    a.Velocity = engine::Lerp(a.Velocity, b.Velocity, t);
    a.CollisionRadius = engine::Lerp(a.CollisionRadius, b.CollisionRadius, t);
    a.Speed = engine::Lerp(a.Speed, b.Speed, t);
    a.HP = BlendHp(a.HP, b.HP, t);
    a.Energy = 0;
    return a;
}

/// Projectiles and props.
template <class Moving>
Moving Gone(Moving record) {
    record.HP = 0;
    return record;
}
// Heroes and enemies never get here, because their non-template overloads win for the same
// arguments.
template <class Moving>
Moving Blend(Moving a, const Moving& b, float t) {
    a.Position = engine::Lerp(a.Position, b.Position, t);
    a.Velocity = engine::Lerp(a.Velocity, b.Velocity, t);
    a.HP = BlendHp(a.HP, b.HP, t);
    return a;
}

template <class Record>
void BlendAll(const SnapshotRecords<Record>& a, const SnapshotRecords<Record>& b, float t,
              SnapshotRecords<Record>& result) {
    // The result must be neither of the sources, or this would empty the list about to be read.
    // Entities found only in the later snapshot are left out until it becomes the earlier one.
    result.Clear();
    for (std::size_t i = 0; i < a.Size(); ++i) {
        const Record* const goal = b.Find(a[i].Id, i);
        result.Add(goal ? Blend(a[i], *goal, t) : Blend(a[i], Gone(a[i]), t));
    }
}

}  // namespace

void Snapshot::Lerp(const Snapshot& a, const Snapshot& b, float factor, Snapshot& result) {
    const float t = std::clamp(factor, 0.0f, 1.0f);
    result.Tick = a.Tick;
    for (std::size_t i = 0; i < a.Barriers.size(); ++i) {
        const BarrierSnapshot& from = a.Barriers[i];
        // A later snapshot with fewer barriers throws here; the result needs at least as many as
        // the earlier one.
        const BarrierSnapshot& to = b.Barriers.at(i);
        result.Barriers[i] = {from.Id, engine::Lerp(from.Position, to.Position, t), BlendHp(from.HP, to.HP, t),
                              BlendHp(from.MaxHP, to.MaxHP, t)};
    }
    BlendAll(a.Heroes, b.Heroes, t, result.Heroes);
    BlendAll(a.Enemies, b.Enemies, t, result.Enemies);
    BlendAll(a.Projectiles, b.Projectiles, t, result.Projectiles);
    BlendAll(a.Props, b.Props, t, result.Props);
}

}  // namespace battle
