#pragma once

#include <vector>

#include "battle/simulation/core/counted.h"

namespace battle {

class GameBuffsManager;
class GameEntityPool;
class GameSimulation;
class SimulationContext;
struct SimulationData;

/// Sends out the waves and decides when, and for whom, the battle ends.
class IGameReferee {
public:
    virtual ~IGameReferee() = default;

    virtual void StartMatch() = 0;
    virtual void SetTick(int tick) = 0;
    /// True in the tick in which the battle ends; `victory` is the home side's.
    virtual bool ShouldEndMatch(bool& victory) = 0;
    virtual void EndMatch(bool isVictory) = 0;
};

class GameReferee : public IGameReferee {
public:
    explicit GameReferee(GameSimulation& simulation);

    void StartMatch() override;
    void SetTick(int tick) override { tick_ = tick; }
    bool ShouldEndMatch(bool& victory) override;
    void EndMatch(bool isVictory) override;

protected:
    int NumberOfEnemies() const { return numberOfEnemies_; }
    bool IsTimeUp() const { return tick_ >= matchDurationTicks_; }
    const GameEntityPool& EntityPool() const { return entityPool_; }

private:
    void DeployNextWave();

    const SimulationData& data_;
    SimulationContext& context_;
    GameEntityPool& entityPool_;
    GameBuffsManager& buffsManager_;
    int matchDurationTicks_;
    /// The numbers of all waves, ascending.
    std::vector<int> allWaves_;
    int tick_ = 0;
    /// Enemies still to come or alive.
    int numberOfEnemies_ = 0;
    /// The next wave to deploy.
    int currentWaveIndex_ = 0;
};

/// A shooter run is won while its main hero lives.
class GameRefereeShooter final : public GameReferee {
public:
    using GameReferee::GameReferee;

    bool ShouldEndMatch(bool& victory) override;
};

}  // namespace battle
