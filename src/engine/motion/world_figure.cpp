#include "engine/motion/world_figure.h"

#include <algorithm>

#include "engine/render/renderer.h"
#include "engine/scene/node.h"
#include "engine/world/world.h"

namespace engine {

void WorldFigure::SetKey(const std::string& key) {
    SetModel(LoadFigure(key));
}

void WorldFigure::SetModel(std::shared_ptr<const FigureModel> model) {
    if (model.get() != player_.Model()) player_.SetModel(std::move(model));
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

Vec3 WorldFigure::WorldPoint(std::string_view name) const {
    return Owner().ToWorld(Vec3(player_.Point(name)));
}

void WorldFigure::Draw(DrawList& list, const Camera& camera) {
    if (!player_.Model()) return;
    if (player_.IsStale()) {
        mesh_.Clear();
        player_.Build(mesh_, 1, {}, Color());
    }
    list.Add(mesh_, Place(camera), player_.Model()->texture.Get(), GetMaterial().get(), GetColor() * World::Lighting());
}

TextureRef DrawToTexture(FigurePlayer& figure, int width, int height) {
    const TextureRef target = Texture::Target(width, height);
    if (!figure.Model() || !Renderer::Exists()) return target;
    const Rect& bounds = figure.Model()->bounds;
    const float unit =
        std::max({bounds.height / static_cast<float>(height), bounds.width / static_cast<float>(width), 1e-6f});
    const Vec2 size = Vec2{static_cast<float>(width), static_cast<float>(height)} * unit;
    Mesh mesh;
    figure.Build(mesh, 1, {}, Color());
    DrawList list;
    list.Add(mesh, Transform(), figure.Model()->texture.Get());
    Renderer& renderer = Renderer::Current();
    renderer.Begin(ViewOf({bounds.Center().x - size.x / 2, bounds.Center().y - size.y / 2, size.x, size.y}),
                   Color{0, 0, 0, 0}, target);
    renderer.Draw(list);
    renderer.End();
    return target;
}

}  // namespace engine
