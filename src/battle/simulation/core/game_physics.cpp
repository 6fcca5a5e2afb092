#include "battle/simulation/core/game_physics.h"

#include "battle/simulation/core/actors.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_entity_pool.h"

namespace battle {

void GamePhysics::ResolveEnemiesCollision() {
    const auto enemies = entityPool_.EnemyComponents<EnemyActor>();
    for (EnemyActor* enemy : enemies) {
        if (enemy->EnemyData().IsCollidable) enemy->ClearCollisionResolutionForce();
    }
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        EnemyActor& a = *enemies[i];
        if (!a.EnemyData().IsCollidable) continue;
        for (std::size_t j = i + 1; j < enemies.size(); ++j) {
            EnemyActor& b = *enemies[j];
            if (b.EnemyData().IsCollidable && a.Team() == b.Team()) Push(a, b);
        }
    }
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        if (enemies[i]->EnemyData().IsCollidable) enemies[i]->ApplyCollisionResolutionForce();
    }
}

void GamePhysics::Push(EnemyActor& a, EnemyActor& b) {
    const Fix64 radiusA = a.Radius() * Constants::EnemyCollisionRadiusMult;
    const Fix64 radiusB = b.Radius() * Constants::EnemyCollisionRadiusMult;
    const Fix64 touching = radiusA + radiusB;
    Vec2 offset = a.Position() - b.Position();
    if (offset.MagnitudeSqr() >= touching * touching) return;
    if (offset.x == Fix64::Zero) {
        // Enemies in one column are pushed apart sideways.
        offset += (a.Position().x >= Fix64::Zero ? Vec2::Right : Vec2::Left) * Constants::EnemyCollisionXMinThreshold;
    }
    const auto [direction, distance] = offset.NormalizedPair();
    const Vec2 push = direction * (touching - distance) * Constants::EnemyCollisionConvergence;
    // The smaller one moves further.
    a.AddCollisionResolutionForce(push * radiusB / touching);
    b.AddCollisionResolutionForce(-push * radiusA / touching);
}

}  // namespace battle
