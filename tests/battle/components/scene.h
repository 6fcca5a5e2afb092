#pragma once

#include <deque>
#include <memory>
#include <utility>
#include <vector>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/enemies/enemy_portal_component.h"
#include "battle/components/enemies/enemy_spawning.h"
#include "battle/components/field/barrier_component.h"
#include "battle/components/heroes/hero_attack_component.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/components/props/prop_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/attack_chain.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/events/prop_events.h"
#include "battle/simulation/events/skill_events.h"

namespace battle::test {

/// Shoots straight at the lowest enemy on the field and ends with its first hit.
inline AttackBlockData Shot() {
    AttackBlockData block;
    block.Duration = 10;
    block.ProjectileSpeed = 1;
    block.DamageMult = block.CritChanceMult = block.CritMultiplierMult = block.PenetrationDecayMult = 1;
    block.Shape = AttackShapeType::Circle;
    block.ShapeValue = Fix64::Half;
    block.OriginType = AttackOriginType::Hero;
    block.TargetType = AttackTargetType::ClosestWall;
    block.RangeType = AttackRangeType::FullScreen;
    block.MovementType = AttackMovementType::Ballistic;
    block.CollisionType = AttackCollisionType::Single;
    block.FeedbackKey = "shot";
    block.EndTrigger = AttackEndTriggerType::OnFirstCollision;
    return block;
}

/// Hits everything within half a unit of the lowest enemy, once.
inline AttackBlockData Burst() {
    AttackBlockData block = Shot();
    block.OriginType = AttackOriginType::Target;
    block.MovementType = AttackMovementType::Static;
    block.ShapeValue = 1;
    block.Penetration = -1;
    block.EndTrigger = AttackEndTriggerType::OnFirstCycle;
    block.FeedbackKey = "burst";
    return block;
}

/// A small battlefield put together by hand. Enemies come only when a test sends them, so the match goes on until its
/// time is up.
class Scene {
public:
    Scene() {
        Data->Seed = 1;
        Data->MatchDuration = 1000;
        for (const Vec2 portal : Constants::GetEnemyPortals()) Data->EnemyPortalsData.emplace_back(portal, Samples());
        Data->BarriersData.push_back({Team::Home, 500, Constants::BarrierPosition});
        // Enemies that are still to come keep the match going.
        Data->EnemyPortalsData[0].NumberOfEnemies = 1000000;
    }

    /// 100 hit points, walks down one unit a second, hits for 10 every second at a distance of half a unit.
    static std::shared_ptr<EnemyData> Enemy(int64_t hp = 100) {
        auto enemy = std::make_shared<EnemyData>();
        enemy->Id = "enemy";
        enemy->Radius = Fix64::Half;
        enemy->Scale = 1;
        enemy->Stats = EnemyStats(hp, hp, {10, 1, 1, Fix64::Half});
        return enemy;
    }

    /// 100 hit points, 10 damage, one attack a second, no critical hits; its ultimate is the same attack.
    HeroData& AddHero(int slot, std::vector<AttackBlockData> blocks = {Shot()}) {
        auto hero = std::make_shared<HeroData>();
        hero->HeroKey = "hero";
        hero->Faction = "nature";
        hero->SlotIndex = slot;
        hero->FactionBonus = FactionBonus;
        const Fix64 stats[HeroStats::ValuesCount] = {100, 10, 1, 10, 0, 2, 1, Fix64::Half};
        hero->Stats = std::make_shared<HeroStats>(stats);
        hero->InitialPosition = Constants::GetHeroSlots()[static_cast<std::size_t>(slot)];
        hero->Range = hero->HalfRange = std::make_shared<TileRange>(hero->InitialPosition, BitmaskBig());
        std::vector<int> steps;
        for (std::size_t i = 0; i < blocks.size(); ++i) steps.push_back(static_cast<int>(i));
        const auto shared = std::make_shared<const std::vector<AttackBlockData>>(std::move(blocks));
        hero->AutoAttackChain = std::make_shared<AttackChain>(steps, shared);
        hero->UltimateChain = std::make_shared<AttackChain>(steps, shared);
        Data->HeroesData.push_back(hero);
        return *hero;
    }

    /// The same, but it attacks only once, in tick 11.
    HeroData& AddHeroWithOneAttack(int slot, std::vector<AttackBlockData> blocks) {
        HeroData& hero = AddHero(slot, std::move(blocks));
        hero.Stats->AttacksPerSec = Fix64Modifiable(Fix64(1) / 1000);
        return hero;
    }

    void SetSkills(HeroData& hero, std::vector<SkillData> skills) {
        hero.HeroSkills = skills_.emplace_back(std::move(skills));
    }

    GameSimulation& Simulation() {
        if (!simulation_) simulation_ = std::make_unique<GameSimulation>(Data);
        return *simulation_;
    }
    GameEntityPool& Pool() { return Simulation().EntityPool(); }
    HeroComponent& Hero(std::size_t index = 0) { return *Pool().HeroesComponents()[index]; }
    BarrierComponent& Barrier() { return *Pool().GetBarrierComponentByTeam(Team::Home); }

    /// An enemy that can be hit at once. It stays in memory after its death.
    EnemyComponent& Send(Vec2 position, std::shared_ptr<EnemyData> data = Enemy()) {
        SpawnEnemy(Simulation(), 4160, Simulation().Tick(), position, std::move(data));
        const auto& enemies = Pool().EnemyComponents();
        EnemyComponent& enemy = *enemies[enemies.size() - 1];
        enemy.SetIsInvincible(false);
        sent_.emplace_back(&enemy);
        return enemy;
    }

    void RunTo(int tick) {
        while (Simulation().Tick() < tick && Simulation().IsRunning()) {
            Simulation().Update();
            const auto& events = Simulation().Events().Events();
            events_.insert(events_.end(), events.begin(), events.end());
        }
    }

    /// All records of a type that ticks have published.
    template <class E>
    std::vector<E> All() const {
        std::vector<E> found;
        for (const EventWrapper& event : events_) {
            if (const E* record = event.As<E>()) found.push_back(*record);
        }
        return found;
    }
    template <class E>
    std::vector<int> TicksOf() const {
        std::vector<int> ticks;
        for (const EventWrapper& event : events_) {
            if (event.As<E>()) ticks.push_back(static_cast<int>(event.Tick));
        }
        return ticks;
    }

    std::shared_ptr<SimulationData> Data = std::make_shared<SimulationData>();

private:
    using Samples = std::vector<EnemySampleData>;
    static constexpr Fix64 FactionBonus[] = {1};

    std::deque<std::vector<SkillData>> skills_;
    std::unique_ptr<GameSimulation> simulation_;
    std::vector<EventWrapper> events_;
    std::vector<ComponentRef<EnemyComponent>> sent_;
};

}  // namespace battle::test
