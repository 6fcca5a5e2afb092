/*
 * Drives one battle tick by tick. Update clears the previous events and releases removed entities,
 * then the scheduler, the inputs and the referee take their turn before the entities move through
 * their three update phases. Events are dropped at the start of the next Update, so a reader has
 * to fetch them between two calls.
 */
#include "battle/simulation/core/game_simulation.h"

#include <utility>

#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/game_referee.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/match_events.h"

namespace battle {

// Members are built in the order of the header, so data_ takes over the pointer first and
// inputManager_ and rng_ read it through the member; the parameter is empty by then.
GameSimulation::GameSimulation(std::shared_ptr<battle::SimulationData> data, DebuggerManager debugger)
    : data_(std::move(data)),
      debugger_(debugger),
      inputManager_(*this, data_->InputsData),
      rng_(data_->Seed),
      entityPool_(*this),
      physics_(entityPool_),
      buffsManager_(*this) {
    // In this order, which decides ids and random numbers.
    entityPool_.SpawnInitialEntities();
    buffsManager_.ApplyInitialBuffs();
    if (data_->SimulationType == SimulationType::Shooter) {
        referee_ = std::make_unique<GameRefereeShooter>(*this);
    } else {
        referee_ = std::make_unique<GameReferee>(*this);
    }
}

// Defined here because the header only forward-declares IGameReferee, and unique_ptr needs the
// full type to delete it.
GameSimulation::~GameSimulation() = default;

void GameSimulation::Update() {
    context_.EventsPool().ClearEvents();
    entityPool_.ReleaseRemoved();
    UpdateTick();
    // Copied after the tick, so code that runs inside UpdateTick still sees the previous number in
    // the context.
    context_.Tick = tick_;
    context_.TickReal = tickReal_;
}

void GameSimulation::UpdateTick() {
    if (!isRunning_) return;
    ++tick_;
    ++tickReal_;
    scheduler_.SetTick(tick_);
    inputManager_.SetTick(tick_);
    referee_->SetTick(tick_);
    if (state_ == SimulationState::None) {
        SetState(SimulationState::Running);
        referee_->StartMatch();
    }
    bool victory = false;
    if (referee_->ShouldEndMatch(victory)) {
        // Stops later ticks only: the rest of this one still runs, including the entity updates
        // below.
        isRunning_ = false;
        SetState(SimulationState::Ended);
        // No later tick will run what is queued, so all of it runs now, whatever its tick.
        scheduler_.RunRemainingCallbacks();
        referee_->EndMatch(victory);
    }
    entityPool_.PreGameUpdate(tick_, tickReal_);
    entityPool_.GameUpdate(tick_, tickReal_);
    physics_.ResolveEnemiesCollision();
    entityPool_.EnemyIndex().Invalidate();
    entityPool_.PostGameUpdate(tick_, tickReal_);
}

void GameSimulation::SetState(SimulationState state) {
    if (state == state_) return;
    state_ = state;
    context_.EventsPool().Publish(tick_, OnSimulationStateChangedEvent{state});
}

void GameSimulation::InputUltimate(int16_t heroId, Team team) {
    inputManager_.AddInput(std::make_unique<UltimateGameInput>(GameInputType::AttackUltimate, tick_ + 1, heroId), team);
}

void GameSimulation::InputBuffSelection(int buffIndex, std::string buffTargetKey, Team team) {
    inputManager_.AddInput(std::make_unique<BuffSelectionGameInput>(tick_ + 1, buffIndex, std::move(buffTargetKey)),
                           team);
}

void GameSimulation::InputMoveShooterHero(Fix64 displacementX) {
    for (HeroComponent* hero : Heroes()) {
        // Measured from the initial position, so calls don't add up: 2 and then 3 leaves the hero
        // at 3.
        hero->SetPosition(hero->HeroData().InitialPosition + Vec2{displacementX, 0});
    }
}

int GameSimulation::MatchDuration() const {
    return data_->MatchDuration;
}

uint64_t GameSimulation::GlobalStateHash() const {
    StateHash hash;
    hash.Add(tick_, state_, rng_.CurrentValue());
    return hash.Value();
}

uint64_t GameSimulation::EntityStateHash(const GameEntity& entity) {
    StateHash hash;
    entity.HashState(hash);
    return hash.Value();
}

}  // namespace battle
