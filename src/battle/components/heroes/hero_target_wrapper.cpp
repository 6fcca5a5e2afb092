/*
 * Chooses what a block of a hero's attack shoots at, from where and in which direction. Create
 * gathers the targets in reach, picks an entity, a position or a bare direction by the block's
 * TargetType, and lets SetOriginAndDirection turn the pick into a start point and a heading by the
 * OriginType. With nothing in reach the result is empty. Random picks draw from the hero's own
 * generator, whose state goes into the hero's hash, so an added or dropped draw changes the
 * simulation.
 */
#include "battle/components/heroes/hero_target_wrapper.h"

#include <algorithm>
#include <stdexcept>

#include "battle/components/enemies/enemy_portal_component.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/components/projectiles/projectile_targets.h"
#include "battle/components/projectiles/target_ranking.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/data/attack_block_data.h"
#include "battle/simulation/data/projectile_data.h"

namespace battle {

namespace {

using Targets = std::vector<IProjectileTarget*>;

Fix64 DistanceSqr(Vec2 a, Vec2 b) {
    return (a - b).MagnitudeSqr();
}

/// Everything that the block's range reaches, enemies first.
void FindInRange(const AttackBlockData& block, const HeroComponent& hero, std::optional<Vec2> previousPosition,
                 const GameEntityPool& pool, Targets& found) {
    // Distances are compared squared, so the 4 of HitAround2 means a distance of 2. The three Hit
    // ranges measure from the previous position and reach nothing without one. A target at a
    // distance of exactly 1 is in both HitAround1 and HitOutside1.
    const auto isInRange = [&](const auto& target) {
        using enum AttackRangeType;
        switch (block.RangeType) {
            case HeroRange:
                return target.IsInsideRange(*hero.HeroData().Range);
            case FullScreen:
                return true;
            case HitAround1:
                return previousPosition && DistanceSqr(*previousPosition, target.Position()) <= 1;
            case HitAround2:
                return previousPosition && DistanceSqr(*previousPosition, target.Position()) <= 4;
            case HitOutside1:
                return previousPosition && DistanceSqr(*previousPosition, target.Position()) >= 1;
            case None:
                break;
        }
        return false;
    };
    // The vector belongs to the caller and is reused, so what an earlier search left in it has to
    // go first.
    found.clear();
    ForEachProjectileTarget(pool, hero.Team(), [&](auto& target) {
        if (target.IsAlive() && !target.IsInvincible() && isInRange(target)) found.push_back(&target);
    });
}

/// A boss that comes near the hero goes before everything else, even when the block doesn't reach it.
IProjectileTarget* FindBoss(AttackTargetType targetType, const HeroComponent& hero, const GameEntityPool& pool,
                            const Targets& inRange) {
    for (EnemyComponent* enemy : pool.GetEnemyComponentByTeam(hero.Team())) {
        if (!enemy->IsBoss()) continue;
        if (enemy->IsInsideRange(*hero.HeroData().HalfRange)) return enemy;
        // Beyond half range a boss goes first just for blocks that ask for one, and then it has to
        // be within the block's reach.
        if (targetType == AttackTargetType::Boss && std::ranges::find(inRange, enemy) != inRange.end()) return enemy;
    }
    return nullptr;
}

}  // namespace

std::optional<HeroTargetWrapper> HeroTargetWrapper::Create(const AttackBlockData& block, HeroComponent& hero,
                                                           const ProjectileData* previousProjectile,
                                                           std::optional<Vec2> previousPosition,
                                                           const GameEntityPool& pool, Targets& scratch) {
    Targets& inRange = scratch;
    FindInRange(block, hero, previousPosition, pool, inRange);
    // Even a block that shoots straight up needs something to shoot at.
    if (inRange.empty()) return std::nullopt;

    const auto choose = [&]() -> std::optional<HeroTargetWrapper> {
        switch (block.TargetType) {
            case AttackTargetType::Up:
                return InDirection(Vec2::Up);
            case AttackTargetType::HeroOwner:
                return AtPosition(hero.Position());
            case AttackTargetType::RandomEntity:
            case AttackTargetType::RandomEnemy:
                // Made unsigned before the modulo, even a negative draw gives an index below
                // size(). The list can't be empty here, so there is no modulo by 0.
                return HeroTargetWrapper(*inRange[static_cast<std::size_t>(hero.Rng().GenInt()) % inRange.size()]);
            case AttackTargetType::RandomDirection: {
                constexpr Fix64 angle = Constants::ProjectileRandomDirectionAngle;
                return InDirection(Vec2::Up.Rotated(hero.Rng().Gen(-angle, angle)));
            }
            case AttackTargetType::PreviousDirection:
                return InDirection(previousProjectile ? previousProjectile->Direction : Vec2::Up);
            case AttackTargetType::EnemySpawn3:
                return AtPosition(pool.GetCenterPortal()->Position());
            default:
                break;
        }
        // The types handled in the switch have returned by now, so a boss near the hero doesn't
        // override a fixed direction, a position or a random pick.
        if (IProjectileTarget* boss = FindBoss(block.TargetType, hero, pool, inRange)) return HeroTargetWrapper(*boss);
        if (!RanksTargets(block.TargetType)) return std::nullopt;
        IProjectileTarget* best = inRange.front();
        for (IProjectileTarget* target : inRange) {
            // An earlier target stays unless IsBetterTarget prefers a later one, so the order of
            // inRange can matter.
            if (target != best && IsBetterTarget(block.TargetType, *target, *best, hero.Position())) best = target;
        }
        return HeroTargetWrapper(*best);
    };
    std::optional<HeroTargetWrapper> result = choose();
    if (result) {
        result->targetType_ = block.TargetType;
        result->SetOriginAndDirection(block, hero, previousPosition);
    }
    return result;
}

HeroTargetWrapper HeroTargetWrapper::AtPosition(Vec2 position) {
    HeroTargetWrapper result;
    result.type_ = HeroTargetType::Position;
    result.targetPos_ = position;
    return result;
}

HeroTargetWrapper HeroTargetWrapper::InDirection(Vec2 direction) {
    HeroTargetWrapper result;
    result.type_ = HeroTargetType::Direction;
    result.direction_ = direction;
    return result;
}

void HeroTargetWrapper::SetOriginAndDirection(const AttackBlockData& block, const HeroComponent& hero,
                                              std::optional<Vec2> previousPosition) {
    const Vec2 heroPosition = hero.Position();
    // A bare direction has no place to start from, so the Target and TargetUp origins fall back to
    // the hero's position.
    const bool hasPlace = type_ != HeroTargetType::Direction;
    switch (block.OriginType) {
        case AttackOriginType::Hero:
            originPos_ = heroPosition;
            direction_ = AimFrom(originPos_, hero);
            return;
        case AttackOriginType::Target:
            originPos_ = hasPlace ? targetPos_ : heroPosition;
            direction_ = Vec2::Up;
            return;
        case AttackOriginType::TargetUp:
            // With the target at (3, 8) and the hero at (0, 1), the shot starts at (3, 1), level
            // with the hero and right below the target.
            originPos_ = hasPlace ? targetPos_.WithY(heroPosition.y) : heroPosition;
            direction_ = Vec2::Up;
            return;
        case AttackOriginType::PreviousHit:
            originPos_ = previousPosition.value_or(heroPosition);
            // From the target's own position there is no line to aim along, as the difference has
            // no length, so the shot goes up.
            direction_ = hasPlace && previousPosition == targetPos_ ? Vec2::Up : AimFrom(originPos_, hero);
            return;
        case AttackOriginType::None:
            break;
    }
    throw std::invalid_argument("AttackOriginType " + ToText(block.OriginType) + " not implemented yet");
}

// A position gives the unit vector towards it: from (0, 0) to (3, 4) that is (0.6, 0.8). A bare
// direction comes back unchanged whatever the origin.
Vec2 HeroTargetWrapper::AimFrom(Vec2 origin, const HeroComponent& hero) const {
    switch (type_) {
        case HeroTargetType::Entity:
            return targetEntity_->GetCollisionDirection(origin, hero.Stats().AttackSpeed);
        case HeroTargetType::Position:
            return (targetPos_ - origin).Normalized();
        case HeroTargetType::Direction:
            break;
    }
    return direction_;
}

}  // namespace battle
