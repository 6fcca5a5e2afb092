#pragma once

#include "engine/ui/graphic.h"

namespace ui {

// Pulls the corners of a plain picture inwards, by parts of its size.
class UIDistortedImage final : public engine::MeshEffect {
public:
    void SetBottomLeft(engine::Vec2 pull) { Pull(0, pull); }
    void SetTopLeft(engine::Vec2 pull) { Pull(1, {pull.x, -pull.y}); }
    void SetTopRight(engine::Vec2 pull) { Pull(2, {-pull.x, -pull.y}); }
    void SetBottomRight(engine::Vec2 pull) { Pull(3, {-pull.x, pull.y}); }

    void Modify(engine::Mesh& mesh) override;

private:
    void Pull(int corner, engine::Vec2 by);

    engine::Vec2 offsets_[4];
};

// Tilts a plain picture away, like a floor: it narrows, and its rows crowd, towards the top.
class UIPerspectiveProjection final : public engine::MeshEffect {
public:
    float intensity = 0;  // how much narrower the top is, as a part of the width
    std::uint32_t divisionX = 6, divisionY = 6;

    void Modify(engine::Mesh& mesh) override;
};

}  // namespace ui
