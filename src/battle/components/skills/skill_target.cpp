/*
 * Decides which barriers, heroes and enemies a skill touches: the IsInTeam overloads filter by
 * kind and side, then a rule picks the best. ForEach drives it. FindEnemies fills enemies_ for
 * that one call, FindBestEnemy picks from the list, and IsChosenEnemy tests each entry against the
 * pick. Heroes need no list, since IsBestHero holds a hero against the whole pool. Equal keys are
 * settled by entity id, so the pool's order doesn't decide between them.
 */
#include "battle/components/skills/skill_target.h"

#include <cstdlib>

#include "battle/simulation/match/skill_data.h"

namespace battle {

namespace {

using enum SkillTargetAttribType;

bool IsInCircle(Vec2 a, Vec2 b, Fix64 radius) {
    return (a - b).MagnitudeSqr() <= radius * radius;
}

/// What two candidates are compared by, and whether the greater or the smaller one wins.
struct Measure {
    int64_t Key;
    bool GreaterWins;
};

/// Nothing for a rule that doesn't compare heroes.
std::optional<Measure> MeasureHero(SkillTargetAttribType type, const HeroComponent& hero, const HeroComponent& owner) {
    const HeroStats& stats = hero.Stats();
    // Matches the whole value, not single flags: a combination such as ClosestRanged falls to the
    // default and rules out no hero.
    switch (type) {
        case Closest:
            return Measure{(hero.Position() - owner.Position()).MagnitudeSqr().Raw(), false};
        case First:
            return Measure{(hero.Position().y - owner.Position().y).Raw(), false};
        case Last:
            return Measure{(hero.Position().y - owner.Position().y).Raw(), true};
        case EnergyHighest:
            return Measure{hero.Energy().Raw(), true};
        case EnergyLowest:
            return Measure{hero.Energy().Raw(), false};
        case StatBaseDamageHighest:
            return Measure{stats.Damage.Value().Raw(), true};
        case StatAttacksPerSecHighest:
            // The slowest hero, whatever the name says: battles are recorded with this rule.
            return Measure{stats.AttacksPerSec.Value().Raw(), false};
        case StatRangeHighest:
            return Measure{stats.Range.Value().Raw(), true};
        case StatCritChanceHighest:
            return Measure{stats.CritChance.Value().Raw(), true};
        case StatCritMultiplierHighest:
            return Measure{stats.CritMultiplier.Value().Raw(), true};
        default:
            return std::nullopt;
    }
}

/// A combination of rules goes by the first of these that it has.
std::optional<Measure> MeasureEnemy(SkillTargetAttribType type, const EnemyComponent& enemy, const HeroComponent& owner,
                                    Vec2 castPosition) {
    // HighestHPRanged is 16777216 + 1073741824, so it is measured as HighestHP; its Ranged bit
    // matters only later, in IsChosenEnemy.
    const auto has = [type](SkillTargetAttribType flag) { return HasAny(type, flag); };
    if (has(First)) return Measure{(enemy.Position().y - owner.Position().y).Raw(), false};
    if (has(Last)) return Measure{(enemy.Position().y - owner.Position().y).Raw(), true};
    if (has(Closest)) return Measure{(enemy.Position() - castPosition).MagnitudeSqr().Raw(), false};
    if (has(StatMaxHPHighest)) return Measure{enemy.Stats().MaxHP, true};
    if (has(HighestHP)) return Measure{enemy.HP().Hp, true};
    if (has(LowestHP)) return Measure{enemy.HP().Hp, false};
    // The weakest enemy, as with the heroes' attacks per second.
    if (has(StatDamageToBaseHighest)) return Measure{enemy.Stats().Damage.Value().Raw(), false};
    if (has(StatSpeedHighest)) return Measure{enemy.Stats().Speed.Value().Raw(), true};
    return std::nullopt;
}

// Strict, so with equal keys neither wins and the callers go on to entity ids. Only a's direction
// is read: both must stem from the same rule, or their keys have different units.
bool Beats(const Measure& a, const Measure& b) {
    return a.GreaterWins ? a.Key > b.Key : a.Key < b.Key;
}

}  // namespace

SkillTarget::SkillTarget(const std::optional<SkillTargetData>& data, HeroComponent& owner, const GameEntityPool& pool)
    : owner_(owner), pool_(pool) {
    if (!data) return;
    teamType_ = ToEnum<SkillTargetTeamType>(data->TeamType.value_or(""));
    attribType_ = ToEnum<SkillTargetAttribType>(data->AttribType.value_or(""));
    if (data->Range) range_ = Fix64::Parse(*data->Range);
}

// None passes here and in the other two overloads, so the team filter lets every kind through for
// it; SelectsNothing is what tells a skill without targets apart.
bool SkillTarget::IsInTeam(const BarrierComponent& barrier) const {
    return barrier.Team() == owner_.Team() &&
           (teamType_ == SkillTargetTeamType::Barrier || teamType_ == SkillTargetTeamType::All ||
            teamType_ == SkillTargetTeamType::None);
}

bool SkillTarget::IsInTeam(const HeroComponent& hero) const {
    if (hero.Team() != owner_.Team()) return false;
    switch (teamType_) {
        case SkillTargetTeamType::Self:
            return &hero == &owner_;
        case SkillTargetTeamType::Heroes:
            return &hero != &owner_;
        case SkillTargetTeamType::AdjacentHeroes:
            // An owner in slot 2 gets slots 1 and 3; its own difference is 0, which leaves it out.
            return std::abs(hero.HeroData().SlotIndex - owner_.HeroData().SlotIndex) == 1;
        case SkillTargetTeamType::Enemies:
        case SkillTargetTeamType::RangeEnemies:
        case SkillTargetTeamType::Barrier:
            return false;
        default:
            return true;
    }
}

bool SkillTarget::IsInTeam(const EnemyComponent& enemy, Vec2 castPosition) const {
    return enemy.Team() == owner_.Team() &&
           (teamType_ != SkillTargetTeamType::RangeEnemies || IsInCircle(enemy.Position(), castPosition, range_));
}

bool SkillTarget::SelectsEnemies() const {
    switch (teamType_) {
        case SkillTargetTeamType::Self:
        case SkillTargetTeamType::SelfHeroes:
        case SkillTargetTeamType::Heroes:
        case SkillTargetTeamType::AdjacentHeroes:
        case SkillTargetTeamType::Barrier:
            return false;
        default:
            return true;
    }
}

// Makes ForEach choose again after each visit. If speeds are 5 and 4 and the visit slows the first
// to 3, the second becomes the best and is visited too. A rule that goes by HP alone isn't listed,
// so its pick stays as found before the first visit.
bool SkillTarget::ComparesStats() const {
    return HasAny(attribType_, StatDamageToBaseHighest | StatSpeedHighest);
}

bool SkillTarget::IsBestHero(const HeroComponent& hero) const {
    const auto measure = MeasureHero(attribType_, hero, owner_);
    if (!measure) return true;
    for (const HeroComponent* other : pool_.HeroesComponents()) {
        if (other == &hero) continue;
        // Whether there is a measure depends on the rule alone, so what held for hero holds for
        // other and the dereference can't fail.
        const Measure otherMeasure = *MeasureHero(attribType_, *other, owner_);
        if (Beats(otherMeasure, *measure)) return false;
        // Of heroes with equal keys the highest id wins; among enemies it is the lowest.
        if (otherMeasure.Key == measure->Key && hero.EntityId() < other->EntityId()) return false;
    }
    return true;
}

bool SkillTarget::FindEnemies(const TileRange& range) {
    enemies_.clear();
    for (EnemyComponent* enemy : pool_.EnemyComponents()) {
        if (!range.InRange(enemy->Position())) continue;
        enemies_.push_back(enemy);
        // One is enough: ForEach then only needs to know that an enemy is in reach, because it
        // draws its random number either way.
        if (!SelectsEnemies()) break;
    }
    return !enemies_.empty();
}

// Needs a filled enemies_, as front() is read first. Rules without a measure, and a wanted id that
// isn't in reach, fall back to that first entry.
const EnemyComponent* SkillTarget::FindBestEnemy(const SkillReach& reach, int16_t randomId) const {
    const EnemyComponent* best = enemies_.front();
    if (attribType_ == SkillTargetAttribType::None) return best;
    if (attribType_ == Random || attribType_ == HitEnemy) {
        const int16_t wanted = attribType_ == Random ? randomId : reach.LastHitEntity;
        for (const EnemyComponent* enemy : enemies_) {
            if (enemy->EntityId() == wanted) return enemy;
        }
        return best;
    }
    auto bestMeasure = MeasureEnemy(attribType_, *best, owner_, reach.Position);
    if (!bestMeasure) return best;
    for (const EnemyComponent* enemy : enemies_) {
        const Measure measure = *MeasureEnemy(attribType_, *enemy, owner_, reach.Position);
        const bool isTie = measure.Key == bestMeasure->Key && enemy->EntityId() < best->EntityId();
        if (isTie || Beats(measure, *bestMeasure)) {
            best = enemy;
            bestMeasure = measure;
        }
    }
    return best;
}

bool SkillTarget::IsChosenEnemy(const EnemyComponent& enemy, const EnemyComponent& best) const {
    if (attribType_ == SkillTargetAttribType::None) return true;
    if (!HasAny(attribType_, Ranged)) return &enemy == &best;
    // The enemy's own radius widens the reach: radius 1 and range 2 take in a centre up to 3 away,
    // the edge included.
    return IsInCircle(enemy.Position(), best.Position(), enemy.Radius() + range_);
}

}  // namespace battle
