/*
 * Draws a sprite, or a plain coloured rectangle without one, and tells the layout what size it
 * asks for. SetSpriteKey and SetTexture both end in SetSprite, and the setters mark the mesh only
 * when a value really changes. BuildMesh then turns the current state into vertices, with Auto
 * resolved by whether the sprite has a border.
 */
#include "engine/ui/picture.h"

#include <algorithm>

#include "engine/assets/assets.h"

namespace engine {

void Picture::SetSprite(SpriteRef sprite) {
    if (sprite == sprite_) return;
    sprite_ = std::move(sprite);
    MarkMesh();
    // With both sizes set the box keeps them whatever the sprite, so no layout is asked for.
    if (Box().FollowsContent(Axis::Horizontal) || Box().FollowsContent(Axis::Vertical)) MarkLayout();
}

void Picture::SetSpriteKey(std::string_view key) {
    SetSprite(key.empty() ? nullptr : Assets::Current().GetSprite(key));
}

void Picture::SetTexture(TextureRef texture, Rect window) {
    if (!texture) return SetSprite(nullptr);
    auto sprite = std::make_shared<Sprite>();
    sprite->name = texture->Name();
    // The size in pixels of the part shown: a texture 256 wide with a window width of 0.5 gives
    // 128.
    sprite->size = {static_cast<float>(texture->Width()) * window.width,
                    static_cast<float>(texture->Height()) * window.height};
    // Moved only now, because the name and size above are read from it.
    sprite->texture = std::move(texture);
    sprite->uv = window;
    SetSprite(std::move(sprite));
}

void Picture::SetFillAmount(float amount) {
    // Not a number counts as nothing.
    Change(fillAmount_, amount > 0 ? std::min(amount, 1.0f) : 0.0f);
}

void Picture::UseSpriteSize() {
    if (sprite_) Box().SetSize(sprite_->size);
}

LayoutSize Picture::Measure(Axis axis) {
    if (!sprite_) return {};
    // What is stretched can be smaller; a drawn picture can't.
    const bool stretches = mode_ == PictureMode::Tiled || mode_ == PictureMode::Sliced ||
                           (mode_ == PictureMode::Auto && sprite_->HasBorder());
    const float size = Along(sprite_->size, axis);
    // A sprite 64 wide asks for at least 0 when it stretches and at least 64 otherwise, and
    // prefers 64 in both cases. The -1 makes no flexible request.
    return {stretches ? 0 : size, size, -1};
}

void Picture::BuildMesh(Mesh& mesh) {
    const Color32 color(GetColor());
    Rect area = Box().Area();
    if (!sprite_) {
        mesh.AddQuad(area, {0, 0, 1, 1}, color);
        return;
    }
    if (keepAspect_) area = KeepAspect(area, sprite_->size);
    const PictureMode mode = mode_ != PictureMode::Auto ? mode_
                             : sprite_->HasBorder()     ? PictureMode::Sliced
                                                        : PictureMode::Simple;
    switch (mode) {
        case PictureMode::Sliced:
            AppendSliced(mesh, *sprite_, area, color, borderScale_, fillCenter_);
            break;
        case PictureMode::Tiled:
            AppendTiled(mesh, *sprite_, area, color);
            break;
        case PictureMode::Filled:
            AppendFilled(mesh, *sprite_, area, color, fillMethod_, fillAmount_, fillOrigin_, clockwise_);
            break;
        default:
            AppendSimple(mesh, *sprite_, area, color);
    }
    if (!GetMaterial() || GetMaterial()->Kind() != Shader::Highlight) return;
    // The band of light goes by the place within the whole picture.
    for (Vertex& vertex : mesh.vertices) {
        // Runs from 0 to 1 across the area, however many quads the mode made: with x 100 and width
        // 200 a vertex at 150 gets 0.25.
        vertex.uv1 = {(vertex.position.x - area.x) / area.width, (vertex.position.y - area.y) / area.height};
    }
}

}  // namespace engine
