#pragma once

#include <vector>

#include "engine/ui/layout_group.h"
#include "engine/ui/picture.h"

namespace ui {

using namespace engine;

// One window of a TextureSlicerGrid.
class TextureSlicer final : public Widget {
public:
    std::vector<Ref<Picture>> images;

    // `position` is the column and row, counted from 1 at the bottom left; `uvSize` the share of the picture to show.
    void Setup(const Sprite& picture, Vec2 position, Vec2 offset, Vec2 spacing, Vec2 uvSize);
};

// Shows one picture as if it lay behind a grid of windows: the gaps hide what is between them.
class TextureSlicerGrid final : public Widget {
public:
    std::vector<Ref<TextureSlicer>> slicers;  // in reading order
    int columns = 1, rows = 1;
    Vec2 offset, spacing;
    float pictureScale = 1;
    Padding padding;

    void SetTexture(SpriteRef picture);
    void UpdateGrid();

    void OnEnabled() override { UpdateGrid(); }
    void OnResized() override { UpdateGrid(); }

private:
    SpriteRef picture_;
};

}  // namespace ui
