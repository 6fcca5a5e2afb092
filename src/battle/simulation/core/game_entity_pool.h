#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <initializer_list>
#include <memory>
#include <vector>

#include "battle/simulation/core/component_factory.h"
#include "battle/simulation/core/enemy_index.h"
#include "battle/simulation/core/game_entity.h"
#include "battle/simulation/core/simulation_context.h"
#include "battle/simulation/data/team.h"

namespace battle {

class HeroShooterComponent;
struct SimulationData;

/// The only place where entities enter and leave a battle.
///
/// Enemies have the ids 0 to 4095 and props 4096 to 4159, each reused in the order they came back; everything else
/// counts up from 4160 and starts over with returned ids at the end of the 16-bit range. A removed entity stays in
/// memory until the end of the tick, and longer while a ComponentRef or a listener refers to it.
class GameEntityPool {
public:
    static constexpr int EnemyIdsCount = 4096;
    static constexpr int PropIdsCount = 64;
    static constexpr int FirstCountedId = EnemyIdsCount + PropIdsCount;

    GameEntityPool(GameSimulation& simulation, const ComponentFactory& factory);
    ~GameEntityPool();

    /// Makes what stands on the field from the start. Apart from the constructor, because the components already ask
    /// the simulation for its pool.
    void SpawnInitialEntities();

    /// The spawn operations return nothing when no id is left. The core, which doesn't know the full classes, asks for
    /// their bases instead.
    template <class T = HeroComponent>
    T* SpawnHero(Vec2 position, std::shared_ptr<HeroData> data, const HeroParts& parts) {
        return static_cast<T*>(AddHero(position, std::move(data), parts));
    }
    template <class T = EnemyComponent>
    T* SpawnEnemy(Vec2 position, std::shared_ptr<EnemyData> data) {
        return static_cast<T*>(AddEnemy(position, std::move(data)));
    }
    /// The projectile starts at the data's OriginPos.
    template <class T = ProjectileComponent>
    T* SpawnProjectile(std::shared_ptr<ProjectileData> data, const HeroTargetWrapper& target) {
        return static_cast<T*>(AddProjectile(std::move(data), target));
    }
    /// `data` must outlive the prop.
    template <class T = PropComponent>
    T* SpawnProp(Vec2 position, const PropData& data) {
        return static_cast<T*>(AddProp(position, data));
    }

    /// Take a component's entity off the field, with everything it heard of the whole battle. What others hear under
    /// its id is the component's own business.
    void RemoveHero(GameComponent& hero);
    void RemoveEnemy(GameComponent& enemy);
    void RemoveProjectile(GameComponent& projectile);
    void RemoveProp(GameComponent& prop);

    template <class T = HeroComponent>
    ComponentList<T> HeroesComponents() const {
        return context_.Heroes<T>();
    }
    template <class T = HeroShooterComponent>
    ComponentList<T> HeroShooterComponents() const {
        return ComponentList<T>(context_.shooterHeroes_);
    }
    template <class T = EnemyPortalComponent>
    ComponentList<T> EnemyPortals() const {
        return context_.EnemyPortals<T>();
    }
    template <class T = EnemyComponent>
    ComponentList<T> EnemyComponents() const {
        return context_.Enemies<T>();
    }
    template <class T = ProjectileComponent>
    ComponentList<T> ProjectileComponents() const {
        return context_.Projectiles<T>();
    }
    template <class T = BarrierComponent>
    ComponentList<T> BarriersComponents() const {
        return context_.Barriers<T>();
    }

    /// Both gives the components of both teams, None those of the visitors.
    template <class T = EnemyComponent>
    ComponentList<T> GetEnemyComponentByTeam(Team team) const {
        return ComponentList<T>(OfTeam(context_.enemies_, team));
    }
    template <class T = PropComponent>
    ComponentList<T> GetPropComponentByTeam(Team team) const {
        return ComponentList<T>(OfTeam(context_.props_, team));
    }
    /// Nothing when the team has no barrier.
    template <class T = BarrierComponent>
    T* GetBarrierComponentByTeam(Team team) const {
        return static_cast<T*>(FindBarrier(team));
    }
    /// The third portal.
    template <class T = EnemyPortalComponent>
    T* GetCenterPortal() const {
        return EnemyPortals<T>()[2];
    }

    /// Over the list of all enemies, EnemyComponents.
    battle::EnemyIndex& EnemyIndex() { return enemyIndex_; }

    /// Living and dying enemies of both teams.
    int EnemyCount() const { return static_cast<int>(context_.enemies_.All.size()); }
    /// The most enemies that were on the field at once.
    int TopMaxEnemyCount() const { return topMaxEnemyCount_; }

    void PreGameUpdate(int tick, int tickReal);
    void GameUpdate(int tick, int tickReal);
    void PostGameUpdate(int tick, int tickReal);
    /// Lets go of the entities that left since the last call.
    void ReleaseRemoved();

    /// Calls `visit(const GameEntity&)` for every entity on the field.
    template <class Visit>
    void ForEachEntity(Visit&& visit) const {
        for (const Entities* entities : AllEntities()) {
            for (const auto& entity : *entities) visit(*entity);
        }
    }

private:
    using Entities = std::vector<GameEntity*>;
    using Components = std::vector<GameComponent*>;
    using IdQueue = std::deque<int16_t, Recycling<int16_t>>;

    GameComponent* AddHero(Vec2 position, std::shared_ptr<HeroData> data, const HeroParts& parts);
    GameComponent* AddEnemy(Vec2 position, std::shared_ptr<EnemyData> data);
    GameComponent* AddProjectile(std::shared_ptr<ProjectileData> data, const HeroTargetWrapper& target);
    GameComponent* AddProp(Vec2 position, const PropData& data);
    GameComponent* FindBarrier(Team team) const;
    static const Components& OfTeam(const SimulationContext::TeamComponents& components, Team team) {
        return team == Team::Both ? components.All : team == Team::Home ? components.Home : components.Visitors;
    }

    /// In the order in which the passes visit them.
    std::array<const Entities*, 7> AllEntities() const;
    Counted<GameEntity> MakeEntity(int id, Vec2 position);
    void Enter(const Counted<GameEntity>& entity, Entities& entities);
    /// Lists are in the order of entering, so that leaving costs no search through all.
    static void Erase(Components& components, const GameComponent& component);
    /// -1 when all are taken.
    int TakeCountedId();
    static int TakeId(IdQueue& ids);
    bool Remove(GameComponent& component, Entities& entities, std::initializer_list<Components*> lists);

    GameSimulation& simulation_;
    const ComponentFactory& factory_;
    SimulationContext& context_;
    battle::EnemyIndex enemyIndex_;

    Entities enemyPortalEntities_;
    Entities heroTargetSpawnEntities_;
    Entities heroesEntities_;
    Entities projectileEntities_;
    Entities enemyEntities_;
    Entities propEntities_;
    Entities barriersEntities_;
    std::vector<Counted<GameEntity>> removed_;
    int64_t enteredCount_ = 0;

    int nextCountedId_ = FirstCountedId;
    IdQueue returnedCountedIds_;
    IdQueue enemyIds_;
    IdQueue propIds_;
    int topMaxEnemyCount_ = 0;
};

}  // namespace battle
