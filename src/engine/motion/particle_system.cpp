/*
 * Simulates the particles of one emitter and turns them into quads. Play resets the clock, Advance
 * first moves and retires the living particles and then gives birth to new ones through Emit, and
 * Build writes those alive into a mesh without changing them. Design values are read by reference
 * on each call, so the design must outlive the system. Quality lowers how many particles are born,
 * not how they move.
 */
#include "engine/motion/particle_system.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/assets/assets.h"
#include "engine/core/quality.h"
#include "engine/core/random.h"
#include "engine/render/mesh.h"
#include "engine/render/sprite.h"

namespace engine {
namespace {

constexpr float Radians = std::numbers::pi_v<float> / 180;

float Pick(const Spread& spread) {
    return Chance().Range(spread.low, spread.high);
}

// The share of an effect's particles that the device is asked to show.
float Density() {
    // Each step below the best quality takes away 15 percent: two steps below gives 0.7.
    return 1 - 0.15f * static_cast<float>(BestQuality - QualityLevel());
}

}  // namespace

// Without assets the sprite stays empty, and Build then adds nothing until SetPicture supplies
// one.
ParticleSystem::ParticleSystem(const EmitterDesign& design) : design_(design) {
    if (Assets::Exists()) sprite_ = Assets::Current().GetSprite(design.sprite);
    particles_.reserve(static_cast<std::size_t>(std::max(0, design.limit)));
}

void ParticleSystem::Play() {
    emitting_ = true;
    delay_ = design_.delay;
    elapsed_ = 0;
    owed_ = 0;
}

void ParticleSystem::Advance(float seconds, const Transform& place) {
    // Kept at 0 or above, as a long step would otherwise turn the velocity round: drag 2 over 0.6
    // seconds would give -0.2.
    const float keeps = std::max(0.0f, 1 - design_.drag * seconds);
    const Vec3 pull = place.Direction(Vec3(design_.gravity)) * seconds;
    for (Particle& particle : particles_) {
        particle.remaining -= seconds;
        particle.velocity = (particle.velocity + pull) * keeps;
        particle.position += particle.velocity * seconds;
        particle.turn += particle.spin * seconds;
    }
    // The dead go before the emission below, so that their places under the limit are free again
    // in the same step.
    std::erase_if(particles_, [](const Particle& particle) { return particle.remaining <= 0; });

    if (!emitting_) return;
    if (delay_ > 0) {
        delay_ -= seconds;
        if (delay_ > 0) return;
        // Only what is left after the delay counts: 0.2 of delay in a step of 0.3 leaves 0.1
        // second to emit in.
        seconds = -delay_;
    }
    // The first moment belongs to the first step: a burst at 0 is seen at once.
    float from = elapsed_ == 0 ? -1 : elapsed_;
    elapsed_ += seconds;
    const float density = Density();
    while (true) {
        const float until = std::min(elapsed_, design_.duration);
        for (const auto& [time, count] : design_.bursts) {
            // A burst belongs to the step with from < time <= until, so two steps that meet at its
            // time fire it once.
            if (time <= from || time > until) continue;
            // Never none at all: some effects are a single flash.
            Emit(static_cast<int>(std::ceil(static_cast<float>(count) * density)), place);
        }
        // Fractions are carried over: 2.5 owed emits 2 and leaves 0.5 for the next step. Whole
        // particles that find no room are dropped, not owed.
        owed_ += density * design_.rate * std::max(0.0f, until - std::max(0.0f, from));
        Emit(static_cast<int>(owed_), place);
        owed_ -= std::floor(owed_);
        if (elapsed_ < design_.duration) return;
        if (!design_.loop || design_.duration <= 0) {
            emitting_ = false;
            return;
        }
        // On with the next round; after a long pause only one is made up for.
        elapsed_ = std::min(elapsed_ - design_.duration, design_.duration);
        // Bursts at 0 fire again in the new round. If the step ended exactly on the duration, the
        // return below leaves that to the next step, which starts from an elapsed time of 0.
        from = -1;
        if (elapsed_ <= 0) return;
    }
}

void ParticleSystem::Emit(int count, const Transform& place) {
    const int room = design_.limit - static_cast<int>(particles_.size());
    for (int i = 0; i < std::min(count, room); ++i) {
        Particle particle;
        const float angle = Pick(design_.direction) * Radians;
        const Vec3 direction(std::cos(angle), std::sin(angle));
        Vec3 start = direction * design_.ring;
        start += Vec3(Chance().Range(-0.5f, 0.5f) * design_.area.x, Chance().Range(-0.5f, 0.5f) * design_.area.y);
        particle.position = place.Point(start);
        particle.velocity = place.Direction(direction * Pick(design_.speed));
        // Build divides by life, so it must never be 0.
        particle.life = particle.remaining = std::max(0.01f, Pick(design_.life));
        particle.size = Pick(design_.size) * place.yAxis.Length();
        particle.turn = Pick(design_.turn);
        particle.spin = Pick(design_.spin);
        const auto colors = static_cast<int>(design_.colors.size());
        particle.color = design_.colors[static_cast<std::size_t>(Chance().Whole(0, colors))] * color_;
        particles_.push_back(particle);
    }
}

void ParticleSystem::Build(Mesh& mesh, const Transform& toMesh, Vec3 right, Vec3 up, Color tint) const {
    if (!sprite_) return;
    const Rect& uv = sprite_->uv;
    // A particle's size is its height; the width follows the sprite, so 64 by 32 gives a stretch
    // of 2.
    const float stretch = sprite_->size.y > 0 ? sprite_->size.x / sprite_->size.y : 1;
    for (const Particle& particle : particles_) {
        const float age = 1 - particle.remaining / particle.life;
        const float size = particle.size / 2 * (design_.scale.Empty() ? 1 : design_.scale.At(age));
        Color color = particle.color * tint;
        if (!design_.alpha.Empty()) color.a *= design_.alpha.At(age);
        if (color.a <= 0 || size <= 0) continue;
        const float flight = std::atan2(Dot(particle.velocity, up), Dot(particle.velocity, right));
        // An aiming particle has the picture's upper side ahead: flight straight along up is 90
        // degrees and needs no turn, hence the 90 taken off.
        const float angle = particle.turn * Radians + (design_.aims ? flight - 90 * Radians : 0);
        const Vec3 across = (right * std::cos(angle) + up * std::sin(angle)) * size * stretch;
        const Vec3 along = (up * std::cos(angle) - right * std::sin(angle)) * size;
        const Vec3 middle = particle.position;
        const Vec3 corners[4] = {middle - across - along, middle - across + along, middle + across + along,
                                 middle + across - along};
        const Vec2 places[4] = {uv.Min(), {uv.x, uv.Max().y}, uv.Max(), {uv.Max().x, uv.y}};
        Vertex vertices[4];
        for (int i = 0; i < 4; ++i) {
            vertices[i].position = toMesh.Point(corners[i]);
            vertices[i].color = Color32(color);
            vertices[i].uv0 = {places[i].x, places[i].y};
        }
        mesh.AddQuad(vertices);
    }
}

}  // namespace engine
