/*
 * Runs an enemy from its appearance to its death: walking to a stop line, attacking there in
 * cycles, and taking hits. GameUpdate applies pushes, the walk and the attack; PreGameUpdate
 * clears away an enemy that has died. Passing the stop line in Move sets reachTargetPosition_,
 * which HandleEnemyAttack waits for. Projectiles come in through ReceiveHit, which ends in
 * TakeDamage unless a shield stops them, while damage effects call TakeDamage directly. Awake has
 * to run before the updates, since it adds the effect component they use.
 */
#include "battle/components/enemies/enemy_component.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "battle/components/enemies/enemy_effect_component.h"
#include "battle/components/enemies/enemy_effect_factory.h"
#include "battle/components/enemies/enemy_portal_component.h"
#include "battle/components/field/barrier_component.h"
#include "battle/components/lead_aim.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/projectile_events.h"

namespace battle {

namespace {

constexpr int Never = std::numeric_limits<int>::max();

int AbilityValue(const EnemyData& data, EnemyAbilityType type, int otherwise) {
    const EnemyAbilityData* ability = data.GetAbility(type);
    return ability ? ability->ValueInt : otherwise;
}

// Offsets from the centre at which a boss is tested against a range: the centre, the lowest point
// and up to four points on the lower half of the circle. A radius of 2.5 gives heights of about
// -2.29 at x = 1 and -1.5 at x = 2; with 1.5 the loop stops before x = 2, where the root would be
// of a negative number.
std::vector<Vec2, Recycling<Vec2>> OutlinePoints(Fix64 radius) {
    std::vector<Vec2, Recycling<Vec2>> points{{0, 0}, {0, -radius}};
    for (const int x : {1, 2}) {
        if (radius < x) break;
        const Fix64 y = -Sqrt(radius * radius - x * x);
        points.push_back({x, y});
        points.push_back({-x, y});
    }
    return points;
}

}  // namespace

// The centre portal's position is read here, so the portal has to be in the pool before an enemy
// is created. Without the abilities, the shield count starts at 0 and the penetration cut at 1.
EnemyComponent::EnemyComponent(std::shared_ptr<battle::EnemyData> data, GameSimulation& simulation)
    : data_(std::move(data)),
      simulation_(simulation),
      hp_(Stats().MaxHP),
      invincibleAboveY_(simulation.EntityPool().GetCenterPortal()->Position().y - Fix64::Half),
      shieldCount_(AbilityValue(EnemyData(), EnemyAbilityType::Shield, 0)),
      penetrationCut_(AbilityValue(EnemyData(), EnemyAbilityType::PenetrationCut, 1)) {
    SetMainTarget(simulation.EntityPool().GetBarrierComponentByTeam(Team()));
    ResetAttackCycle();
    // Stays empty for other enemies, for which IsBossInsideRange therefore gives false.
    if (EnemyData().IsBoss) bossDetectionRange_ = OutlinePoints(Radius());
}

void EnemyComponent::Awake() {
    awakeTick_ = simulation_.Tick();
    effectComponent_ = &Entity()->AddComponent<EnemyEffectComponent>(*this);
    switch (EnemyData().PathType) {
        case EnemyPathType::Down:
            SetVelocity(Vec2::Down);
            break;
        case EnemyPathType::Zigzag: {
            // Draws from the simulation's shared generator, so adding, removing or moving a draw
            // changes what later draws give.
            const Fix64 side = simulation_.Rng().Gen() > Fix64::Half ? 1 : -1;
            SetVelocity({side * Cos(Constants::EnemyZigzagAngle), -Sin(Constants::EnemyZigzagAngle)});
            break;
        }
        default:
            SetVelocity({});
    }
}

void EnemyComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    if (!abilitiesInitialized_) {
        abilitiesInitialized_ = true;
        if (shieldCount_ >= 1) {
            Events().Publish(
                EntityId(), tick,
                OnEnemyAbilityStartEvent{
                    .EntityId = EntityId(), .AbilityType = EnemyAbilityType::Shield, .Scale = EnemyData().Scale});
        }
    }
    // The order matters: the unspawn event has to go out while the enemy's subscriptions still
    // exist, or listeners such as the auto heal wouldn't hear of it.
    if (!IsAlive()) {
        effectComponent_->StopAll();
        Events().Publish(EntityId(), tick, OnEnemyUnspawnEvent{.EntityId = EntityId(), .Team = Team()});
        Events().UnSubscribeAll(EntityId());
    }
}

void EnemyComponent::GameUpdate(int tick, int /*tickReal*/) {
    const Vec2 before = Position();
    // An enemy outside the side walls is moved even without a force, because Move is what clamps
    // it back into the field.
    if (currentForce_ != Vec2::Zero || Abs(before.x) > Constants::FieldHalfSize.x) {
        Move(currentForce_);
        currentForce_ = currentForce_ * Constants::EnemyForceDeceleration;
    }
    // Being held stops walking and attacking but not the push above; a collision force left
    // waiting stays for a later step.
    if (!effectComponent_->IsHeld()) {
        UpdatePosition();
        HandleEnemyAttack(tick);
    }
    isMoving_ = Position() != before;
    if (isInvincible_) {
        // Lasts until the enemy is no longer above the line and the interval since Awake is over.
        // Once false it isn't worked out again, so a push back up doesn't restore it.
        isInvincible_ = Position().y > invincibleAboveY_ || tick < awakeTick_ + Constants::EnemyInvincibleInterval;
    }
}

void EnemyComponent::HashState(StateHash& hash) const {
    // The target goes in by its entity ID, since an address could differ from one run to the next.
    hash.Add(hp_, damageTakenMultiplier_, currentForce_, shieldCount_, lastAttackTick_, nextDamageTick_, isInvincible_,
             isMoving_, reachTargetPosition_, CurrentTarget().EntityId());
    hash.Add(Stats().MaxHP, Stats().Damage, Stats().AtkCooldown, Stats().Speed, Stats().Range);
}

// ---- Walking

const IEnemyTarget& EnemyComponent::CurrentTarget() const {
    static const NullEnemyTarget Nobody;
    return overrideTarget_ ? *overrideTarget_ : mainTarget_ ? *mainTarget_ : static_cast<const IEnemyTarget&>(Nobody);
}

void EnemyComponent::SetMainTarget(ComponentRef<const IEnemyTarget> target) {
    mainTarget_ = std::move(target);
    // Taken once, so the main target's edge stays as it was here even if the target moves; that of
    // an override target is read anew in MinPositionY.
    mainTargetEdgeY_ = mainTarget_ ? mainTarget_->Position().y + mainTarget_->TargetRadius() : Fix64::Zero;
}

// The height at which a walk down ends: with a range of 2 and an edge at 1 it is 3. An enemy
// already at 2.5 gets 2.5, so it stays where it is instead of being lifted.
Fix64 EnemyComponent::MinPositionY() const {
    const Fix64 edge =
        overrideTarget_ ? overrideTarget_->Position().y + overrideTarget_->TargetRadius() : mainTargetEdgeY_;
    return Min(Position().y, Stats().Range + edge);
}

void EnemyComponent::UpdatePosition() {
    const Vec2 step = Velocity() * Stats().Speed / Constants::TicksPerSec;
    // The collision force is used up here or in ApplyCollisionResolutionForce, whichever comes
    // first, so it can't count twice.
    Move(step + std::exchange(collisionResolutionForce_, {}));
}

void EnemyComponent::ApplyCollisionResolutionForce() {
    Move(std::exchange(collisionResolutionForce_, {}));
}

void EnemyComponent::ApplyForce(Vec2 force) {
    currentForce_ += force * Constants::EnemyForceToFirstTerm;
}

void EnemyComponent::Move(Vec2 displacement) {
    Vec2 next = Position() + displacement;
    // The lowest position is never above the present one, so only a step down can pass it.
    if (const Fix64 lowest = displacement.y < Fix64::Zero ? MinPositionY() : next.y; next.y < lowest) {
        next.y = lowest;
        // Published once per approach, until ResetAttackCycle clears the flag. Landing exactly on
        // the line doesn't count yet; the next step down does.
        if (!reachTargetPosition_) {
            reachTargetPosition_ = true;
            Events().Publish(EntityId(), Tick(), OnEnemyReachTargetPositionEvent{.EntityId = EntityId()});
        }
    }
    if (constexpr Fix64 side = Constants::FieldHalfSize.x; Abs(next.x) > side) {
        // The overshoot is dropped and the horizontal direction turned round, which keeps a zigzag
        // going: with a side of 5, x = 5.3 becomes 5.
        next.x = Clamp(next.x, -side, side);
        SetVelocity(Velocity().WithX(-Velocity().x));
    }
    SetPosition(next);
}

bool EnemyComponent::AddOverrideTarget(ComponentRef<IEnemyTarget> target) {
    if (overrideTarget_) return false;
    overrideTarget_ = std::move(target);
    return true;
}

bool EnemyComponent::RemoveOverrideTarget(int16_t targetId) {
    if (!overrideTarget_ || overrideTarget_->EntityId() != targetId) return false;
    overrideTarget_ = {};
    // The enemy has to reach a stop line anew before it attacks again.
    ResetAttackCycle();
    return true;
}

void EnemyComponent::OnStatsChanged() {
    simulation_.EntityPool().EnemyIndex().IncludeSpeed(Stats().Speed);
}

// ---- Attacking

void EnemyComponent::ResetAttackCycle() {
    reachTargetPosition_ = false;
    // Once the battle is as old as the cooldown, the first attack starts at the stop line without waiting.
    lastAttackTick_ = -int64_t{Stats().AtkCooldown.ToInt()} * Constants::TicksPerSec.ToInt();
    nextDamageTick_ = Never;
}

// Attacks have two beats: one pass announces the attack and sets nextDamageTick_, and another a
// cooldown later strikes and announces the next. With a steady cooldown of 45 ticks, an
// announcement at tick 100 leads to strikes at 145 and 190.
void EnemyComponent::HandleEnemyAttack(int tick) {
    if (!reachTargetPosition_) return;
    const int cooldown = (Stats().AtkCooldown * Constants::TicksPerSec).ToInt();
    if (tick < lastAttackTick_ + cooldown) return;

    if (tick >= nextDamageTick_) {
        Events().Publish(EntityId(), tick,
                         OnEnemyAttackEvent{.EntityId = EntityId(),
                                            .TargetId = CurrentTarget().EntityId(),
                                            .Team = Team(),
                                            .AtkCooldown = Stats().AtkCooldown,
                                            .DamageToBase = Stats().Damage.ToInt()});
        // A projectile goes on holding the enemy when its own time is over, and is used up by the attacks all the same.
        // With the end of the match everything stops taking damage.
        if (overrideTarget_ && simulation_.IsRunning()) overrideTarget_->ReceiveAttack(Stats().Damage.ToInt());
    }
    lastAttackTick_ = tick;
    nextDamageTick_ = tick + int64_t{(Stats().AtkCooldown * Constants::TicksPerSec).ToInt()};
    Events().Publish(EntityId(), tick,
                     OnEnemyPrepAttackEvent{.EntityId = EntityId(),
                                            .Team = Team(),
                                            .Range = Stats().Range,
                                            .AtkCooldown = Stats().AtkCooldown,
                                            .IsRanged = EnemyData().IsRanged,
                                            .IsBoss = EnemyData().IsBoss,
                                            .AssetKey = EnemyData().AssetKey,
                                            .TargetPos = {Position().x, CurrentTarget().Position().y}});
}

// ---- Being hit

bool EnemyComponent::IsBossInsideRange(const TileRange& range) const {
    return std::ranges::any_of(bossDetectionRange_, [&](Vec2 offset) { return range.InRange(Position() + offset); });
}

Vec2 EnemyComponent::GetCollisionDirection(Vec2 position, Fix64 speed) const {
    // Any other enemy, zigzagging or stopped, is given a speed of 0 and so is aimed at where it
    // stands.
    const bool walksDown = !reachTargetPosition_ && EnemyData().PathType == EnemyPathType::Down;
    return AimAtWalkingDown(position, speed, Position(), walksDown ? Stats().Speed.Value() : Fix64::Zero);
}

void EnemyComponent::ReceiveHit(ProjectileComponent& projectile, int penetrationCount) {
    const ProjectileData& data = projectile.Data();
    Events().Publish(EntityId(), Tick(),
                     OnEnemyReceiveHitEvent{.EntityId = EntityId(),
                                            .HeroId = data.OwnerId,
                                            .ProjectileId = projectile.EntityId(),
                                            .AtkCooldown = Stats().AtkCooldown});
    // A shield takes the whole hit: no effects, no damage and no random draws. With a count of 2,
    // the first two hits leave 1 and 0 and are swallowed, the second with the stop event; the
    // third finds 0 and goes through. The count then runs on below zero.
    if (shieldCount_-- >= 1) {
        Events().Publish(EntityId(), Tick(),
                         OnProjectileHitShieldEnemyEvent{.EntityId = EntityId(),
                                                         .HeroId = data.OwnerId,
                                                         .TargetId = EntityId(),
                                                         .HitPosition = Position(),
                                                         .FeedbackKey = data.FeedbackKey});
        if (shieldCount_ == 0) {
            Events().Publish(EntityId(), Tick(),
                             OnEnemyAbilityStopEvent{.EntityId = EntityId(), .AbilityType = EnemyAbilityType::Shield});
        }
        return;
    }

    // Effects start before the damage: a vulnerability raises the damage of the hit that brings it.
    Rng& rng = simulation_.Rng();
    for (const AttackEffectData& effect : data.Effects) {
        if (effect.EffectChance < rng.Gen()) continue;
        if (auto started = EnemyEffectFactory::CreateEffect(*this, effect, projectile)) {
            effectComponent_->AddEffect(std::move(started));
        }
    }
    const Fix64 factionBonus = data.FactionBonus[static_cast<std::size_t>(FactionIndex())];
    const Fix64 critical = rng.Gen() < data.CritChance ? data.CritMultiplier : Fix64::One;
    // The decay applies once from a count of 2 on and doesn't build up with higher counts.
    const Fix64 penetration = penetrationCount >= 2 ? data.PenetrationDecay : Fix64::One;
    // Rounded once, after the factors are multiplied: 15 * 0.5 * 1.5 * 1 = 11.25 gives 11.
    const int damage = Round(data.BaseDamage * penetration * factionBonus * critical).ToInt();
    TakeDamage(damage, {data.OwnerId, data.OwnerSlotId, data.Faction}, factionBonus, critical);
    // Goes out after the damage, so the enemy may be dead by now. Its Damage leaves out
    // damageTakenMultiplier_, unlike that of OnEnemyReceiveDamageEvent.
    Events().Publish(EntityId(), Tick(),
                     OnProjectileHitEnemyEvent{.EntityId = projectile.EntityId(),
                                               .HeroId = data.OwnerId,
                                               .TargetId = EntityId(),
                                               .HitPosition = Position(),
                                               .Damage = damage,
                                               .FactionBonus = factionBonus,
                                               .Critical = critical,
                                               .FeedbackKey = data.FeedbackKey});
}

void EnemyComponent::TakeDamage(Fix64 damage, const DamageSource& source, Fix64 factionBonus, Fix64 critical,
                                bool isStatusEffect) {
    const int64_t dealt = hp_.TakeDamage((damage * damageTakenMultiplier_).ToInt64());
    if (dealt >= 1) {
        Events().Publish(EntityId(), Tick(),
                         OnEnemyReceiveDamageEvent{.EntityId = EntityId(),
                                                   .HeroId = source.HeroId,
                                                   .HP = hp_.Hp,
                                                   .Damage = static_cast<int>(dealt),
                                                   .FactionBonus = factionBonus,
                                                   .Critical = critical,
                                                   .IsBoss = EnemyData().IsBoss,
                                                   .IsStatusEffect = isStatusEffect});
    }
    if (IsAlive()) return;
    // Death is announced last, after the actions and OnEnemyDied. The unspawn event follows
    // separately in PreGameUpdate.
    RunDeathActions();
    OnEnemyDied(source);
    PublishDeath(source);
}

void EnemyComponent::RunDeathActions() {
    // Emptying the list first means that an action runs at most once, and that one which registers
    // another doesn't disturb the loop.
    for (const auto& action : std::exchange(deathActions_, {})) action();
}

void EnemyComponent::PublishDeath(const DamageSource& source) {
    // Bosses can have more hit points than a Fix64 can hold.
    const auto baseHp = std::min<int64_t>(Stats().BaseHP, std::numeric_limits<int>::max());
    Events().Publish(EntityId(), Tick(),
                     OnEnemyDiedEvent{.EntityId = EntityId(),
                                      .HeroId = source.HeroId,
                                      .HeroSlotId = source.HeroSlotId,
                                      .HeroFaction = source.HeroFaction,
                                      .EnemyBaseHP = baseHp});
}

}  // namespace battle
