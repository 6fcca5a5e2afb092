/*
 * Narrows the texture coordinates of a four-cornered picture to the part that fits its box, and
 * leaves the corners where they are. Other meshes pass unchanged.
 */
#include "ui/components/effects/cover_fit.h"

#include <algorithm>

#include "engine/ui/picture.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

void CoverFit::Modify(Mesh& mesh) {
    const auto* picture = Owner().Get<Picture>();
    const Vec2 room = Box().Size();
    if (!picture || !picture->GetSprite() || mesh.vertices.size() != 4 || room.x <= 0 || room.y <= 0) return;
    const Vec2 size = picture->GetSprite()->size;
    const float scale = std::max(room.x / size.x, room.y / size.y);
    // A sprite of 200 by 100 in a box of 100 by 100 has scale 1 and shows {0.5, 1}.
    const Vec2 shown{room.x / (size.x * scale), room.y / (size.y * scale)};
    const Vec2 low = mesh.vertices[0].uv0, high = mesh.vertices[2].uv0;
    // Coordinates shrink towards this point: with focus 0.5, 0 to 1 becomes 0.25 to 0.75.
    const Vec2 fixed{Lerp(low.x, high.x, focus.x), Lerp(low.y, high.y, focus.y)};
    for (Vertex& vertex : mesh.vertices) {
        vertex.uv0.x = Lerp(fixed.x, vertex.uv0.x, shown.x);
        vertex.uv0.y = Lerp(fixed.y, vertex.uv0.y, shown.y);
    }
}

ELEMENT(CoverFit, MeshEffect, focus)

}  // namespace ui
