/*
 * Keeps a tag on the canvas above a moving entity. Setup binds it to an entity, a camera and a
 * canvas; after that every late update projects the entity's position and lets the subclass
 * refresh its content.
 */
#include "battle/presentation/tags/entity_tag.h"

#include "engine/ui/ui.h"
#include "engine/world/world_camera.h"

namespace battle {
namespace {

/// So far beyond the canvas a tag may still be seen in part.
constexpr float Margin = 120;

}  // namespace

void AEntityTag::Setup(std::shared_ptr<ITagInfoProvider> tagInfoProvider, engine::WorldCamera& gameplayCamera,
                       engine::RectTransform& canvas, bool isBoss) {
    // Clears what the tag's previous use left behind before the new entity is bound.
    Reset();
    offset_ = tagInfoProvider->TagOffset() * tagInfoProvider->Scale();
    tagInfo_ = tagInfoProvider;
    isBoss_ = isBoss;
    camera_ = &gameplayCamera;
    canvas_ = &canvas;
    UpdatePosition(tagInfoProvider->VisualPosition());
}

void AEntityTag::OnLateUpdate() {
    const auto provider = tagInfo_.lock();
    // The tag doesn't keep its entity alive; once that is gone, it stays where it was.
    if (!provider) return;
    UpdatePosition(provider->VisualPosition());
    UpdateInfo(*provider);
}

void AEntityTag::UpdatePosition(engine::Vec3 pos3d) {
    if (!camera_ || !canvas_) return;
    const engine::Ui& ui = engine::Ui::Current();
    const engine::Vec3 pixel = camera_->Now().WorldToScreen(pos3d + offset_, ui.GetScreen().size);
    const engine::Vec3 local = canvas_->Owner().ToLocal(engine::Vec3(ui.FromScreen(pixel.Xy())));
    engine::Rect area = canvas_->Area();
    area = {area.x - Margin, area.y - Margin, area.width + 2 * Margin, area.height + 2 * Margin};
    const bool seen = area.Contains(local.Xy());
    // Only the content is switched, not the tag's own node. A canvas area from 0 to 1000 counts as
    // visible from -120 to 1120.
    if (content->ActiveSelf() != seen) content->SetActive(seen);
    if (seen) Owner().SetPosition({local.x, local.y, 0});
}

}  // namespace battle
