#include "battle/components/projectiles/target_ranking.h"

namespace battle {

bool RanksTargets(AttackTargetType type) {
    using enum AttackTargetType;
    return type == ClosestWall || type == ClosestHero || type == HighestHP || type == LowestHP || type == Last;
}

bool IsBetterTarget(AttackTargetType type, const IProjectileTarget& target, const IProjectileTarget& best, Vec2 from) {
    const auto isCloser = [&] {
        return (target.Position() - from).MagnitudeSqr() < (best.Position() - from).MagnitudeSqr();
    };
    const int64_t hp = target.HP().Hp;
    const int64_t bestHp = best.HP().Hp;
    switch (type) {
        case AttackTargetType::ClosestWall:
            return target.Position().y < best.Position().y;
        case AttackTargetType::ClosestHero:
            return isCloser();
        case AttackTargetType::HighestHP:
            return hp > bestHp || (hp == bestHp && isCloser());
        case AttackTargetType::LowestHP:
            return hp < bestHp || (hp == bestHp && isCloser());
        case AttackTargetType::Last:
            return true;
        default:
            return false;
    }
}

}  // namespace battle
