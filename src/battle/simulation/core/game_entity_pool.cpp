/*
 * Creates the entities of the battle, lists them by kind and drives their three passes per tick. A
 * spawn takes an id, builds the entity with its components and enters it in the lists; when no id
 * is left it returns null. Field numbers rise with every entry, so the lists are sorted by them
 * and a removal can use binary search. A removed entity leaves the lists at once but stays in
 * memory at least until ReleaseRemoved, so pointers to it remain usable until then.
 */
#include "battle/simulation/core/game_entity_pool.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/enemies/enemy_portal_component.h"
#include "battle/components/field/barrier_component.h"
#include "battle/components/field/hero_target_spawn_component.h"
#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/components/heroes/hero_shooter_main_component.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/components/props/prop_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/projectile_data.h"
#include "battle/simulation/data/simulation_data.h"

namespace battle {

namespace {

/// From the last entity to the first. Those that are added meanwhile lie beyond the walk.
template <class Visit>
void WalkBackwards(const std::vector<GameEntity*>& entities, Visit&& visit) {
    for (std::size_t i = entities.size(); i-- > 0;) {
        // A visit may remove entities, so the list can be shorter than `i` by now. If the last of
        // three removes itself and the middle one, place 1 is skipped and place 0 visited.
        if (i < entities.size()) visit(*entities[i]);
    }
}

void AddToTeam(auto& components, auto& component) {
    components.All.push_back(&component);
    (component.Team() == Team::Home ? components.Home : components.Visitors).push_back(&component);
}

}  // namespace

GameEntityPool::GameEntityPool(GameSimulation& simulation)
    : simulation_(simulation),
      context_(simulation.Context()),
      enemyIndex_(context_.Enemies()),
      enemyIds_(EnemyIdsCount),
      propIds_(PropIdsCount) {
    // Enemies own the ids from 0 and props the range right behind, so the two can't collide.
    std::iota(enemyIds_.begin(), enemyIds_.end(), int16_t{0});
    std::iota(propIds_.begin(), propIds_.end(), int16_t{EnemyIdsCount});
}

GameEntityPool::~GameEntityPool() {
    // A taunting projectile and the enemy that it was shot at, for one, keep each other.
    for (const Entities* entities : AllEntities()) {
        // Holding all references here keeps the entities in memory while their components are
        // released one by one; otherwise releasing one could destroy another whose turn is still
        // to come.
        for (GameEntity* entity : *entities) removed_.push_back(std::move(entity->fieldReference_));
    }
    for (const auto& entity : removed_) entity->ReleaseComponents();
}

void GameEntityPool::SpawnInitialEntities() {
    const SimulationData& data = simulation_.SimulationData();
    for (const EnemyPortalData& portal : data.EnemyPortalsData) {
        const auto entity = MakeEntity(TakeCountedId(), portal.Origin);
        context_.enemyPortals_.push_back(&entity->AddComponent<EnemyPortalComponent>(portal, simulation_));
        Enter(entity, enemyPortalEntities_);
    }

    const auto spawner = MakeEntity(TakeCountedId(), {});
    spawner->AddComponent<HeroTargetSpawnComponent>(simulation_);
    Enter(spawner, heroTargetSpawnEntities_);

    const bool isShooter = data.SimulationType == SimulationType::Shooter;
    for (const auto& hero : data.HeroesData) {
        if (isShooter && !heroesEntities_.empty()) {
            // The others wait until the main hero calls them.
            HeroesComponents()[0]->Entity()->GetComponent<HeroShooterMainComponent>()->AddHero(hero);
        } else {
            // In a shooter run only the first hero comes this way; in other runs all are spawned,
            // each as a main hero.
            SpawnHero(hero->InitialPosition, hero, {.IsMainHero = true});
        }
    }

    for (const BarrierData& barrier : data.BarriersData) {
        std::vector<std::shared_ptr<HeroStats>> stats;
        for (const auto& hero : data.HeroesData) {
            if (hero->Team == barrier.Team) stats.push_back(hero->Stats);
        }
        const auto entity = MakeEntity(TakeCountedId(), barrier.Position);
        context_.barriers_.push_back(&entity->AddComponent<BarrierComponent>(barrier, std::move(stats)));
        Enter(entity, barriersEntities_);
    }
}

HeroComponent* GameEntityPool::SpawnHero(Vec2 position, std::shared_ptr<HeroData> data, const HeroParts& parts) {
    const int id = TakeCountedId();
    if (id < 0) return nullptr;
    const auto entity = MakeEntity(id, position);
    HeroComponent& hero = AddHero(*entity, std::move(data), parts, simulation_);
    // Numbered only after the components are set up: anything their Awake spawns has entered
    // before and has a lower number. The component lists are filled right afterwards, which keeps
    // them in the same order.
    Enter(entity, heroesEntities_);
    AddToTeam(context_.heroes_, hero);
    if (auto* shooter = dynamic_cast<HeroShooterComponent*>(&hero)) context_.shooterHeroes_.push_back(shooter);
    return &hero;
}

EnemyComponent* GameEntityPool::SpawnEnemy(Vec2 position, std::shared_ptr<EnemyData> data) {
    const int id = TakeId(enemyIds_);
    if (id < 0) return nullptr;
    // Whoever listened to an earlier enemy of this id doesn't mean the new one.
    context_.EventsPool().UnSubscribeAll(static_cast<int16_t>(id));
    const auto entity = MakeEntity(id, position);
    EnemyComponent& enemy = AddEnemy(*entity, std::move(data), simulation_);
    Enter(entity, enemyEntities_);
    AddToTeam(context_.enemies_, enemy);
    enemyIndex_.Invalidate();
    topMaxEnemyCount_ = std::max(topMaxEnemyCount_, EnemyCount());
    return &enemy;
}

ProjectileComponent* GameEntityPool::SpawnProjectile(std::shared_ptr<ProjectileData> data,
                                                     const HeroTargetWrapper& target) {
    const int id = TakeCountedId();
    if (id < 0) return nullptr;
    const auto entity = MakeEntity(id, data->OriginPos);
    ProjectileComponent& projectile = AddProjectile(*entity, std::move(data), target, simulation_);
    Enter(entity, projectileEntities_);
    context_.projectiles_.push_back(&projectile);
    return &projectile;
}

PropComponent* GameEntityPool::SpawnProp(Vec2 position, const PropData& data) {
    const int id = TakeId(propIds_);
    if (id < 0) return nullptr;
    const auto entity = MakeEntity(id, position);
    PropComponent& prop = AddProp(*entity, data, simulation_);
    Enter(entity, propEntities_);
    AddToTeam(context_.props_, prop);
    return &prop;
}

void GameEntityPool::RemoveHero(HeroComponent& hero) {
    auto& heroes = context_.heroes_;
    if (Remove(hero, heroesEntities_, heroes.All, heroes.Home, heroes.Visitors, context_.shooterHeroes_))
        returnedCountedIds_.push_back(hero.EntityId());
}

void GameEntityPool::RemoveEnemy(EnemyComponent& enemy) {
    auto& enemies = context_.enemies_;
    // A second removal of the same enemy ends here, so its id can't get into the queue twice.
    if (!Remove(enemy, enemyEntities_, enemies.All, enemies.Home, enemies.Visitors)) return;
    enemyIndex_.Invalidate();
    // Goes to the back while spawning takes from the front, so an id rests as long as possible:
    // with 5 and 6 waiting, a returned 2 is used after both.
    enemyIds_.push_back(enemy.EntityId());
}

void GameEntityPool::RemoveProjectile(ProjectileComponent& projectile) {
    if (Remove(projectile, projectileEntities_, context_.projectiles_))
        returnedCountedIds_.push_back(projectile.EntityId());
}

void GameEntityPool::RemoveProp(PropComponent& prop) {
    auto& props = context_.props_;
    if (Remove(prop, propEntities_, props.All, props.Home, props.Visitors)) propIds_.push_back(prop.EntityId());
}

void GameEntityPool::Enter(const Counted<GameEntity>& entity, Entities& entities) {
    entity->fieldNumber_ = ++enteredCount_;
    // The entity refers to itself, because the lists hold only plain pointers. Remove and the
    // destructor break this circle by moving the reference out.
    entity->fieldReference_ = entity;
    entities.push_back(entity.Get());
}

bool GameEntityPool::Remove(GameComponent& component, Entities& entities, auto&... lists) {
    GameEntity& entity = *component.Entity();
    // An entity that has already left isn't in the list: the search then gives its successor or
    // the end, and nothing is changed.
    const auto found = std::ranges::lower_bound(entities, entity.fieldNumber_, {}, &GameEntity::fieldNumber_);
    if (found == entities.end() || *found != &entity) return false;
    entities.erase(found);
    (Erase(lists, component), ...);
    entity.hasLeft_ = true;
    // Moved, not dropped: the component that is being removed may still be running, and the
    // callers read its id afterwards.
    removed_.push_back(std::move(entity.fieldReference_));
    return true;
}

void GameEntityPool::Erase(auto& components, const GameComponent& component) {
    const auto number = [](const GameComponent* item) { return item->Entity()->fieldNumber_; };
    const auto found = std::ranges::lower_bound(components, component.Entity()->fieldNumber_, {}, number);
    // Called for the home and the visitors' list alike; the one without the component stays as it
    // is.
    if (found != components.end() && *found == &component) components.erase(found);
}

void GameEntityPool::ReleaseRemoved() {
    if (removed_.empty()) return;
    // Listeners hold their entity as well, so both they and `removed_` have to let go before its
    // memory can be freed. A ComponentRef elsewhere still prolongs its life.
    context_.EventsPool().UnSubscribeLeft();
    removed_.clear();
}

BarrierComponent* GameEntityPool::GetBarrierComponentByTeam(Team team) const {
    if (team != Team::Home && team != Team::Visitor) return nullptr;
    BarrierComponent* found = nullptr;
    for (BarrierComponent* barrier : BarriersComponents()) {
        if (barrier->Team() == team) found = barrier;
    }
    return found;
}

std::array<const GameEntityPool::Entities*, 7> GameEntityPool::AllEntities() const {
    // The order within each pass. What is spawned into a later group still takes part in the
    // running pass: a projectile shot by a hero does, while one shot by an enemy waits for the
    // next pass.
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
    // Fresh ids run up to 32767. After that only those of removed heroes and projectiles are left,
    // the longest unused first, or -1 when there are none.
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
