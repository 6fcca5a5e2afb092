#pragma once

#include <vector>

#include "battle/simulation/core/component_list.h"
#include "battle/simulation/core/event_bus.h"

namespace battle {

class BarrierComponent;
class EnemyComponent;
class EnemyPortalComponent;
class HeroComponent;
class ProjectileComponent;
class PropComponent;

/// What everybody may see of a running battle: its events, its tick and the components on the field, in the order in
/// which they entered.
class SimulationContext {
public:
    EventPool& EventsPool() { return events_; }
    const EventPool& EventsPool() const { return events_; }

    /// The last tick that ran.
    int Tick = 0;
    int TickReal = 0;

    /// The lists hold the full classes of the components; the core, which doesn't know them, asks for their base
    /// classes instead: Heroes<HeroActor>().
    template <class T = HeroComponent>
    ComponentList<T> Heroes() const {
        return ComponentList<T>(heroes_.All);
    }
    template <class T = EnemyPortalComponent>
    ComponentList<T> EnemyPortals() const {
        return ComponentList<T>(enemyPortals_);
    }
    template <class T = EnemyComponent>
    ComponentList<T> Enemies() const {
        return ComponentList<T>(enemies_.All);
    }
    template <class T = EnemyComponent>
    ComponentList<T> EnemiesHome() const {
        return ComponentList<T>(enemies_.Home);
    }
    template <class T = EnemyComponent>
    ComponentList<T> EnemiesVisitor() const {
        return ComponentList<T>(enemies_.Visitors);
    }
    template <class T = ProjectileComponent>
    ComponentList<T> Projectiles() const {
        return ComponentList<T>(projectiles_);
    }
    template <class T = PropComponent>
    ComponentList<T> Props() const {
        return ComponentList<T>(props_.All);
    }
    template <class T = BarrierComponent>
    ComponentList<T> Barriers() const {
        return ComponentList<T>(barriers_);
    }

private:
    friend class GameEntityPool;

    using Components = std::vector<GameComponent*>;
    /// Components of both teams, and the same once more for each team.
    struct TeamComponents {
        Components All;
        Components Home;
        Components Visitors;
    };

    EventPool events_;
    TeamComponents heroes_;
    Components shooterHeroes_;
    TeamComponents enemies_;
    TeamComponents props_;
    Components enemyPortals_;
    Components projectiles_;
    Components barriers_;
};

}  // namespace battle
