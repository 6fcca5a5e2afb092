#pragma once

#include <vector>

#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/data/team.h"

namespace battle {

class BarrierComponent;
class EnemyComponent;
class EnemyPortalComponent;
class HeroComponent;
class HeroShooterComponent;
class ProjectileComponent;
class PropComponent;

/// The components of one kind on the field, in the order in which they entered. Every spawn and removal shows in it at
/// once, so it is never copied.
template <class T>
struct ComponentList : std::vector<T*> {
    ComponentList() = default;
    ComponentList(const ComponentList&) = delete;
};

/// What everybody may see of a running battle: its events, its tick and the components on the field.
class SimulationContext {
public:
    EventPool& EventsPool() { return events_; }
    const EventPool& EventsPool() const { return events_; }

    /// The last tick that ran.
    int Tick = 0;
    int TickReal = 0;

    const ComponentList<HeroComponent>& Heroes() const { return heroes_.All; }
    const ComponentList<EnemyComponent>& Enemies() const { return enemies_.All; }
    const ComponentList<EnemyComponent>& EnemiesHome() const { return enemies_.Home; }
    const ComponentList<EnemyComponent>& EnemiesVisitor() const { return enemies_.Visitors; }
    const ComponentList<ProjectileComponent>& Projectiles() const { return projectiles_; }
    const ComponentList<PropComponent>& Props() const { return props_.All; }
    const ComponentList<BarrierComponent>& Barriers() const { return barriers_; }

private:
    friend class GameEntityPool;

    /// Components of both teams, and the same once more for each team.
    template <class T>
    struct TeamComponents {
        ComponentList<T> All;
        ComponentList<T> Home;
        ComponentList<T> Visitors;

        const ComponentList<T>& Of(Team team) const {
            return team == Team::Both ? All : team == Team::Home ? Home : Visitors;
        }
    };

    EventPool events_;
    TeamComponents<HeroComponent> heroes_;
    ComponentList<HeroShooterComponent> shooterHeroes_;
    TeamComponents<EnemyComponent> enemies_;
    TeamComponents<PropComponent> props_;
    ComponentList<EnemyPortalComponent> enemyPortals_;
    ComponentList<ProjectileComponent> projectiles_;
    ComponentList<BarrierComponent> barriers_;
};

}  // namespace battle
