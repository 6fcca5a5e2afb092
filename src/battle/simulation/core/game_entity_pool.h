#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

#include "battle/components/components.h"
#include "battle/simulation/core/enemy_index.h"
#include "battle/simulation/core/game_entity.h"
#include "battle/simulation/core/simulation_context.h"
#include "battle/simulation/data/team.h"

namespace battle {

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

    explicit GameEntityPool(GameSimulation& simulation);
    ~GameEntityPool();

    /// Makes what stands on the field from the start. Apart from the constructor, because the components already ask
    /// the simulation for its pool.
    void SpawnInitialEntities();

    /// The spawn operations return nothing when no id is left.
    HeroComponent* SpawnHero(Vec2 position, std::shared_ptr<HeroData> data, const HeroParts& parts);
    EnemyComponent* SpawnEnemy(Vec2 position, std::shared_ptr<EnemyData> data);
    /// The projectile starts at the data's OriginPos.
    ProjectileComponent* SpawnProjectile(std::shared_ptr<ProjectileData> data, const HeroTargetWrapper& target);
    /// `data` must outlive the prop.
    PropComponent* SpawnProp(Vec2 position, const PropData& data);

    /// Take a component's entity off the field, with everything it heard of the whole battle. What others hear under
    /// its id is the component's own business.
    void RemoveHero(HeroComponent& hero);
    void RemoveEnemy(EnemyComponent& enemy);
    void RemoveProjectile(ProjectileComponent& projectile);
    void RemoveProp(PropComponent& prop);

    const ComponentList<HeroComponent>& HeroesComponents() const { return context_.heroes_.All; }
    const ComponentList<HeroShooterComponent>& HeroShooterComponents() const { return context_.shooterHeroes_; }
    const ComponentList<EnemyPortalComponent>& EnemyPortals() const { return context_.enemyPortals_; }
    const ComponentList<EnemyComponent>& EnemyComponents() const { return context_.enemies_.All; }
    const ComponentList<ProjectileComponent>& ProjectileComponents() const { return context_.projectiles_; }
    const ComponentList<BarrierComponent>& BarriersComponents() const { return context_.barriers_; }

    /// Both gives the components of both teams, None those of the visitors.
    const ComponentList<EnemyComponent>& GetEnemyComponentByTeam(Team team) const { return context_.enemies_.Of(team); }
    const ComponentList<PropComponent>& GetPropComponentByTeam(Team team) const { return context_.props_.Of(team); }
    /// Nothing when the team has no barrier.
    BarrierComponent* GetBarrierComponentByTeam(Team team) const;
    /// The third portal.
    EnemyPortalComponent* GetCenterPortal() const { return context_.enemyPortals_[2]; }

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
    using IdQueue = std::deque<int16_t, Recycling<int16_t>>;

    /// In the order in which the passes visit them.
    std::array<const Entities*, 7> AllEntities() const;
    Counted<GameEntity> MakeEntity(int id, Vec2 position);
    void Enter(const Counted<GameEntity>& entity, Entities& entities);
    /// Lists are in the order of entering, so that leaving costs no search through all.
    static void Erase(auto& components, const GameComponent& component);
    /// -1 when all are taken.
    int TakeCountedId();
    static int TakeId(IdQueue& ids);
    bool Remove(GameComponent& component, Entities& entities, auto&... lists);

    GameSimulation& simulation_;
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
