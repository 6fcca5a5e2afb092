/*
 * Shows an animated figure in the world. While enabled, a subscription to the Motion phase
 * advances the player, unless something else drives it; Draw builds the mesh anew only when the
 * player is stale.
 */
#include "engine/motion/world_figure.h"

#include "engine/render/renderer.h"
#include "engine/scene/node.h"
#include "engine/world/world.h"

namespace engine {

void WorldFigure::SetKey(const std::string& key) {
    SetModel(LoadFigure(key));
}

void WorldFigure::SetModel(std::shared_ptr<const FigureModel> model) {
    if (model.get() == player_.Model()) return;
    if (model) model->texture.Prepare().Forget();
    player_.SetModel(std::move(model));
}

void WorldFigure::OnEnabled() {
    WorldGraphic::OnEnabled();
    motion_ = FrameLoop::Current().On(Phase::Motion).Subscribe([this] {
        if (!player_.IsDriven()) player_.Advance(FrameLoop::Current().Delta(clock_));
    });
}

void WorldFigure::OnDisabled() {
    WorldGraphic::OnDisabled();
    motion_.Reset();
}

void WorldFigure::Draw(DrawList& list, const Camera& camera) {
    if (!player_.Model()) return;
    if (player_.IsStale()) {
        mesh_.Clear();
        player_.Build(mesh_, 1, {}, Color());
    }
    // Colour and lighting come in as the tint, so a change of either needs no new mesh.
    list.Add(mesh_, Place(camera), player_.Model()->texture.Get(), GetMaterial().get(), GetColor() * World::Lighting());
}

}  // namespace engine
