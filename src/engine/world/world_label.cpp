#include "engine/world/world_label.h"

#include "engine/render/camera.h"
#include "engine/scene/node.h"

namespace engine {
namespace {

// Letters are laid out at a size for which their shapes are made, and shrunk to the world's units.
constexpr float LaidOutSize = 64;

}  // namespace

void WorldLabel::SetText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    stale_ = true;
}

void WorldLabel::SetStyle(const TextStyle& style) {
    style_ = style;
    stale_ = true;
}

void WorldLabel::Draw(DrawList& list, const Camera& camera) {
    if (text_.empty() || style_.size <= 0) return;
    const float unit = style_.size / LaidOutSize;
    TextStyle style = style_;
    style.size = LaidOutSize;
    style.outlineWidth /= unit;
    style.shadowOffset = style.shadowOffset / unit;
    style.wrap = false;
    if (stale_) {
        TextLayout layout;
        layout.Set(text_, style, {});
        mesh_.Clear();
        layout.Build(mesh_, {-layout.Size().x / 2, layout.Size().y / 2});
        stale_ = false;
    }
    const Transform place = Place(camera) * Transform::Of({}, {}, {unit, unit, unit});
    AddText(list, mesh_, style, LaidOutSize, place, GetMaterial().get(), GetColor());
}

}  // namespace engine
