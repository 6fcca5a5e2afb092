#pragma once

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

#include "battle/components/enemies/enemy_component.h"
#include "battle/components/props/prop_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/field_data.h"

namespace battle {

/// Where a sensible player stands: under the enemy that is about to arrive, else under the prop that is worth most,
/// and never in the way of one that hurts.
inline double ChooseLane(const SimulationContext& field) {
    double best = 0, bestScore = -1e9;
    for (const double lane : {0.0, -0.5, 0.5, -1.0, 1.0}) {
        double score = 0;
        for (const EnemyComponent* enemy : field.Enemies()) {
            const double x = enemy->Position().x.ToFloat(), y = std::max(enemy->Position().y.ToFloat(), 0.0f);
            if (enemy->IsAlive() && std::abs(x - lane) < 0.4) score += 8 / std::pow(y + 0.5, 3);
        }
        for (const PropComponent* prop : field.Props()) {
            const double x = prop->Position().x.ToFloat(), y = prop->Position().y.ToFloat();
            const auto hp = static_cast<double>(prop->HP().Hp);
            const bool isBarrel = prop->PropData().PropType == PropType::Barrel;
            if (y < -0.5 || std::abs(x - lane) > 0.7 || (isBarrel && hp <= 0)) continue;
            if (y < 0.7 && (isBarrel || hp < 0))
                score -= 1000;
            else if (x == lane)
                score += 30 / (y + 1) / (y + 1) / (1 + std::max(isBarrel ? hp : -hp, 0.0) / 30);
        }
        if (score > bestScore) std::tie(best, bestScore) = std::pair(lane, score);
    }
    return best;
}

/// Moves the runners there; once a tick.
inline void Steer(GameSimulation& run) {
    run.InputMoveShooterHero(Fix64::FromFloat(static_cast<float>(ChooseLane(run.Context()))));
}

}  // namespace battle
