#pragma once

#include <memory>
#include <string_view>

#include "base/named_enum.h"
#include "battle/components/skills/skill_cast_data.h"
#include "battle/components/skills/skill_target.h"
#include "battle/simulation/events/skill_events.h"

namespace battle {

NAMED_ENUM(SkillEffectType, int32_t, None, HeroStat, AutoAttackChain, UltimateChain, Dummy, Energy, HeroConfig,
           GameConfig, EnemyStat, BarrierHeal, BarrierShield)

/// One thing that a skill does to everybody its target selects, and takes back when the skill stops. This one changes
/// nothing: it is there to be seen.
class SkillEffect {
public:
    /// What every effect is made from.
    struct Context {
        const SkillEffectData& Data;
        std::string_view SkillId;
        bool IsUltimate;
        HeroComponent& Owner;
        GameSimulation& Simulation;
    };

    explicit SkillEffect(const Context& context);
    virtual ~SkillEffect() = default;

    void DoCast(int tick, SkillCastData cast);
    void UndoCast(int tick);
    virtual void HashState(StateHash& hash) const;

protected:
    HeroComponent& Owner() const { return owner_; }

    virtual void CastOnHero(HeroComponent& /*hero*/) {}
    virtual void CastOnEnemy(EnemyComponent& /*enemy*/) {}
    virtual void CastOnBarrier(BarrierComponent& /*barrier*/) {}
    virtual void UndoOnHero(HeroComponent& /*hero*/) {}
    virtual void UndoOnEnemy(EnemyComponent& /*enemy*/) {}
    virtual void UndoOnBarrier(BarrierComponent& /*barrier*/) {}

private:
    const SkillEffectData& data_;
    std::string_view skillId_;
    bool isUltimate_;
    HeroComponent& owner_;
    GameSimulation& simulation_;
    SkillTarget target_;
    Fix64 damageMulti_;
    int lastCastTick_ = 0;
    int16_t casterId_ = GameEntity::UndefinedId;
    /// Whom the last cast reached.
    EntityIds heroIds_;
    EntityIds enemyIds_;
    EntityIds barrierIds_;
};

/// Builds an effect; nothing for the kind that stands for none. Throws std::invalid_argument for names and numbers that
/// don't exist.
std::unique_ptr<SkillEffect> CreateSkillEffect(const SkillEffect::Context& context);

}  // namespace battle
