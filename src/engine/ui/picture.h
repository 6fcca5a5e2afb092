#pragma once

#include <string_view>

#include "engine/render/sprite.h"
#include "engine/ui/graphic.h"

namespace engine {

// How a picture covers its rectangle.
enum class PictureMode : std::uint8_t {
    Auto,    // Sliced if the sprite has borders, otherwise Simple
    Simple,  // stretched
    Sliced,  // corners keep their size
    Tiled,   // repeated at its own size
    Filled,  // only a part is shown: see SetFillAmount
};

// A sprite, a texture, or without either a rectangle of one colour.
class Picture final : public Graphic {
public:
    const SpriteRef& GetSprite() const { return sprite_; }
    void SetSprite(SpriteRef sprite);
    // A sprite by its key; an empty key takes the sprite away.
    void SetSpriteKey(std::string_view key);
    // A texture, or the part of it that the window shows.
    void SetTexture(TextureRef texture, Rect window = {0, 0, 1, 1});

    PictureMode Mode() const { return mode_; }
    void SetMode(PictureMode mode) { Change(mode_, mode); }
    bool KeepsAspect() const { return keepAspect_; }
    void SetKeepAspect(bool keep) { Change(keepAspect_, keep); }
    // How much larger than in the sprite the corners of a sliced picture are.
    void SetBorderScale(float scale) { Change(borderScale_, scale); }
    void SetFillCenter(bool fill) { Change(fillCenter_, fill); }

    // The part of a filled picture that is shown, 0 to 1.
    float FillAmount() const { return fillAmount_; }
    void SetFillAmount(float amount);
    void SetFillMethod(FillMethod method) { Change(fillMethod_, method); }
    // The side or corner where it begins, clockwise from the bottom; straight: 0 for left or bottom, 1 for right or
    // top.
    void SetFillOrigin(int origin) { Change(fillOrigin_, origin); }
    void SetFillClockwise(bool clockwise) { Change(clockwise_, clockwise); }

    // Takes the size that the sprite was drawn with.
    void UseSpriteSize();
    LayoutSize Measure(Axis axis) override;

protected:
    void BuildMesh(Mesh& mesh) override;
    TextureRef MeshTexture() const override { return sprite_ ? sprite_->texture : nullptr; }

private:
    template <class T>
    void Change(T& property, T value) {
        if (property == value) return;
        property = value;
        MarkMesh();
    }

    SpriteRef sprite_;
    PictureMode mode_ = PictureMode::Auto;
    FillMethod fillMethod_ = FillMethod::Horizontal;
    bool keepAspect_ = false;
    bool fillCenter_ = true;
    bool clockwise_ = true;
    int fillOrigin_ = 0;
    float borderScale_ = 1;
    float fillAmount_ = 1;
};

}  // namespace engine
