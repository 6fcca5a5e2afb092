/*
 * Connects particle effects to the frame loop and to drawing, once for a canvas and once for the
 * world. Both subscribe to the motion phase, which advances the effect from the node's current
 * transform. The canvas kind keeps one mesh for each system, filled in Rebuild and drawn later by
 * DrawMeshes; the world kind builds its quads anew in each Draw, since they depend on the camera.
 */
#include "engine/motion/particles.h"

#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/scene/node.h"

namespace engine {
namespace {

const Material* Additive() {
    static const auto material = Material::Named("additive");
    return material.get();
}

}  // namespace

Transform Particles::Unit() const {
    // An empty rectangle counts as one unit high, so that the scale never becomes 0.
    const float height = Box().Height() > 0 ? Box().Height() : 1;
    Transform unit = Transform::Of({}, {}, {height, height, height});
    unit.position = Vec3(Box().Area().Center());
    return unit;
}

void Particles::OnEnabled() {
    Graphic::OnEnabled();
    motion_ = FrameLoop::Current().On(Phase::Motion).Subscribe([this] {
        if (Advance(Owner().World() * Unit())) MarkMesh();
    });
    if (PlaysOnEnable()) Play();
}

void Particles::OnDisabled() {
    motion_.Reset();
    Clear();
}

void Particles::Rebuild() {
    // DrawMeshes pairs meshes and systems by index, so there is one mesh for each system, even if
    // it stays empty.
    meshes_.resize(Systems().size());
    const Transform toLocal = Owner().World().Inverse();
    for (std::size_t i = 0; i < meshes_.size(); ++i) {
        const ParticleSystem& system = *Systems()[i];
        meshes_[i].Clear();
        // Particles that follow live in units, the others in the interface's space.
        system.Build(meshes_[i], system.Design().follows ? Unit() : toLocal, {1, 0, 0}, {0, 1, 0}, GetColor());
    }
}

void Particles::DrawMeshes(DrawList& list, Color tint) {
    for (std::size_t i = 0; i < meshes_.size(); ++i) {
        const ParticleSystem& system = *Systems()[i];
        if (meshes_[i].Empty()) continue;
        // A material set on the effect wins over the emitter's glow.
        const Material* const material = GetMaterial()           ? GetMaterial().get()
                                         : system.Design().glows ? Additive()
                                                                 : nullptr;
        list.Add(meshes_[i], Owner().World(), system.Picture()->texture, material, tint);
    }
}

void WorldParticles::OnEnabled() {
    WorldGraphic::OnEnabled();
    // Kept while it is switched off: pooled effects come and go all the time.
    if (!motion_) {
        motion_ = FrameLoop::Current().On(Phase::Motion).Subscribe([this] {
            // The subscription outlives a disabling, so the state has to be asked each frame.
            if (ActiveAndEnabled()) Advance(Source());
        });
    }
    if (PlaysOnEnable()) Play();
}

void WorldParticles::OnDisabled() {
    WorldGraphic::OnDisabled();
    Clear();
}

Transform WorldParticles::Source() const {
    const Transform& world = Owner().World();
    if (!upright_) return world;
    // Only the lengths of the axes are taken over: an x axis of (-2, 0, 0) becomes a scale of 2,
    // and the mirroring is gone.
    return Transform::Of(world.position, Owner().Rotation(),
                         {world.xAxis.Length(), world.yAxis.Length(), world.zAxis.Length()});
}

void WorldParticles::Draw(DrawList& list, const Camera& camera) {
    // Shared by all world effects and refilled for each system, so the list must have taken what
    // it needs when Add returns.
    static Mesh mesh;  // keeps its memory from effect to effect
    const Vec3 right = camera.rotation * Vec3(1, 0, 0);
    const Vec3 up = camera.rotation * Vec3(0, 1, 0);
    for (const auto& system : Systems()) {
        if (system->Live().empty()) continue;
        mesh.Clear();
        const Transform place = system->Design().follows ? Source() : Transform();
        system->Build(mesh, place, right, up, GetColor());
        // This also covers a system without a picture: Build leaves its mesh empty, and Picture()
        // isn't followed below.
        if (mesh.Empty()) continue;
        const Material* const material = GetMaterial()            ? GetMaterial().get()
                                         : system->Design().glows ? Additive()
                                                                  : nullptr;
        list.Add(mesh, Transform(), system->Picture()->texture, material);
    }
}

}  // namespace engine
