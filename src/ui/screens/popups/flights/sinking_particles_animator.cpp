/*
 * Flies a handful of small pictures from one point to another. DoPlay creates them all at once,
 * each with a later birth than the one before, and hands RunFor a step that moves them through
 * Steer, drops the finished ones and reports each with ElementReached. The step and the closing
 * callback share one list, so the latter destroys just the nodes that are still in it.
 */
#include "ui/screens/popups/flights/sinking_particles_animator.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <vector>

#include "engine/core/random.h"
#include "engine/views/element.h"

namespace ui {

namespace {

// The share of its burst that a particle has behind it at that part of its life.
float BurstShare(float age) {
    // Eases out as a cubic and is done at 0.35 of the life: at age 0.175 half is left, which gives
    // 1 - 0.125 = 0.875.
    const float left = 1 - std::min(age / 0.35f, 1.0f);
    return 1 - left * left * left;
}

}  // namespace

ELEMENT(SinkingParticlesAnimator, RewardAnimation, count, emissionTime, particleSize, scatter, SetTexture)

void SinkingParticlesAnimator::DoPlay(Vec2 origin, Vec2 destiny) {
    const auto particles = std::make_shared<std::vector<Particle>>();
    for (int i = 0; i < count; ++i)
        particles->push_back(Emit(origin, emissionTime * static_cast<float>(i) / static_cast<float>(count)));
    RunFor(
        Duration(),
        [=, this](float time) {
            std::erase_if(*particles, [&](Particle& particle) {
                if (Steer(particle, destiny, time)) return false;
                particle.node->Destroy();
                // A particle whose life ran out on the way is reported as well, not only one that
                // arrived.
                ElementReached();
                return true;
            });
            return !particles->empty();
        },
        [particles] {
            for (const Particle& particle : *particles) particle.node->Destroy();
        });
}

SinkingParticlesAnimator::Particle SinkingParticlesAnimator::Emit(Vec2 origin, float birth) {
    Node& node = Owner().AddChild("particle");
    RectTransform::Of(node).Pin(Anchor::Center);
    RectTransform::Of(node).SetSize({particleSize, particleSize});
    Picture& picture = node.Add<Picture>();
    picture.SetSprite(texture_);
    picture.SetTouchable(false);
    node.SetScale({0, 0, 1});

    const float angle = Chance().Range(0, 2 * std::numbers::pi_v<float>);
    const Vec2 burst = Vec2{std::cos(angle), std::sin(angle)} * (scatter * Chance().Range(0.35f, 1));
    return {.node = &node, .position = origin, .burst = burst, .birth = birth};
}

bool SinkingParticlesAnimator::Steer(Particle& particle, Vec2 destiny, float time) {
    const float age = (time - particle.birth) / lifeTime;
    // Not born yet: it stays in the list, still at the zero scale that Emit gave it.
    if (age <= 0) return true;
    const float before = std::exchange(particle.age, age);
    // Only the burst gained since the last step is added, because the pull towards the destination
    // moves the same position.
    particle.position = particle.position + particle.burst * (BurstShare(age) - BurstShare(before));

    const Vec2 way = destiny - particle.position;
    const float distance = way.Length(), step = maxSpeed * speedOverLifetime.At(age) * (age - before) * lifeTime;
    // Testing before the move keeps the particle from overshooting, and keeps zero out of the
    // division below, as long as neither step nor dieDistance is negative.
    if (age > 1 || distance - step <= dieDistance) return false;
    particle.position = particle.position + way * (step / distance);

    const float scale = BurstShare(age * 2);
    particle.node->SetPosition(Vec3(particle.position));
    particle.node->SetScale({scale, scale, 1});
    return true;
}

}  // namespace ui
