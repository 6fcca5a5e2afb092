#pragma once

#include <memory>

namespace battle {

class EnemyComponent;
class GameEntity;
class GameSimulation;
class HeroComponent;
class HeroTargetWrapper;
class ProjectileComponent;
class PropComponent;
struct EnemyData;
struct HeroData;
struct ProjectileData;
struct PropData;

/// Which components a new hero gets besides its main one.
struct HeroParts {
    bool IsMainHero = false;
    bool WithAttack = true;
    bool WithSkill = true;
    bool WithStatistics = true;
};

/// Decide what new entities can do: each adds the components in their order and returns the main one.
HeroComponent& AddHero(GameEntity& entity, std::shared_ptr<HeroData> data, const HeroParts& parts,
                       GameSimulation& simulation);
EnemyComponent& AddEnemy(GameEntity& entity, std::shared_ptr<EnemyData> data, GameSimulation& simulation);
ProjectileComponent& AddProjectile(GameEntity& entity, std::shared_ptr<ProjectileData> data,
                                   const HeroTargetWrapper& target, GameSimulation& simulation);
PropComponent& AddProp(GameEntity& entity, const PropData& data, GameSimulation& simulation);

}  // namespace battle
