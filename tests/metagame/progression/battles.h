#pragma once

#include <optional>
#include <utility>

#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "metagame/progression/match/match_report.h"

namespace testing {

// Plays a battle to its end as an eager player would: ultimates as soon as they are there, always the first buff.
// What else the player does before each tick is up to the caller.
inline metagame::MatchReport Play(battle::Match& match, void (*eachTick)(battle::GameSimulation&) = nullptr) {
    battle::GameSimulation simulation(battle::SimulationDataFactory::CreateSimulationData(match));
    std::optional<battle::OnMatchEndEvent> end;
    simulation.Events().Subscribe<battle::OnMatchEndEvent>([&](const auto& event) { end = event; });
    std::optional<battle::BuffData> buff;
    simulation.Events().Subscribe<battle::OnWaitBuffSelectionEvent>([&](const auto& event) { buff = event.Buff1; });
    while (simulation.IsRunning()) {
        if (simulation.Tick() % 50 == 49) {
            for (const auto* hero : simulation.Heroes()) simulation.InputUltimate(hero->EntityId());
        }
        if (const auto chosen = std::exchange(buff, {}))
            simulation.InputBuffSelection(chosen->Index, chosen->TargetKey);
        if (eachTick) eachTick(simulation);
        simulation.Update();
    }
    return metagame::MatchReport::FromBattle(match, simulation, end.value());
}

}  // namespace testing
