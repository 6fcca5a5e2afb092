#pragma once

#include "engine/motion/particle_effect.h"
#include "engine/render/mesh.h"
#include "engine/ui/graphic.h"
#include "engine/world/world_graphic.h"

namespace engine {

// An effect on a canvas. One unit of its design is as long as the rectangle is high. The live particles of emitters
// that don't follow their node are in the interface's space.
class Particles final : public Graphic, public ParticleEffect {
public:
    Particles() { SetTouchable(false); }

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void BuildMesh(Mesh&) override {}
    void Rebuild() override;
    void DrawMeshes(DrawList& list, Color tint) override;

private:
    Transform Unit() const;

    std::vector<Mesh> meshes_;
    Subscription motion_;
};

// An effect in the game's world, turned towards the camera.
class WorldParticles final : public WorldGraphic, public ParticleEffect {
public:
    // Up is where its own node's rotation has it, however those above the node are turned or mirrored.
    void SetUpright(bool upright) { upright_ = upright; }

    void OnEnabled() override;
    void OnDisabled() override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    Transform Source() const;

    bool upright_ = false;
    Subscription motion_;
};

}  // namespace engine
