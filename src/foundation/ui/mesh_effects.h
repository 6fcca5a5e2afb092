#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/graphic.h"

// Small components that change how the graphic on their node is coloured, cut or lit. Several on one node apply in
// their order.
namespace foundation {

// Colours the graphic from one end to the other, in place of its own colours. Animated, the colours wander from end to
// end and back.
class CustomGradientEffect final : public engine::MeshEffect {
public:
    enum class Type { Vertical, Horizontal };

    Type GradientType = Type::Vertical;
    float Offset = 0;
    bool AnimateColor = false;  // horizontal gradients only

    // The top, or the left end.
    engine::Color32 GetStartColor() const { return startColor_; }
    engine::Color32 GetEndColor() const { return endColor_; }
    void SetStartColor(engine::Color color) { SetColors(engine::Color32(color), endColor_); }
    void SetEndColor(engine::Color color) { SetColors(startColor_, engine::Color32(color)); }
    void SetColors(engine::Color32 start, engine::Color32 end);

    void Modify(engine::Mesh& mesh) override;
    void OnUpdate() override;

private:
    engine::Color32 startColor_{255, 255, 255};
    engine::Color32 endColor_{0, 0, 0};
    float phase_ = 0;
    float direction_ = 1;
};

// Mirrors the graphic within its rectangle.
class FlipEffect final : public engine::MeshEffect {
public:
    bool Horizontal = false;
    bool Vertical = false;

    void Modify(engine::Mesh& mesh) override;
};

// A colour for each corner, in place of the graphic's own.
class GradientEffect final : public engine::MeshEffect {
public:
    engine::Color TopLeftColor, TopRightColor, BottomLeftColor, BottomRightColor;
    bool MultipleLines = false;  // each quad, such as a letter, from its top to its bottom with the two left colours

    void SetColors(engine::Color topLeft, engine::Color topRight, engine::Color bottomLeft, engine::Color bottomRight);

    void Modify(engine::Mesh& mesh) override;
};

// An alpha for each corner, 0 to 255; the colours stay.
class GradientEffectAlpha final : public engine::MeshEffect {
public:
    std::int32_t TopLeftAlpha = 255, TopRightAlpha = 255, BottomLeftAlpha = 255, BottomRightAlpha = 255;
    bool MultipleLines = false;

    void SetColors(std::int32_t topLeft, std::int32_t topRight, std::int32_t bottomLeft, std::int32_t bottomRight);

    void Modify(engine::Mesh& mesh) override;
};

// Moves the corners of a simple picture inwards and its texture with them: the picture is cut, not squeezed.
class ImageFillExtension final : public engine::MeshEffect {
public:
    engine::Vec2 TopLeftOffset, TopRightOffset, BottomLeftOffset, BottomRightOffset;

    void Modify(engine::Mesh& mesh) override;
};

// Lets a band of light wander across the graphic.
class SetUpHighlightAnimation final : public engine::MeshEffect {
public:
    engine::Vec2 Direction{1, 0};
    engine::Color BandColor{1, 1, 1, 1};
    float BandWidth = 0.1f;
    float CicleTime = 0.5f;  // seconds that the band takes
    float TimeStep = 2;      // seconds from one band to the next
    bool FadeOnBothSides = false;

    // Applies the values above; runs by itself when the component starts.
    void Init();
    void RemoveAnimation();

    void OnStart() override { Init(); }
    void Modify(engine::Mesh& mesh) override;
};

// A second place in the texture for each vertex, moved and repeated: for materials that read it.
class SetUv2Effect final : public engine::MeshEffect {
public:
    engine::Vec2 Offset;
    engine::Vec2 Tiling{1, 1};

    void Modify(engine::Mesh& mesh) override;
};

// Gives the vertices these colours in turn.
class VertexColorEffect final : public engine::MeshEffect {
public:
    std::vector<engine::Color> Colors;

    void Modify(engine::Mesh& mesh) override;
};

}  // namespace foundation
