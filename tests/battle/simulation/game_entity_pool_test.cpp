#include "battle/simulation/core/game_entity_pool.h"

#include <gmock/gmock.h>

#include "battle/simulation/core/actors.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/projectile_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/match_events.h"

namespace battle {

// The core never looks into a target, so any will do.
class HeroTargetWrapper {};

namespace {

using testing::ElementsAre;

struct Portal : EnemyPortalActor {
    bool IsDeployingWave() const override { return false; }
    void DeployWave(int) override {}
    void HashState(StateHash&) const override {}
};

struct Hero : HeroActor {
    using HeroActor::HeroActor;
    bool IsAlive() const override { return true; }
    bool HasFullEnergy() const override { return false; }
    void ForceUltimateSkill() override {}
    void DoUltimate() override {}
    const HeroDamage* Damage() const override { return nullptr; }
    void HashState(StateHash&) const override {}
};

struct Barrier : BarrierActor {
    using BarrierActor::BarrierActor;
    int Hp() const override { return 1; }
    Fix64 HpPercent() const override { return 1; }
    void IncreaseHpPercent(Fix64) override {}
    void HashState(StateHash&) const override {}
};

template <class Base>
struct Target : Base {
    using Base::Base;
    const HitPoints& HP() const override { return hp_; }
    bool IsAlive() const override { return true; }
    bool IsInvincible() const override { return false; }
    int PenetrationCut() const override { return 1; }
    Fix64 Speed() const override { return 0; }
    Fix64 MinPositionY() const override { return 0; }
    void ReceiveHit(ProjectileComponent&, int) override {}
    bool IsInsideRange(const TileRange&) const override { return true; }
    Vec2 GetCollisionDirection(Vec2, Fix64) const override { return {}; }
    void HashState(StateHash&) const override {}
    HitPoints hp_{1};
};

struct Enemy : Target<EnemyActor> {
    using Target::Target;
    void ApplyCollisionResolutionForce() override { SetPosition(Position() + CollisionResolutionForce()); }
    void OnState(const OnSimulationStateChangedEvent&) { ++Heard; }
    int Heard = 0;
};

struct Prop : Target<PropActor> {
    using Target::Target;
    Fix64 Radius() const override { return 1; }
};

struct Still : GameComponent {
    void HashState(StateHash&) const override {}
};

/// Entities that do nothing by themselves.
struct StillLife : ComponentFactory {
    EnemyPortalActor& AddEnemyPortal(GameEntity& entity, const EnemyPortalData&, GameSimulation&) const override {
        return entity.AddComponent<Portal>();
    }
    GameComponent& AddHeroTargetSpawn(GameEntity& entity, GameSimulation&) const override {
        return entity.AddComponent<Still>();
    }
    HeroActor& AddHero(GameEntity& entity, std::shared_ptr<HeroData> data, const HeroParts&,
                       GameSimulation&) const override {
        return entity.AddComponent<Hero>(std::move(data));
    }
    void QueueShooterHero(HeroActor&, std::shared_ptr<HeroData>) const override {}
    BarrierActor& AddBarrier(GameEntity& entity, const BarrierData& data, std::vector<std::shared_ptr<HeroStats>>,
                             GameSimulation&) const override {
        return entity.AddComponent<Barrier>(data);
    }
    EnemyActor& AddEnemy(GameEntity& entity, std::shared_ptr<EnemyData> data, GameSimulation&) const override {
        return entity.AddComponent<Enemy>(std::move(data));
    }
    GameComponent& AddProjectile(GameEntity& entity, std::shared_ptr<ProjectileData>, const HeroTargetWrapper&,
                                 GameSimulation&) const override {
        return entity.AddComponent<Still>();
    }
    PropActor& AddProp(GameEntity& entity, const PropData& data, GameSimulation&) const override {
        return entity.AddComponent<Prop>(data);
    }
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

    Enemy* SpawnEnemy(Vec2 position = {}, Fix64 radius = 1) {
        auto data = std::make_shared<EnemyData>();
        data->IsCollidable = true;
        data->Radius = radius;
        return pool_.SpawnEnemy<Enemy>(position, data);
    }
    GameComponent* Shoot() {
        return pool_.SpawnProjectile<GameComponent>(std::make_shared<ProjectileData>(), HeroTargetWrapper());
    }

    StillLife factory_;
    GameSimulation simulation_{Field(), factory_};
    GameEntityPool& pool_ = simulation_.EntityPool();
};

TEST_F(GameEntityPoolTest, HandsOutIdsInOrder) {
    std::vector<int> ids;
    pool_.ForEachEntity([&ids](const GameEntity& entity) { ids.push_back(entity.Id()); });
    EXPECT_THAT(ids, ElementsAre(4160, 4161, 4162, 4163, 4164, 4165, 4166, 4167, 4168, 4169, 4170, 4171));
    EXPECT_EQ(Shoot()->EntityId(), 4172);

    Enemy* first = SpawnEnemy();
    EXPECT_EQ(first->EntityId(), 0);
    pool_.RemoveEnemy(*first);
    pool_.RemoveEnemy(*first);
    for (int id = 1; id < GameEntityPool::EnemyIdsCount; ++id) ASSERT_EQ(SpawnEnemy()->EntityId(), id);
    EXPECT_EQ(SpawnEnemy()->EntityId(), 0) << "comes back only after all others";
    EXPECT_EQ(SpawnEnemy(), nullptr);
    EXPECT_EQ(pool_.TopMaxEnemyCount(), GameEntityPool::EnemyIdsCount);

    const PropData prop;
    for (int i = 0; i < GameEntityPool::PropIdsCount; ++i)
        ASSERT_EQ(pool_.SpawnProp<Prop>({}, prop)->EntityId(), 4096 + i);
    EXPECT_EQ(pool_.SpawnProp<Prop>({}, prop), nullptr);
}

TEST_F(GameEntityPoolTest, ProjectilesOfALongBattleNeverLeaveTheirIds) {
    GameComponent* longest = Shoot();
    for (int i = 0; i < 100000; ++i) {
        GameComponent* projectile = Shoot();
        ASSERT_GE(projectile->EntityId(), GameEntityPool::FirstCountedId);
        ASSERT_NE(projectile->EntityId(), longest->EntityId());
        pool_.RemoveProjectile(*projectile);
        if (i % 100 == 0) pool_.ReleaseRemoved();
    }
}

TEST_F(GameEntityPoolTest, WhoeverLeavesHearsNothingFromTheNextTickOn) {
    Enemy* enemy = SpawnEnemy();
    const Counted<GameEntity> entity = enemy->Entity();
    simulation_.Events().Subscribe<&Enemy::OnState>(enemy);
    const auto publish = [this] { simulation_.Events().Publish(1, OnSimulationStateChangedEvent{}); };
    publish();
    pool_.RemoveEnemy(*enemy);
    publish();
    pool_.ReleaseRemoved();
    publish();
    EXPECT_EQ(enemy->Heard, 2);
    EXPECT_TRUE(pool_.EnemyComponents<Enemy>().empty());
}

TEST_F(GameEntityPoolTest, CollisionsPushEveryOverlappingPairAsIfAllWereCompared) {
    Rng rng(5);
    std::vector<Enemy*> enemies;
    for (int i = 0; i < 300; ++i) {
        const Fix64 radius = i % 50 == 0 ? Fix64(2) : rng.Gen(Fix64(1) / 10, Fix64(1) / 2);
        // Some stand in one column, some far above the field.
        const Fix64 x = i % 10 == 0 ? Fix64(1) : rng.Gen(Fix64(-5) / 2, Fix64(5) / 2);
        enemies.push_back(SpawnEnemy({x, rng.Gen(0, i % 20 == 0 ? 60 : 12)}, radius));
    }

    std::vector<Vec2> expected;
    for (const Enemy* enemy : enemies) expected.push_back(enemy->Position());
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        for (std::size_t j = i + 1; j < enemies.size(); ++j) {
            const Fix64 radiusI = enemies[i]->Radius() * Constants::EnemyCollisionRadiusMult;
            const Fix64 radiusJ = enemies[j]->Radius() * Constants::EnemyCollisionRadiusMult;
            const Fix64 touching = radiusI + radiusJ;
            Vec2 offset = enemies[i]->Position() - enemies[j]->Position();
            if (offset.MagnitudeSqr() >= touching * touching) continue;
            if (offset.x == Fix64(0)) offset.x = Fix64(enemies[i]->Position().x >= Fix64(0) ? 1 : -1) / 100;
            const auto [direction, distance] = offset.NormalizedPair();
            const Vec2 push = direction * (touching - distance) * Fix64::Half;
            expected[i] += push * radiusJ / touching;
            expected[j] += -push * radiusI / touching;
        }
    }
    GamePhysics(pool_).ResolveEnemiesCollision();
    for (std::size_t i = 0; i < enemies.size(); ++i) ASSERT_EQ(enemies[i]->Position(), expected[i]) << i;
}

}  // namespace
}  // namespace battle
