/*
 * Compares two targets by the rule of an attack target type. A search first asks RanksTargets
 * whether the type has such a rule, then calls IsBetterTarget for each further candidate.
 */
#include "battle/components/projectiles/target_ranking.h"

namespace battle {

// Keep this list in step with the cases of IsBetterTarget: a type without a case there would stick
// to the first target found.
bool RanksTargets(AttackTargetType type) {
    using enum AttackTargetType;
    return type == ClosestWall || type == ClosestHero || type == HighestHP || type == LowestHP || type == Last;
}

bool IsBetterTarget(AttackTargetType type, const IProjectileTarget& target, const IProjectileTarget& best, Vec2 from) {
    const auto isCloser = [&] {
        return (target.Position() - from).MagnitudeSqr() < (best.Position() - from).MagnitudeSqr();
    };
    // Positive for more hit points than the best one has.
    const auto moreHp = [&] { return target.HP().Hp - best.HP().Hp; };
    switch (type) {
        case AttackTargetType::ClosestWall:
            return target.Position().y < best.Position().y;
        case AttackTargetType::ClosestHero:
            return isCloser();
        case AttackTargetType::HighestHP:
            // With 50 hit points on both sides the closer target wins; at equal distance too, the
            // strict comparison keeps the earlier one.
            return moreHp() > 0 || (moreHp() == 0 && isCloser());
        case AttackTargetType::LowestHP:
            return moreHp() < 0 || (moreHp() == 0 && isCloser());
        case AttackTargetType::Last:
            // Each later candidate replaces the one before, so the last one visited remains.
            return true;
        default:
            return false;
    }
}

}  // namespace battle
