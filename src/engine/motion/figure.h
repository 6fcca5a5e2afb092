#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/frame_loop.h"
#include "engine/motion/figure_player.h"
#include "engine/ui/graphic.h"

namespace engine {

// How a figure stands in its rectangle, always on its lower edge.
enum class FigureFit : std::uint8_t {
    Height,    // all figures in one scale: a hero with his hat fills the height
    Whole,     // as large as it fits, for icons of rats and castles alike
    Portrait,  // head and shoulders; put it in a mask
};

// A figure on a canvas. One that is new to the game appears a frame or two late: no screen waits for its picture.
class Figure final : public Graphic, public FigureHost {
public:
    // The name of a figure, as its file in assets/figures is called. See LoadFigure.
    void SetKey(const std::string& key);
    void SetModel(std::shared_ptr<const FigureModel> model);
    // What it does from the beginning and after every PlayThen without a successor of its own.
    void SetClip(const std::string& clip);

    void SetFit(FigureFit fit);
    void SetMirrored(bool mirrored);
    void SetUnscaled(bool unscaled) { clock_ = unscaled ? TimeKind::Real : TimeKind::Game; }
    // Whether it moves by itself; an Animator on the same node takes over.
    void SetAnimated(bool animated) { animated_ = animated; }

    FigurePlayer& Player() override { return player_; }

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void BuildMesh(Mesh& mesh) override;
    TextureRef MeshTexture() const override;

private:
    void Move();
    void AwaitPicture();
    bool CanBeDrawn() const;

    FigurePlayer player_;
    std::string clip_;
    bool needsPicture_ = false;     // it is still packed, and this figure hasn't asked for it
    std::uint64_t firstFrame_ = 0;  // in which it may be drawn, once it has
    FigureFit fit_ = FigureFit::Height;
    TimeKind clock_ = TimeKind::Game;
    bool mirrored_ = false;
    bool animated_ = true;
    Subscription motion_;
};

}  // namespace engine
