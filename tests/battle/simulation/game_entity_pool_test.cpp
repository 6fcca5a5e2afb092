/*
 * Runs the entity pool inside a real GameSimulation and checks ids, removal and enemy collisions.
 * The fixture builds its simulation from Field(), and the tests spawn further entities through
 * pool_. Removal has two steps: a Remove call takes the entity out, and ReleaseRemoved later ends
 * its subscriptions. The collision test compares GamePhysics with a plain loop over all pairs.
 */
#include "battle/simulation/core/game_entity_pool.h"

#include <gmock/gmock.h>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/heroes/hero_target_wrapper.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/components/props/prop_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/hero_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/match_events.h"

namespace battle {

namespace {

using testing::ElementsAre;

struct StateListener : GameComponent {
    void OnState(const OnSimulationStateChangedEvent&) { ++Heard; }
    void HashState(StateHash&) const override {}
    int Heard = 0;
};

class GameEntityPoolTest : public testing::Test {
protected:
    static std::shared_ptr<SimulationData> Field() {
        auto data = std::make_shared<SimulationData>();
        for (const Vec2 position : Constants::GetEnemyPortals())
            data->EnemyPortalsData.emplace_back(position, std::vector<EnemySampleData>());
        for (int i = 0; i < 5; ++i) {
            data->HeroesData.push_back(std::make_shared<HeroData>());
            data->HeroesData.back()->Stats = std::make_shared<HeroStats>();
        }
        data->BarriersData.push_back({Team::Home, 500, Constants::BarrierPosition});
        return data;
    }

    EnemyComponent* SpawnEnemy(Vec2 position = {}, Fix64 radius = 1) {
        auto data = std::make_shared<EnemyData>();
        data->IsCollidable = true;
        data->Radius = radius;
        // Nothing stops it on its way down.
        data->Stats = EnemyStats(1, 1, {0, 0, 0, -100});
        return pool_.SpawnEnemy(position, data);
    }
    ProjectileComponent* Shoot() {
        return pool_.SpawnProjectile(std::make_shared<ProjectileData>(), HeroTargetWrapper());
    }

    GameSimulation simulation_{Field()};
    // Refers into simulation_ and therefore has to be declared after it, as members are
    // initialized in order of declaration.
    GameEntityPool& pool_ = simulation_.EntityPool();
};

TEST_F(GameEntityPoolTest, HandsOutIdsInOrder) {
    std::vector<int> ids;
    pool_.ForEachEntity([&ids](const GameEntity& entity) { ids.push_back(entity.Id()); });
    EXPECT_THAT(ids, ElementsAre(4160, 4161, 4162, 4163, 4164, 4165, 4166, 4167, 4168, 4169, 4170, 4171));
    // The fixture's own entities hold 4160 to 4171, so the first projectile continues with 4172.
    EXPECT_EQ(Shoot()->EntityId(), 4172);

    EnemyComponent* first = SpawnEnemy();
    EXPECT_EQ(first->EntityId(), 0);
    pool_.RemoveEnemy(*first);
    // A second removal must not give the id back again. With 0 queued twice, the last SpawnEnemy
    // below would succeed instead of returning nullptr.
    pool_.RemoveEnemy(*first);
    for (int id = 1; id < GameEntityPool::EnemyIdsCount; ++id) ASSERT_EQ(SpawnEnemy()->EntityId(), id);
    EXPECT_EQ(SpawnEnemy()->EntityId(), 0) << "comes back only after all others";
    EXPECT_EQ(SpawnEnemy(), nullptr);
    // EnemyIdsCount + 1 enemies were spawned in all, but no more than EnemyIdsCount were there at
    // once.
    EXPECT_EQ(pool_.TopMaxEnemyCount(), GameEntityPool::EnemyIdsCount);

    const PropData prop;
    for (int i = 0; i < GameEntityPool::PropIdsCount; ++i) ASSERT_EQ(pool_.SpawnProp({}, prop)->EntityId(), 4096 + i);
    EXPECT_EQ(pool_.SpawnProp({}, prop), nullptr);
}

TEST_F(GameEntityPoolTest, ProjectilesOfALongBattleNeverLeaveTheirIds) {
    // Stays in the battle throughout, so its id must be passed over whenever the counter comes
    // round. 100000 shots are more than 16 bits can number.
    ProjectileComponent* longest = Shoot();
    for (int i = 0; i < 100000; ++i) {
        ProjectileComponent* projectile = Shoot();
        ASSERT_GE(projectile->EntityId(), GameEntityPool::FirstCountedId);
        ASSERT_NE(projectile->EntityId(), longest->EntityId());
        pool_.RemoveProjectile(*projectile);
        // Releasing in every hundredth round leaves up to a hundred removed projectiles waiting
        // while new ids are handed out.
        if (i % 100 == 0) pool_.ReleaseRemoved();
    }
}

TEST_F(GameEntityPoolTest, WhoeverLeavesHearsNothingFromTheNextTickOn) {
    EnemyComponent* enemy = SpawnEnemy();
    auto& listener = enemy->Entity()->AddComponent<StateListener>();
    // This handle keeps the entity, and with it the listener, alive past ReleaseRemoved, so that
    // Heard can still be read at the end.
    const Counted<GameEntity> entity = enemy->Entity();
    simulation_.Events().Subscribe<&StateListener::OnState>(&listener);
    const auto publish = [this] { simulation_.Events().Publish(1, OnSimulationStateChangedEvent{}); };
    publish();
    pool_.RemoveEnemy(*enemy);
    publish();
    pool_.ReleaseRemoved();
    publish();
    // Heard before the removal and once more between RemoveEnemy and ReleaseRemoved; the third
    // event comes after the release and is missed.
    EXPECT_EQ(listener.Heard, 2);
    EXPECT_TRUE(pool_.EnemyComponents().empty());
}

TEST_F(GameEntityPoolTest, CollisionsPushEveryOverlappingPairAsIfAllWereCompared) {
    Rng rng(5);
    std::vector<EnemyComponent*> enemies;
    for (int i = 0; i < 300; ++i) {
        const Fix64 radius = i % 50 == 0 ? Fix64(2) : rng.Gen(Fix64(1) / 10, Fix64(1) / 2);
        // Some stand in one column, some far above the field.
        const Fix64 x = i % 10 == 0 ? Fix64(1) : rng.Gen(Fix64(-5) / 2, Fix64(5) / 2);
        enemies.push_back(SpawnEnemy({x, rng.Gen(0, i % 20 == 0 ? 60 : 12)}, radius));
    }

    std::vector<Vec2> expected;
    // Pushes are worked out from the starting positions and summed here, so no pair sees an enemy
    // already moved by another pair.
    for (const EnemyComponent* enemy : enemies) expected.push_back(enemy->Position());
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        for (std::size_t j = i + 1; j < enemies.size(); ++j) {
            const Fix64 radiusI = enemies[i]->Radius() * Constants::EnemyCollisionRadiusMult;
            const Fix64 radiusJ = enemies[j]->Radius() * Constants::EnemyCollisionRadiusMult;
            const Fix64 touching = radiusI + radiusJ;
            Vec2 offset = enemies[i]->Position() - enemies[j]->Position();
            if (offset.MagnitudeSqr() >= touching * touching) continue;
            // Enemies exactly above each other get a small sideways offset of 0.01, to the right
            // when x is 0 or more, otherwise to the left. Without it they would be pushed apart
            // only vertically.
            if (offset.x == Fix64(0)) offset.x = Fix64(enemies[i]->Position().x >= Fix64(0) ? 1 : -1) / 100;
            const auto [direction, distance] = offset.NormalizedPair();
            const Vec2 push = direction * (touching - distance) * Fix64::Half;
            // Each one moves by the share of the other's radius, so the larger moves less. With
            // radii 2 and 0.5 at distance 1.5, half the overlap is 0.5: the large one moves 0.1,
            // the small one 0.4.
            expected[i] += push * radiusJ / touching;
            expected[j] += -push * radiusI / touching;
        }
    }
    GamePhysics(pool_).ResolveEnemiesCollision();
    constexpr Fix64 side = Constants::FieldHalfSize.x;
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        // Only x is clamped, and only after all pushes are summed. Clamping after each pair would
        // give other positions near the walls.
        ASSERT_EQ(enemies[i]->Position(), expected[i].WithX(Clamp(expected[i].x, -side, side))) << i;
    }
}

}  // namespace
}  // namespace battle
