#pragma once

#include <memory>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/motion/particle_design.h"

namespace engine {

class Mesh;

struct Particle {
    Vec3 position;
    Vec3 velocity;   // a second
    float life = 1;  // seconds from its beginning to its end
    float remaining = 1;
    float size = 1;
    float turn = 0;  // degrees
    float spin = 0;  // degrees a second
    Color color;
};

// The particles of one emitter.
class ParticleSystem {
public:
    explicit ParticleSystem(const EmitterDesign& design);

    void Play();
    void StopEmitting() { emitting_ = false; }
    void Clear() { particles_.clear(); }
    bool IsPlaying() const { return emitting_ || !particles_.empty(); }

    // Place: of the effect in the space that its particles live in.
    void Advance(float seconds, const Transform& place);

    const EmitterDesign& Design() const { return design_; }
    const SpriteRef& Picture() const { return sprite_; }
    void SetPicture(SpriteRef picture) { sprite_ = std::move(picture); }
    // Seconds since it began, its delay not counted, in the current round.
    float Elapsed() const { return elapsed_; }

    // Those that are alive, to be read and changed at will between two frames; taking one out ends it.
    std::vector<Particle>& Live() { return particles_; }
    void SetColor(Color color) { color_ = color; }

    // Adds each particle as a square that lies along the two axes.
    void Build(Mesh& mesh, const Transform& toMesh, Vec3 right, Vec3 up, Color tint) const;

private:
    void Emit(int count, const Transform& place);

    const EmitterDesign& design_;
    SpriteRef sprite_;
    std::vector<Particle> particles_;
    Color color_;
    bool emitting_ = false;
    float delay_ = 0;
    float elapsed_ = 0;
    float owed_ = 0;  // parts of particles that the rate has brought up
};

}  // namespace engine
