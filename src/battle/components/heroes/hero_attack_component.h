#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "battle/components/heroes/hero_target_wrapper.h"
#include "battle/simulation/core/game_component.h"
#include "battle/simulation/core/recycler.h"
#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/data/projectile_data.h"

namespace battle {

class AttackChain;
class GameSimulation;
class ProjectileComponent;

/// Makes a hero fight: it fires the auto attack on the hero's attack rate and the ultimate when asked. Both are chains
/// of blocks; a block casts projectiles, and what happens to these leads on to the next block.
class HeroAttackComponent : public GameComponent {
public:
    HeroAttackComponent(HeroComponent& hero, GameSimulation& simulation);

    /// These return whether anything was cast.
    bool DoAutoAttack() { return DoAttack(AttackType::AutoAttack, 0, nullptr, std::nullopt); }
    bool DoUltimate() { return DoAttack(AttackType::Ultimate, 0, nullptr, std::nullopt); }

    /// The blocks of a chain, in order. A skill can make a chain start with another block.
    std::vector<int>& GetAttackChainBlockIds(AttackType type) const;
    void SetAttackChainBlockIds(AttackType type, std::vector<int> ids) const;

    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

protected:
    HeroComponent& Hero() const { return hero_; }

    virtual void OnAttackEventPublish(AttackType type, int blockIndex, const HeroTargetWrapper& target,
                                      const AttackBlockData& block);
    /// False when the projectile can't fly or the field has no room for it.
    virtual bool DoProjectileCast(const std::shared_ptr<ProjectileData>& data, const HeroTargetWrapper& target);

private:
    struct Recast {
        int DueTick;
        std::shared_ptr<ProjectileData> Data;
        HeroTargetWrapper Target;
    };
    struct NextBlock {
        int DueTick;
        AttackType Type;
        int BlockIndex;
        std::shared_ptr<const ProjectileData> Previous;
        Vec2 PreviousPosition;
    };

    AttackChain& Chain(AttackType type) const;
    /// Runs one step of a chain. The previous projectile and position belong to the step before it.
    bool DoAttack(AttackType type, int blockIndex, const std::shared_ptr<const ProjectileData>& previous,
                  std::optional<Vec2> previousPosition);
    /// Casts the block's fan of projectiles and returns the first.
    std::shared_ptr<const ProjectileData> CastAll(AttackType type, int blockIndex, const AttackBlockData& block,
                                                  const HeroTargetWrapper& target, const ProjectileData* previous);
    /// Goes on to the next block when this is what the projectile's block waits for.
    void HandleProjectileEvent(AttackNextTriggerType trigger, const std::shared_ptr<const ProjectileData>& projectile,
                               Vec2 position);

    HeroComponent& hero_;
    GameSimulation& simulation_;
    std::vector<IProjectileTarget*> targetsInRange_;
    /// Both in the order in which they fall due.
    std::vector<Recast, Recycling<Recast>> recasts_;
    std::vector<NextBlock, Recycling<NextBlock>> nextBlocks_;
    int lastAutoAttackTick_;
};

}  // namespace battle
