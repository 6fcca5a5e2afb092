/*
 * Builds the starting record of a projectile from three sources: identity and team from the hero,
 * behaviour from the attack block, and strength from the previous projectile or the hero's stats.
 * Clone then makes further projectiles from a finished record without scaling it again.
 */
#include "battle/simulation/data/projectile_data.h"

#include "battle/components/heroes/hero_component.h"

namespace battle {

ProjectileData::ProjectileData(const HeroComponent& hero, int attackChainId, Vec2 originPos, Vec2 direction,
                               Fix64 multiCastRotation, battle::AttackType attackType, const AttackBlockData& block,
                               const ProjectileData* previous)
    : OwnerId(hero.EntityId()),
      OwnerSlotId(hero.HeroData().SlotIndex),
      Faction(hero.HeroData().Faction),
      Team(hero.HeroData().Team),
      AttackChainId(attackChainId),
      OriginPos(originPos),
      Direction(direction),
      MultiCastRotation(multiCastRotation),
      AttackType(attackType),
      OriginType(block.OriginType),
      MovementType(block.MovementType),
      CollisionType(block.CollisionType),
      CustomBehaviourType(block.CustomBehaviourType),
      ShapeType(block.Shape),
      ShapeValue(block.ShapeValue),
      Duration(block.Duration),
      Delay(block.Delay),
      FactionBonus(hero.HeroData().FactionBonus),
      Penetration(block.Penetration),
      FeedbackKey(block.FeedbackKey),
      Effects(block.Effects),
      EndTrigger(block.EndTrigger) {
    const HeroStats& stats = hero.Stats();
    // The previous projectile's values already contain the earlier factors, so factors multiply
    // along the chain: a stat of 10 with factors 2 and 3 gives 20, then 60. The hero's current
    // stats count for the first block only; a later change of a stat doesn't reach records already
    // built.
    Speed = (previous ? previous->Speed : stats.AttackSpeed.Value()) * block.ProjectileSpeed;
    BaseHp = (previous ? previous->BaseHp : stats.Hp.Value()) * block.HpMult;
    BaseDamage = (previous ? previous->BaseDamage : stats.Damage.Value()) * block.DamageMult;
    CritChance = (previous ? previous->CritChance : stats.CritChance.Value()) * block.CritChanceMult;
    CritMultiplier = (previous ? previous->CritMultiplier : stats.CritMultiplier.Value()) * block.CritMultiplierMult;
    PenetrationDecay =
        (previous ? previous->PenetrationDecay : stats.PenetrationDecay.Value()) * block.PenetrationDecayMult;
}

std::shared_ptr<ProjectileData> ProjectileData::Clone(Vec2 originPos) const {
    auto clone = MakeRecycled<ProjectileData>(*this);
    clone->OriginPos = originPos;
    // The copy above also brought the hits along. A new empty mask lets the clone hit entities
    // that this projectile has already struck.
    clone->HitTargetsBitmask = BitmaskBig(HitTargetsCount);
    return clone;
}

}  // namespace battle
