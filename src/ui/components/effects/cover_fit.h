#pragma once

#include "engine/ui/graphic.h"

namespace ui {

// Lets the picture on its node cover its rectangle without being squeezed: what is too much is cut off.
class CoverFit final : public engine::MeshEffect {
public:
    // The point of the sprite that always stays, from its bottom left corner.
    engine::Vec2 focus{0.5f, 0.35f};

    void Modify(engine::Mesh& mesh) override;
};

}  // namespace ui
