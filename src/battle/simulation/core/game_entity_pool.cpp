#include "battle/simulation/core/game_entity_pool.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "battle/simulation/core/actors.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/projectile_data.h"
#include "battle/simulation/data/simulation_data.h"

namespace battle {

namespace {

/// From the last entity to the first. Those that are added meanwhile lie beyond the walk.
template <class Visit>
void WalkBackwards(const std::vector<Counted<GameEntity>>& entities, Visit&& visit) {
    for (std::size_t i = entities.size(); i-- > 0;) {
        if (i < entities.size()) visit(*entities[i]);
    }
}

}  // namespace

GameEntityPool::GameEntityPool(GameSimulation& simulation, const ComponentFactory& factory)
    : simulation_(simulation),
      factory_(factory),
      context_(simulation.Context()),
      enemyIndex_(context_.Enemies<EnemyActor>()),
      enemyIds_(EnemyIdsCount),
      propIds_(PropIdsCount) {
    std::iota(enemyIds_.begin(), enemyIds_.end(), int16_t{0});
    std::iota(propIds_.begin(), propIds_.end(), int16_t{EnemyIdsCount});
}

GameEntityPool::~GameEntityPool() = default;

void GameEntityPool::SpawnInitialEntities() {
    const SimulationData& data = simulation_.SimulationData();
    for (const EnemyPortalData& portal : data.EnemyPortalsData) {
        const auto entity = MakeEntity(TakeCountedId(), portal.Origin);
        context_.enemyPortals_.push_back(&factory_.AddEnemyPortal(*entity, portal, simulation_));
        enemyPortalEntities_.push_back(entity);
    }

    const auto spawner = MakeEntity(TakeCountedId(), {});
    factory_.AddHeroTargetSpawn(*spawner, simulation_);
    heroTargetSpawnEntities_.push_back(spawner);

    const bool isShooter = data.SimulationType == SimulationType::Shooter;
    for (const auto& hero : data.HeroesData) {
        if (isShooter && !heroesEntities_.empty()) {
            factory_.QueueShooterHero(*HeroesComponents<HeroActor>()[0], hero);
        } else {
            SpawnHero<HeroActor>(hero->InitialPosition, hero, {.IsMainHero = true});
        }
    }

    for (const BarrierData& barrier : data.BarriersData) {
        std::vector<std::shared_ptr<HeroStats>> stats;
        for (const auto& hero : data.HeroesData) {
            if (hero->Team == barrier.Team) stats.push_back(hero->Stats);
        }
        const auto entity = MakeEntity(TakeCountedId(), barrier.Position);
        context_.barriers_.push_back(&factory_.AddBarrier(*entity, barrier, std::move(stats), simulation_));
        barriersEntities_.push_back(entity);
    }
}

GameComponent* GameEntityPool::AddHero(Vec2 position, std::shared_ptr<HeroData> data, const HeroParts& parts) {
    const int id = TakeCountedId();
    if (id < 0) return nullptr;
    const auto entity = MakeEntity(id, position);
    HeroActor& hero = factory_.AddHero(*entity, std::move(data), parts, simulation_);
    heroesEntities_.push_back(entity);
    context_.heroes_.Add(hero, hero.Team());
    if (hero.IsShooter()) context_.shooterHeroes_.push_back(&hero);
    return &hero;
}

GameComponent* GameEntityPool::AddEnemy(Vec2 position, std::shared_ptr<EnemyData> data) {
    const int id = TakeId(enemyIds_);
    if (id < 0) return nullptr;
    // Whoever listened to an earlier enemy of this id doesn't mean the new one.
    context_.EventsPool().UnSubscribeAll(static_cast<int16_t>(id));
    const auto entity = MakeEntity(id, position);
    EnemyActor& enemy = factory_.AddEnemy(*entity, std::move(data), simulation_);
    enemyEntities_.push_back(entity);
    context_.enemies_.Add(enemy, enemy.Team());
    enemyIndex_.Invalidate();
    topMaxEnemyCount_ = std::max(topMaxEnemyCount_, EnemyCount());
    return &enemy;
}

GameComponent* GameEntityPool::AddProjectile(std::shared_ptr<ProjectileData> data, const HeroTargetWrapper& target) {
    const int id = TakeCountedId();
    if (id < 0) return nullptr;
    const auto entity = MakeEntity(id, data->OriginPos);
    GameComponent& projectile = factory_.AddProjectile(*entity, std::move(data), target, simulation_);
    projectileEntities_.push_back(entity);
    context_.projectiles_.push_back(&projectile);
    return &projectile;
}

GameComponent* GameEntityPool::AddProp(Vec2 position, const PropData& data) {
    const int id = TakeId(propIds_);
    if (id < 0) return nullptr;
    const auto entity = MakeEntity(id, position);
    PropActor& prop = factory_.AddProp(*entity, data, simulation_);
    propEntities_.push_back(entity);
    context_.props_.Add(prop, prop.Team());
    return &prop;
}

void GameEntityPool::RemoveHero(GameComponent& hero) {
    if (!Remove(hero, heroesEntities_)) return;
    context_.heroes_.Remove(hero);
    std::erase(context_.shooterHeroes_, &hero);
    returnedCountedIds_.push_back(hero.EntityId());
}

void GameEntityPool::RemoveEnemy(GameComponent& enemy) {
    if (!Remove(enemy, enemyEntities_)) return;
    context_.enemies_.Remove(enemy);
    enemyIndex_.Invalidate();
    enemyIds_.push_back(enemy.EntityId());
}

void GameEntityPool::RemoveProjectile(GameComponent& projectile) {
    if (!Remove(projectile, projectileEntities_)) return;
    std::erase(context_.projectiles_, &projectile);
    returnedCountedIds_.push_back(projectile.EntityId());
}

void GameEntityPool::RemoveProp(GameComponent& prop) {
    if (!Remove(prop, propEntities_)) return;
    context_.props_.Remove(prop);
    propIds_.push_back(prop.EntityId());
}

bool GameEntityPool::Remove(GameComponent& component, Entities& entities) {
    const auto found = std::ranges::find(entities, component.Entity(), &Counted<GameEntity>::Get);
    if (found == entities.end()) return false;
    context_.EventsPool().UnSubscribeGlobal(**found);
    removed_.push_back(std::move(*found));
    entities.erase(found);
    return true;
}

GameComponent* GameEntityPool::FindBarrier(Team team) const {
    if (team != Team::Home && team != Team::Visitor) return nullptr;
    BarrierActor* found = nullptr;
    for (BarrierActor* barrier : BarriersComponents<BarrierActor>()) {
        if (barrier->Team() == team) found = barrier;
    }
    return found;
}

std::array<const GameEntityPool::Entities*, 7> GameEntityPool::AllEntities() const {
    return {&enemyPortalEntities_, &heroTargetSpawnEntities_, &heroesEntities_, &projectileEntities_, &enemyEntities_,
            &propEntities_,        &barriersEntities_};
}

void GameEntityPool::PreGameUpdate(int tick, int tickReal) {
    for (const Entities* entities : AllEntities()) {
        WalkBackwards(*entities, [&](GameEntity& entity) { entity.PreGameUpdate(tick, tickReal); });
    }
}

void GameEntityPool::GameUpdate(int tick, int tickReal) {
    for (const Entities* entities : AllEntities()) {
        WalkBackwards(*entities, [&](GameEntity& entity) { entity.GameUpdate(tick, tickReal); });
    }
}

void GameEntityPool::PostGameUpdate(int tick, int tickReal) {
    for (const Entities* entities : AllEntities()) {
        WalkBackwards(*entities, [&](GameEntity& entity) { entity.PostGameUpdate(tick, tickReal); });
    }
}

Counted<GameEntity> GameEntityPool::MakeEntity(int id, Vec2 position) {
    return new GameEntity(static_cast<int16_t>(id), context_.EventsPool(), position);
}

int GameEntityPool::TakeCountedId() {
    if (nextCountedId_ <= std::numeric_limits<int16_t>::max()) return nextCountedId_++;
    const int id = TakeId(returnedCountedIds_);
    if (id >= 0) context_.EventsPool().UnSubscribeAll(static_cast<int16_t>(id));
    return id;
}

int GameEntityPool::TakeId(IdQueue& ids) {
    if (ids.empty()) return -1;
    const int id = ids.front();
    ids.pop_front();
    return id;
}

}  // namespace battle
