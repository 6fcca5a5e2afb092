/*
 * Deploys the waves one after another and decides when the match is over and who won. Events
 * subscribed to in the constructor keep the count of enemies still to beat and start the following
 * waves; StartMatch starts the first. ShouldEndMatch only judges, while EndMatch gathers the
 * result from the pool and publishes it. The shooter variant replaces just the judging.
 */
#include "battle/simulation/core/game_referee.h"

#include <algorithm>

#include "battle/components/enemies/enemy_portal_component.h"
#include "battle/components/field/barrier_component.h"
#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/components/heroes/hero_statistics_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/enemy_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/match_events.h"

namespace battle {

GameReferee::GameReferee(GameSimulation& simulation)
    : data_(simulation.SimulationData()),
      context_(simulation.Context()),
      entityPool_(simulation.EntityPool()),
      buffsManager_(simulation.BuffsManager()),
      matchDurationTicks_((Fix64(data_.MatchDuration) * Constants::TicksPerSec).ToInt()) {
    for (const EnemyPortalData& portal : data_.EnemyPortalsData) {
        numberOfEnemies_ += portal.NumberOfEnemies;
        for (const EnemySampleData& sample : portal.Samples) allWaves_.push_back(sample.Wave);
    }
    for (const HeroTargetSpawnData& spawn : data_.HeroTargetSpawnsData) {
        if (std::ranges::find(data_.EnemiesData, spawn.TargetKey, &EnemyData::Id) != data_.EnemiesData.end()) {
            ++numberOfEnemies_;
        }
    }
    // Several portals can share a wave, which is still deployed only once: 2, 1, 2 becomes 1, 2.
    std::ranges::sort(allWaves_);
    allWaves_.erase(std::ranges::unique(allWaves_).begin(), allWaves_.end());

    EventPool& events = context_.EventsPool();
    // The listeners hold this object's address, so it must neither move nor go away while they are
    // subscribed.
    events.Subscribe<OnEnemyRemovedEvent>([this](const OnEnemyRemovedEvent&) {
        --numberOfEnemies_;
        // numberOfEnemies_ also counts enemies yet to spawn, so whether the field is empty is
        // asked of the pool.
        if (entityPool_.EnemyCount() == 0 && !data_.IsContinuousWavesEnabled) DeployNextWave();
    });
    events.Subscribe<OnEnemyPortalFinishWaveEvent>([this](const OnEnemyPortalFinishWaveEvent&) {
        if (data_.IsContinuousWavesEnabled) DeployNextWave();
    });
    events.Subscribe<OnEnemyDynamicSpawnedEvent>([this](const OnEnemyDynamicSpawnedEvent&) { ++numberOfEnemies_; });
}

void GameReferee::StartMatch() {
    DeployNextWave();
}

void GameReferee::DeployNextWave() {
    const auto wavesCount = static_cast<int>(allWaves_.size());
    if (currentWaveIndex_ >= wavesCount) return;
    const auto& portals = entityPool_.EnemyPortals();
    for (const EnemyPortalComponent* portal : portals) {
        // One busy portal holds back the wave for all; the index stays, so a later call tries the
        // same wave again.
        if (portal->IsDeployingWave()) return;
    }

    EventPool& events = context_.EventsPool();
    if (data_.IsBuffsInputEnabled) {
        std::vector<BuffData> offers = buffsManager_.GetNextBuffs(wavesCount == currentWaveIndex_ + 1);
        if (!offers.empty()) {
            BuffData none;
            none.Index = -1;
            offers.resize(3, none);
            events.Publish(tick_, OnWaitBuffSelectionEvent{currentWaveIndex_, wavesCount, std::move(offers[0]),
                                                           std::move(offers[1]), std::move(offers[2])});
        }
    }
    events.Publish(tick_, OnWaveDeployedEvent{currentWaveIndex_, wavesCount});
    // Portals are told the wave's number, not its place in the list: with waves 2 and 5, index 1
    // deploys wave 5.
    const int wave = allWaves_[static_cast<std::size_t>(currentWaveIndex_++)];
    for (EnemyPortalComponent* portal : portals) portal->DeployWave(wave);
}

bool GameReferee::ShouldEndMatch(bool& victory) {
    const auto* home = entityPool_.GetBarrierComponentByTeam(Team::Home);
    const auto* visitor = entityPool_.GetBarrierComponentByTeam(Team::Visitor);
    // With another side on the field only its barrier counts, without one only its enemies do.
    const bool isBeaten = data_.IsVisitorsEnabled ? !visitor || visitor->Hp() < 1 : numberOfEnemies_ < 1;

    victory = false;
    // Asked first, so that the home team loses when both barriers have fallen by the same check.
    if (!home || home->Hp() < 1) return true;
    if (isBeaten) {
        victory = true;
        return true;
    }
    if (!IsTimeUp()) return false;
    // Equal shares of health are a defeat, as is running out of time without visitors. The
    // visitor's barrier exists here, since a missing one has already ended the match above.
    victory = data_.IsVisitorsEnabled && home->HpPercent() > visitor->HpPercent();
    return true;
}

void GameReferee::EndMatch(bool isVictory) {
    OnMatchEndEvent result;
    result.HomeVictory = isVictory;
    // The index already points at the next wave: after the first deployment it is 1, and the
    // result says 0.
    result.WaveIndex = currentWaveIndex_ - 1;
    const auto& heroes = entityPool_.HeroesComponents();
    for (const HeroComponent* hero : heroes) {
        const HeroDamage* damage = hero->Damage();
        if (!damage) continue;
        const bool isHome = hero->Team() == Team::Home;
        (isHome ? result.HomeStatistics : result.VisitorStatistics)[std::string(hero->HeroData().HeroKey)] +=
            damage->Total;
        (isHome ? result.TotalDamageHome : result.TotalDamageVisitor) += damage->Total;
        result.TotalDamageOnBoss += damage->OnBosses;
    }
    result.TopMaxEnemyCount = entityPool_.TopMaxEnemyCount();
    result.HeroesCount = static_cast<int>(heroes.size());
    if (const auto* home = entityPool_.GetBarrierComponentByTeam(Team::Home)) {
        result.BaseHPHome = home->Hp();
    }
    if (const auto* visitor = entityPool_.GetBarrierComponentByTeam(Team::Visitor)) {
        result.BaseHPVisitor = visitor->Hp();
    }
    result.FinalTick = tick_;
    context_.EventsPool().Publish(tick_, std::move(result));
    // Only after publishing, or no listener would hear the result. The constructor's own
    // subscriptions end here too.
    context_.EventsPool().ClearListeners();
}

bool GameRefereeShooter::ShouldEndMatch(bool& victory) {
    const auto& heroes = EntityPool().HeroShooterComponents();
    victory = !heroes.empty() && heroes[0]->IsAlive();
    // Unlike in the base class, lasting until time is up wins. While the match goes on, victory is
    // true as well, so it means something only when this returns true.
    return !victory || NumberOfEnemies() <= 0 || IsTimeUp();
}

}  // namespace battle
