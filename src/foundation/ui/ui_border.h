#pragma once

#include "engine/ui/graphic.h"

namespace foundation {

// The outline of its rectangle: a band of even width along the inside of the edges, round at the outer corners. A
// texture runs around it once, from the bottom left corner clockwise.
class UIBorder final : public engine::Graphic {
public:
    float CornerRadius() const { return cornerRadius_; }
    void SetCornerRadius(float radius) { Change(cornerRadius_, radius); }
    // The number of straight pieces that a corner is made of.
    int CornerSegment() const { return cornerSegment_; }
    void SetCornerSegment(int pieces) { Change(cornerSegment_, pieces); }
    float BorderWidth() const { return width_; }
    void SetBorderWidth(float width) { Change(width_, width); }
    void SetTexture(engine::TextureRef texture) { Change(texture_, std::move(texture)); }
    // How often the texture is repeated: x across the band, y along it.
    engine::Vec2 Tiling() const { return tiling_; }
    void SetTiling(engine::Vec2 tiling) { Change(tiling_, tiling); }

protected:
    void BuildMesh(engine::Mesh& mesh) override;
    engine::TextureRef MeshTexture() const override { return texture_; }

private:
    template <class T>
    void Change(T& property, T value) {
        property = std::move(value);
        MarkMesh();
    }

    float cornerRadius_ = 5;
    int cornerSegment_ = 2;
    float width_ = 10;
    engine::TextureRef texture_;
    engine::Vec2 tiling_{1, 1};
};

}  // namespace foundation
