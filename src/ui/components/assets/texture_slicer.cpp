/*
 * Works out the cells of a grid from its box, places the slicers in them and gives each the part
 * of one texture that belongs there. UpdateGrid runs on a new picture, on enabling and on
 * resizing; TextureSlicer::Setup then turns its measures into a texture rectangle.
 */
#include "ui/components/assets/texture_slicer.h"

#include <algorithm>

#include "engine/views/element.h"

namespace ui {

void TextureSlicer::Setup(const Sprite& picture, Vec2 position, Vec2 offset, Vec2 spacing, Vec2 uvSize) {
    const Vec2 size = Box().Size();
    if (size.x <= 0 || size.y <= 0) return;
    // The share of the picture that one layout unit covers; it brings offset and spacing to the
    // scale of uvSize.
    const Vec2 perUnit{uvSize.x / size.x, uvSize.y / size.y};
    // Each step covers a window and the gap after it. With uvSize 0.2, a box 100 wide and spacing
    // 10 the step is 0.22, so column 3 starts at 0.44 plus the offset.
    const Vec2 corner = perUnit * offset + (position - Vec2{1, 1}) * (uvSize + perUnit * spacing);
    // The picture may be only a part of its texture.
    const Rect& whole = picture.uv;
    const Rect window{whole.x + corner.x * whole.width, whole.y + corner.y * whole.height, uvSize.x * whole.width,
                      uvSize.y * whole.height};
    for (const auto& image : images) image->SetTexture(picture.texture, window);
}

void TextureSlicerGrid::SetTexture(SpriteRef picture) {
    picture_ = std::move(picture);
    UpdateGrid();
}

void TextureSlicerGrid::UpdateGrid() {
    // SetTexture has already stored the picture, so a disabled grid catches up in OnEnabled.
    if (!ActiveAndEnabled() || !picture_ || columns < 1 || rows < 1) return;
    const Vec2 count{static_cast<float>(columns), static_cast<float>(rows)};
    Vec2 cell, uvSize;
    for (const Axis axis : Axes) {
        // Three columns in a width of 320 with spacing 10 and no padding leave 300, so 100 a cell.
        // Of a picture 500 wide that is 0.2, or 0.1 at pictureScale 2.
        const float room =
            Along(Box().Size(), axis) - padding.Sum(axis) - Along(spacing, axis) * (Along(count, axis) - 1);
        Along(cell, axis) = room / Along(count, axis);
        Along(uvSize, axis) = Along(cell, axis) / Along(picture_->size, axis) / pictureScale;
    }
    for (int i = 0; i < std::min(columns * rows, static_cast<int>(slicers.size())); ++i) {
        const Vec2 place{static_cast<float>(i % columns), static_cast<float>(i / columns)};
        TextureSlicer& slicer = *slicers[static_cast<std::size_t>(i)];
        for (const Axis axis : Axes) {
            slicer.Box().FollowContent(axis, false);
            slicer.Box().PlaceAlong(axis, padding.Before(axis) + Along(place * (cell + spacing), axis),
                                    Along(cell, axis));
        }
        // Rows run from the top here but from the bottom in Setup, counted from 1: of three rows
        // the top one is 3. This follows the placing because Setup measures the slicer's box.
        slicer.Setup(*picture_, {place.x + 1, count.y - place.y}, offset, spacing, uvSize);
    }
}

ELEMENT(TextureSlicer, Widget, images)
ELEMENT(TextureSlicerGrid, Widget, slicers, columns, rows, offset, spacing, pictureScale, padding, SetTexture)

}  // namespace ui
