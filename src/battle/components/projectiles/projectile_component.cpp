/*
 * Runs a projectile's life in three phases per tick: PreGameUpdate starts it or ends it,
 * GameUpdate moves it, and PostGameUpdate looks for targets. Hits and end triggers only mark it
 * for removal through ScheduleRemoval; Leave does the actual removal in PreGameUpdate, so the
 * entity stays valid while targets are still being handled. CanHitMoreTargets is the common gate
 * that stops further hits once it is marked or its penetration is used up.
 */
#include "battle/components/projectiles/projectile_component.h"

#include "battle/components/projectiles/projectile_movement_component.h"
#include "battle/components/projectiles/projectile_targets.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/projectile_events.h"

namespace battle {

namespace {

int InTicks(Fix64 seconds) {
    return (seconds * Constants::TicksPerSec).ToInt();
}

}  // namespace

ProjectileComponent::ProjectileComponent(std::shared_ptr<ProjectileData> data, const HeroTargetWrapper& target,
                                         ProjectileMovementComponent& movement, GameSimulation& simulation)
    : data_(std::move(data)),
      target_(target),
      movement_(movement),
      simulation_(simulation),
      hp_(data_->BaseHp.ToInt()),
      delayInTicks_(InTicks(data_->Delay)),
      durationInTicks_(data_->Duration < Fix64::Zero ? -1 : InTicks(data_->Duration)) {}

int ProjectileComponent::Penetration() const {
    // A negative value means no limit.
    return data_->Penetration < 0 ? std::numeric_limits<int>::max() : data_->Penetration;
}

bool ProjectileComponent::CanHitMoreTargets() const {
    return !shouldBeRemoved_ && !movement_.ShouldForceRemoval() && penetrationCount_ < Penetration();
}

void ProjectileComponent::ScheduleRemoval() {
    shouldBeRemoved_ = true;
    // Movement stops at once, although the projectile itself remains until Leave.
    movement_.SetEnabled(false);
}

void ProjectileComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    // The movement starts before the Start event goes out, so listeners see a projectile whose
    // movement is already set up.
    if (startTick_ == NotYet) {
        startTick_ = simulation_.Tick();
        movement_.Start(tick);
        NotifyLifecycle(ProjectileLifecycleType::Start, Position());
    }
    CheckEndTriggers(tick);
    if (shouldBeRemoved_) Leave(tick);
}

void ProjectileComponent::CheckEndTriggers(int tick) {
    const auto endsOn = [this](AttackEndTriggerType trigger) { return HasAny(data_->EndTrigger, trigger); };
    // Any tick above the initial minimum shows that a collision cycle has run. As cycles run in
    // PostGameUpdate, this takes effect in the following PreGameUpdate.
    if (endsOn(AttackEndTriggerType::OnFirstCycle) && lastCollisionCycleTick_ > std::numeric_limits<int>::min()) {
        ScheduleRemoval();
    }
    // The delay comes on top of the duration, and the last tick is included: started at 100 with a
    // delay of 5 and a duration of 30, it ends at 136. The 64-bit sum can't overflow.
    if (endsOn(AttackEndTriggerType::OnEndDuration) && durationInTicks_ >= 0 &&
        int64_t{startTick_} + delayInTicks_ + durationInTicks_ < tick) {
        ScheduleRemoval();
    }
    if (endsOn(AttackEndTriggerType::OnHitWall) && movement_.IsProjectileInsideWall()) {
        ScheduleRemoval();
        NotifyLifecycle(ProjectileLifecycleType::HitWall, Position());
    }
    // Without this trigger, a projectile with its penetration used up flies on but hits nothing.
    if (endsOn(AttackEndTriggerType::OnMaxPenetration) && penetrationCount_ >= Penetration()) ScheduleRemoval();
    if (endsOn(AttackEndTriggerType::OnHpZero) && !IsAlive()) ScheduleRemoval();
    if (movement_.ShouldForceRemoval()) ScheduleRemoval();
}

void ProjectileComponent::Leave(int tick) {
    // Leaving the field raises no End event, but the unspawn event below is published in either
    // case.
    if (!movement_.IsProjectileOutsideField()) NotifyLifecycle(ProjectileLifecycleType::End, Position());
    Events().Publish(
        EntityId(), tick,
        OnProjectileUnspawnedEvent{
            .EntityId = EntityId(), .Team = data_->Team, .OwnerId = data_->OwnerId, .FeedbackKey = data_->FeedbackKey});
    simulation_.EntityPool().RemoveProjectile(*this);
    Events().UnSubscribeAll(EntityId());
}

void ProjectileComponent::GameUpdate(int tick, int /*tickReal*/) {
    // It doesn't move in the tick it starts. NotYet is the largest int, so the comparison also
    // fails before the start.
    if (startTick_ < tick) movement_.Update(tick);
}

void ProjectileComponent::PostGameUpdate(int tick, int /*tickReal*/) {
    if (startTick_ != NotYet && tick >= int64_t{startTick_} + delayInTicks_ && CanHitMoreTargets()) {
        HandleCollisionCycle(tick);
    }
}

void ProjectileComponent::HashState(StateHash& hash) const {
    hash.Add(hp_, startTick_, lastCollisionCycleTick_, penetrationCount_, shouldBeRemoved_);
}

// ---- Hitting

void ProjectileComponent::HandleCollisionCycle(int tick) {
    // Multiple waits between cycles: with a cooldown of 10, a cycle at tick 100 allows the next at
    // 110. The initial minimum lets the first one through.
    if (data_->CollisionType == AttackCollisionType::Multiple &&
        tick < lastCollisionCycleTick_ + Constants::ProjectileCycleCooldown) {
        return;
    }
    // Recorded before the check for None, so that OnFirstCycle also ends projectiles that never
    // collide.
    lastCollisionCycleTick_ = tick;
    if (data_->CollisionType == AttackCollisionType::None) return;

    GameEntityPool& pool = simulation_.EntityPool();
    ProjectileSweep sweep = MakeSweep();
    ProjectileSweep::Area area = sweep.GetArea();
    // Returns false only when the projectile can hit nothing more, which ends the search; a miss
    // returns true and the search goes on.
    const auto tryToHit = [&](auto& target) {
        if (!area.MayTouch(target.Position(), target.Radius(), target.Speed()) || !HitIfTouched(target, sweep)) {
            return true;
        }
        if (!CanHitMoreTargets()) return false;
        // A hit can stop the projectile.
        sweep = MakeSweep();
        area = sweep.GetArea();
        return true;
    };
    const auto& props = pool.GetPropComponentByTeam(data_->Team);
    // Going by index keeps no iterator that a change to the list during a hit would invalidate.
    for (std::size_t i = 0; i < props.size(); ++i) {
        if (!tryToHit(*props[i])) return;
    }
    const auto& enemies = pool.EnemyComponents();
    // The query covers all enemies at once, so it is widened for the fastest; tryToHit then
    // narrows it with each enemy's own speed.
    const Fix64 reach = area.GetReach(pool.EnemyIndex().HighestSpeed());
    const Vec2 margin{reach, reach};
    pool.EnemyIndex().FindNear(area.Low - margin, area.High + margin).ForEach([&](std::size_t i) {
        EnemyComponent& enemy = *enemies[i];
        const bool isOpponent =
            data_->Team == Team::Both || (data_->Team == Team::Home) == (enemy.Team() == Team::Home);
        return !isOpponent || tryToHit(enemy);
    });
}

ProjectileSweep ProjectileComponent::MakeSweep() const {
    return {.Shape = data_->ShapeType,
            .ShapeValue = data_->ShapeValue,
            .Position = Position(),
            .NextPosition = movement_.NextPosition(),
            .VelocityNormalized = movement_.VelocityNormalized(),
            .OriginPos = movement_.OriginPos(),
            .Direction = movement_.Direction()};
}

template <class Target>
bool ProjectileComponent::HitIfTouched(Target& target, const ProjectileSweep& sweep) {
    if (!target.IsAlive() || target.IsInvincible()) return false;
    // Single hits a target once in the projectile's whole life. Other types may hit it again in a
    // later cycle.
    if (data_->CollisionType == AttackCollisionType::Single && HasHitTarget(target.EntityId())) return false;
    const Contact contact = sweep.Test(target.Position(), target.Radius(), target.Speed());
    if (!contact.IsHit) return false;
    HitTarget(target);
    // A spent point projectile is put where it touched the target, so its End event comes from
    // there.
    if (data_->ShapeType == AttackShapeType::Point && !CanHitMoreTargets()) SetPosition(contact.Point);
    return true;
}

bool ProjectileComponent::HitTarget(IProjectileTarget& target) {
    if (!CanHitMoreTargets()) return false;
    // Counted before ReceiveHit, so the target gets a number that includes its own cut. With cuts
    // of 1, the third target receives 3. The count is 64 bits wide and capped to fit an int when
    // passed on.
    penetrationCount_ += target.PenetrationCut();
    data_->HitTargetsBitmask.AddBit(target.EntityId());
    target.ReceiveHit(*this, static_cast<int>(std::min<int64_t>(penetrationCount_, NotYet)));
    NotifyLifecycle(ProjectileLifecycleType::Hit, target.Position());
    if (!target.IsAlive()) NotifyLifecycle(ProjectileLifecycleType::Kill, target.Position());
    // Marking it here makes CanHitMoreTargets false, so no second target is hit in the same cycle.
    if (HasAny(data_->EndTrigger, AttackEndTriggerType::OnFirstCollision)) ScheduleRemoval();
    return true;
}

void ProjectileComponent::NotifyLifecycle(ProjectileLifecycleType type, Vec2 position) {
    Events().Publish(EntityId(), Tick(),
                     OnProjectileLifecycleEvent{.EntityId = EntityId(), .Type = type, .Position = position});
}

}  // namespace battle
