#pragma once

#include <memory>
#include <vector>

#include "battle/simulation/math/vec2.h"

namespace battle {

class BarrierActor;
class EnemyActor;
class EnemyPortalActor;
class GameComponent;
class GameEntity;
class GameSimulation;
class HeroActor;
class HeroTargetWrapper;
class PropActor;
struct BarrierData;
struct EnemyData;
struct EnemyPortalData;
struct HeroData;
struct HeroStats;
struct ProjectileData;
struct PropData;

/// Which components a new hero gets besides its main one.
struct HeroParts {
    bool IsMainHero = false;
    bool WithAttack = true;
    bool WithSkill = true;
    bool WithStatistics = true;
};

/// Gives new entities their components. The pool makes the entities; what they can do is decided here, so that the
/// core knows no component by name. Each call adds the components in their order and returns the main one.
class ComponentFactory {
public:
    virtual ~ComponentFactory() = default;

    virtual EnemyPortalActor& AddEnemyPortal(GameEntity& entity, const EnemyPortalData& data,
                                             GameSimulation& simulation) const = 0;
    /// The timetable of a shooter run.
    virtual GameComponent& AddHeroTargetSpawn(GameEntity& entity, GameSimulation& simulation) const = 0;
    virtual HeroActor& AddHero(GameEntity& entity, std::shared_ptr<HeroData> data, const HeroParts& parts,
                               GameSimulation& simulation) const = 0;
    /// Lets a hero wait until the main hero of a shooter run calls it.
    virtual void QueueShooterHero(HeroActor& mainHero, std::shared_ptr<HeroData> data) const = 0;
    virtual BarrierActor& AddBarrier(GameEntity& entity, const BarrierData& data,
                                     std::vector<std::shared_ptr<HeroStats>> heroStats,
                                     GameSimulation& simulation) const = 0;
    virtual EnemyActor& AddEnemy(GameEntity& entity, std::shared_ptr<EnemyData> data,
                                 GameSimulation& simulation) const = 0;
    virtual GameComponent& AddProjectile(GameEntity& entity, std::shared_ptr<ProjectileData> data,
                                         const HeroTargetWrapper& target, GameSimulation& simulation) const = 0;
    virtual PropActor& AddProp(GameEntity& entity, const PropData& data, GameSimulation& simulation) const = 0;
};

}  // namespace battle
