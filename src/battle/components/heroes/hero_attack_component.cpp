/*
 * Runs a hero's automatic and ultimate attacks as chains of blocks. DoAttack finds a target for a
 * block, CastAll fans out its projectiles and DoProjectileCast spawns each and listens to its
 * lifecycle. Those events return through HandleProjectileEvent, which starts the next block at
 * once or queues it, so a chain keeps itself going without the caller. PreGameUpdate works off the
 * queued recasts and blocks before it considers a new automatic attack.
 */
#include "battle/components/heroes/hero_attack_component.h"

#include <algorithm>

#include "battle/components/heroes/hero_component.h"
#include "battle/components/projectiles/parabolic_projectile_movement.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/attack_chain.h"
#include "battle/simulation/data/attack_size.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/projectile_events.h"

namespace battle {

namespace {

constexpr int ToTicks(Fix64 ticks) {
    return ticks.ToInt();
}

// Kill leaves the switch and shares the final return, which also gives the function a result for
// values outside the enumeration.
AttackNextTriggerType TriggerOf(ProjectileLifecycleType type) {
    switch (type) {
        case ProjectileLifecycleType::Start:
            return AttackNextTriggerType::OnStart;
        case ProjectileLifecycleType::Hit:
            return AttackNextTriggerType::OnHit;
        case ProjectileLifecycleType::HitWall:
            return AttackNextTriggerType::OnHitWall;
        case ProjectileLifecycleType::End:
            return AttackNextTriggerType::OnEnd;
        case ProjectileLifecycleType::Kill:
            break;
    }
    return AttackNextTriggerType::OnKill;
}

/// How the projectiles of one cast spread: each by another multiple of an angle and of an offset.
struct Fan {
    Fix64 Degrees;
    Vec2 Lane;
    /// The first projectile goes straight, the others to its sides; otherwise they stand around the middle.
    bool IsCentred;

    // An odd number of projectiles has a middle one to send straight. An entity target asks for
    // that with even numbers too, so that one projectile goes right at it.
    Fan(const AttackBlockData& block, const HeroTargetWrapper& target, bool isFirstBlock)
        : IsCentred(target.IsEntityTarget() || block.MultiCast % 2 != 0) {
        switch (block.DisplacementType) {
            case AttackDisplacementType::Angle6:
                Degrees = 6;
                break;
            case AttackDisplacementType::Angle10:
                Degrees = 10;
                break;
            case AttackDisplacementType::Angle20:
                Degrees = 20;
                break;
            case AttackDisplacementType::Triangular3lane:
                // Four projectiles get a lane of (0.75, -0.5). CastAll multiplies y by the
                // absolute multiple, so both sides fall back equally and form a triangle.
                Lane = Vec2{3, -2} / block.MultiCast;
                break;
            default: {
                // The sign decides which side the second projectile takes; a block that follows
                // another spreads by 20 degrees instead of 6.
                const Fix64 side = target.IsEntityTarget() ? target.TargetPos().x : target.Direction().x;
                Degrees = Fix64(side > Fix64::Zero ? 1 : -1) * (isFirstBlock ? 6 : 20);
            }
        }
    }

    /// 0, 1, -1, 2, -2 … or -0.5, 0.5, -1.5, 1.5 …
    Fix64 Multiple(int i) const {
        const int odd = i % 2;
        // Works in doubled numbers to stay with integers until the end: centred, i = 3 gives 4 and
        // so 2; otherwise i = 2 gives -3 and so -1.5.
        const int twice = IsCentred ? (odd ? i + 1 : -i) : (odd ? i : -i - 1);
        return Fix64::Half * twice;
    }
};

}  // namespace

// Dating the last attack one interval back means that the first one has no interval to wait for.
HeroAttackComponent::HeroAttackComponent(HeroComponent& hero, GameSimulation& simulation)
    : hero_(hero),
      simulation_(simulation),
      lastAutoAttackTick_((-AutoAttackInterval(hero.Stats()).value_or(0)).ToInt()) {}

AttackChain& HeroAttackComponent::Chain(AttackType type) const {
    return type == AttackType::Ultimate ? *hero_.HeroData().UltimateChain : *hero_.HeroData().AutoAttackChain;
}

std::vector<int>& HeroAttackComponent::GetAttackChainBlockIds(AttackType type) const {
    return Chain(type).GetBlockIds();
}

void HeroAttackComponent::SetAttackChainBlockIds(AttackType type, std::vector<int> ids) const {
    // Skills name chains that weren't there to be refused when the match was read.
    ids.resize(CountBearableSteps(ids, Chain(type).Blocks()));
    Chain(type).SetBlockIds(std::move(ids));
}

void HeroAttackComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    // Queued recasts and blocks wait for this tick as well, not just automatic attacks.
    if (tick <= Constants::InitialAutoAttackCooldownTick) return;
    while (!recasts_.empty() && recasts_.front().DueTick <= tick) {
        // The entry is taken out before the cast, because a cast can lead to new recasts, and
        // inserting them would move the entries under a reference to the front.
        const Recast recast = std::move(recasts_.front());
        recasts_.erase(recasts_.begin());
        DoProjectileCast(recast.Data, recast.Target);
    }
    // This queue needs no sorting: its entries share one delay and are appended as ticks advance,
    // so the front is the earliest.
    while (!nextBlocks_.empty() && nextBlocks_.front().DueTick <= tick) {
        const NextBlock next = std::move(nextBlocks_.front());
        nextBlocks_.erase(nextBlocks_.begin());
        DoAttack(next.Type, next.BlockIndex, next.Previous, next.PreviousPosition);
    }
    const std::optional<Fix64> interval = AutoAttackInterval(hero_.Stats());
    // The comparison is strict: after an attack at tick 100, an interval of 30 allows the next at
    // 131. A failed attempt leaves the clock alone, so the hero tries again on the next tick.
    if (interval && tick > lastAutoAttackTick_ + *interval && DoAutoAttack()) lastAutoAttackTick_ = tick;
}

bool HeroAttackComponent::DoAttack(AttackType type, int blockIndex,
                                   const std::shared_ptr<const ProjectileData>& previous,
                                   std::optional<Vec2> previousPosition) {
    // Published before block and target are looked up, so it also announces attacks that then find
    // neither.
    Events().Publish(EntityId(), Tick(),
                     OnPreAttackEvent{.EntityID = EntityId(), .Type = type, .IsFirstChainBlock = blockIndex == 0});
    const AttackBlockData* block = Chain(type).GetData(blockIndex);
    if (!block) return false;
    const auto target = HeroTargetWrapper::Create(*block, hero_, previous.get(), previousPosition,
                                                  simulation_.EntityPool(), targetsInRange_);
    if (!target) return false;

    const auto first = CastAll(type, blockIndex, *block, *target, previous.get());
    OnAttackEventPublish(type, blockIndex, *target, *block);
    // The cast trigger fires once per block, with the first projectile standing for all of them,
    // whereas lifecycle triggers come from each projectile by itself.
    if (first) HandleProjectileEvent(AttackNextTriggerType::OnCast, first, first->OriginPos);
    return true;
}

std::shared_ptr<const ProjectileData> HeroAttackComponent::CastAll(AttackType type, int blockIndex,
                                                                   const AttackBlockData& block,
                                                                   const HeroTargetWrapper& target,
                                                                   const ProjectileData* previous) {
    std::shared_ptr<const ProjectileData> first;
    // Without projectiles the null result keeps the cast trigger from firing, though DoAttack
    // still publishes the attack and reports success.
    if (block.MultiCast < 1) return first;
    const Fan fan(block, target, previous == nullptr);
    for (int i = 0; i < block.MultiCast; ++i) {
        const Fix64 multiple = fan.Multiple(i);
        // A 10 degree fan of three projectiles turns by 0, 10 and -10 degrees.
        const Fix64 angle = Fix64::Deg2Rad * fan.Degrees * multiple;
        const Vec2 origin = target.OriginPos() + Vec2{fan.Lane.x * multiple, fan.Lane.y * Abs(multiple)};
        const auto data = MakeRecycled<ProjectileData>(hero_, blockIndex, origin, target.Direction().Rotated(angle),
                                                       angle, type, block, previous);
        if (!first) first = data;
        // A refused cast ends the whole fan, and its own recasts are not queued.
        if (!DoProjectileCast(data, target)) break;
        // Counting starts at 1 because the cast above was the first: a ReCast of 3 queues two
        // more, one and two delays later.
        for (int j = 1; j < block.ReCast; ++j) {
            const int due = Tick() + ToTicks(j * Constants::ProjectileRecastDelay);
            // Recasts of different delays mix here, so each is inserted in order of its due tick,
            // behind those already due on the same tick. PreGameUpdate relies on that when it
            // looks at the front alone.
            const auto place = std::ranges::upper_bound(recasts_, due, {}, &Recast::DueTick);
            recasts_.insert(place, {due, data->Clone(), target});
        }
    }
    return first;
}

void HeroAttackComponent::HandleProjectileEvent(AttackNextTriggerType trigger,
                                                const std::shared_ptr<const ProjectileData>& projectile,
                                                Vec2 position) {
    const AttackType type = projectile->AttackType;
    const int block = projectile->AttackChainId;
    const AttackChain& chain = Chain(type);
    const AttackBlockData* data = chain.GetData(block);
    // The last block has no successor, and a trigger that the block doesn't name is ignored.
    if (!data || block + 1 >= chain.Count() || !HasAll(data->NextTrigger, trigger)) return;
    if (HasAny(data->NextTrigger, AttackNextTriggerType::Delay)) {
        const int due = Tick() + ToTicks(Constants::ProjectileNextTriggerDelay);
        nextBlocks_.push_back({due, type, block + 1, projectile, position});
    } else {
        // This calls back into DoAttack, possibly several blocks deep; the index rises with each
        // step, so the length of the chain bounds it.
        DoAttack(type, block + 1, projectile, position);
    }
}

bool HeroAttackComponent::DoProjectileCast(const std::shared_ptr<ProjectileData>& data,
                                           const HeroTargetWrapper& target) {
    // Checked before spawning, so a projectile that can't fly takes no place in the pool and
    // publishes nothing.
    if (!ParabolicProjectileMovement::CanFly(*data)) return false;
    const ProjectileComponent* projectile = simulation_.EntityPool().SpawnProjectile(data, target);
    if (!projectile) return false;
    // The chain goes on even when the hero has left the field meanwhile.
    Events().Subscribe<OnProjectileLifecycleEvent>(
        projectile->EntityId(),
        [attack = ComponentRef<HeroAttackComponent>(this), data](const OnProjectileLifecycleEvent& event) {
            attack->HandleProjectileEvent(TriggerOf(event.Type), data, event.Position);
        });
    // Sent after the subscription above, so the chain is already listening when others learn of
    // the projectile.
    Events().Publish(EntityId(), Tick(),
                     OnProjectileSpawnedEvent{.EntityId = projectile->EntityId(),
                                              .Team = data->Team,
                                              .OwnerId = EntityId(),
                                              .InitialPosition = target.OriginPos(),
                                              .InitialDirection = data->Direction,
                                              .TargetPosition = target.TargetPos(),
                                              .Duration = data->Duration,
                                              .Delay = data->Delay,
                                              .ShapeValue = data->ShapeValue,
                                              .FeedbackKey = data->FeedbackKey,
                                              .MovementType = data->MovementType,
                                              .OriginType = data->OriginType,
                                              .IsAlive = projectile->IsAlive()});
    Events().Publish(EntityId(), Tick(),
                     OnProjectileHeroShootEvent{.ProjectileDir = data->Direction, .FeedbackKey = data->FeedbackKey});
    return true;
}

// Called once per block whatever its number of projectiles, with the target's direction before any
// fan angle is applied.
void HeroAttackComponent::OnAttackEventPublish(AttackType type, int blockIndex, const HeroTargetWrapper& target,
                                               const AttackBlockData& block) {
    Events().Publish(EntityId(), Tick(),
                     OnAttackEvent{.EntityID = EntityId(),
                                   .Team = hero_.Team(),
                                   .Faction = hero_.HeroData().Faction,
                                   .Type = type,
                                   .IsFirstChainBlock = blockIndex == 0,
                                   .ProjectileDir = target.Direction(),
                                   .FeedbackKey = block.FeedbackKey});
}

void HeroAttackComponent::HashState(StateHash& hash) const {
    // The queues enter by their lengths alone. Block ids are included because
    // SetAttackChainBlockIds can replace them during a match.
    hash.Add(lastAutoAttackTick_, recasts_.size(), nextBlocks_.size());
    for (const AttackType type : {AttackType::AutoAttack, AttackType::Ultimate}) {
        for (const int id : Chain(type).GetBlockIds()) hash.Add(id);
    }
}

}  // namespace battle
