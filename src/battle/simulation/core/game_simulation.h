#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "battle/simulation/core/debugger_manager.h"
#include "battle/simulation/core/game_buffs_manager.h"
#include "battle/simulation/core/game_entity_pool.h"
#include "battle/simulation/core/game_input_manager.h"
#include "battle/simulation/core/game_physics.h"
#include "battle/simulation/core/game_scheduler.h"
#include "battle/simulation/core/simulation_context.h"
#include "battle/simulation/data/simulation_state.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/math/rng.h"

namespace battle {

class IGameReferee;
struct SimulationData;

/// One battle. It advances by one tick (0.1 s) with every Update, reads no clock, and gives the same events in the
/// same order for the same data and the same inputs.
///
///     GameSimulation simulation(SimulationDataFactory::CreateSimulationData(match));
///     while (simulation.IsRunning()) simulation.Update();
class GameSimulation {
public:
    /// The data must be fresh: a battle changes the stats in it. Throws std::invalid_argument when a skill names
    /// something that doesn't exist.
    explicit GameSimulation(std::shared_ptr<battle::SimulationData> data, DebuggerManager debugger = {});
    ~GameSimulation();
    GameSimulation(const GameSimulation&) = delete;
    GameSimulation& operator=(const GameSimulation&) = delete;

    /// Runs one tick; once the battle has ended it only clears the events of the last one.
    void Update();

    /// Player inputs act at the start of the next tick.
    void InputUltimate(int16_t heroId, Team team = Team::Home);
    void InputBuffSelection(int buffIndex, std::string buffTargetKey, Team team = Team::Home);
    /// Puts every hero this far to the right of where it started, at once. Isn't recorded.
    void InputMoveShooterHero(Fix64 displacementX);

    bool IsRunning() const { return isRunning_; }
    SimulationState State() const { return state_; }
    /// 0 before the first Update, 1 after it.
    int Tick() const { return tick_; }
    /// Seconds.
    int MatchDuration() const;

    SimulationContext& Context() { return context_; }
    const SimulationContext& Context() const { return context_; }
    EventPool& Events() { return context_.EventsPool(); }
    battle::SimulationData& SimulationData() const { return *data_; }
    DebuggerManager& Debugger() { return debugger_; }
    battle::Rng& Rng() { return rng_; }
    GameEntityPool& EntityPool() { return entityPool_; }
    GameInputManager& InputManager() { return inputManager_; }
    GameBuffsManager& BuffsManager() { return buffsManager_; }
    const ComponentList<HeroComponent>& Heroes() const { return context_.Heroes(); }

    /// Calls `visit(entityId, hash)` for every entity, and once with -1 for the state that belongs to none.
    template <class Visit>
    void VisitStateHashes(Visit&& visit) const {
        visit(GameEntity::UndefinedId, GlobalStateHash());
        entityPool_.ForEachEntity([&](const GameEntity& entity) { visit(entity.Id(), EntityStateHash(entity)); });
    }

private:
    void UpdateTick();
    void SetState(SimulationState state);
    uint64_t GlobalStateHash() const;
    static uint64_t EntityStateHash(const GameEntity& entity);

    SimulationState state_ = SimulationState::None;
    int tick_ = 0;
    int tickReal_ = 0;
    bool isRunning_ = true;

    std::shared_ptr<battle::SimulationData> data_;
    DebuggerManager debugger_;
    SimulationContext context_;
    GameScheduler scheduler_;
    GameInputManager inputManager_;
    battle::Rng rng_;
    GameEntityPool entityPool_;
    GamePhysics physics_;
    GameBuffsManager buffsManager_;
    std::unique_ptr<IGameReferee> referee_;
};

}  // namespace battle
