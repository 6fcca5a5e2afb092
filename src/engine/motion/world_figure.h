#pragma once

#include <memory>
#include <string>

#include "engine/core/frame_loop.h"
#include "engine/motion/figure_player.h"
#include "engine/render/mesh.h"
#include "engine/world/world_graphic.h"

namespace engine {

// A figure in the game's world, standing in its node's plane with its feet at the node's position.
class WorldFigure final : public WorldGraphic, public FigureHost {
public:
    // The name of a figure; see LoadFigure.
    void SetKey(const std::string& key);
    void SetModel(std::shared_ptr<const FigureModel> model);
    void SetUnscaled(bool unscaled) { clock_ = unscaled ? TimeKind::Real : TimeKind::Game; }

    FigurePlayer& Player() override { return player_; }
    // Where a named point of the figure is in the world: the hand that throws, the head that a tag floats above.
    Vec3 WorldPoint(std::string_view name) const;

    void Draw(DrawList& list, const Camera& camera) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    FigurePlayer player_;
    Mesh mesh_;
    TimeKind clock_ = TimeKind::Game;
    Subscription motion_;
};

// Draws a figure into a texture of its own: for portraits and screens that show it as a picture. It stands in the
// middle, as large as it fits. Without a renderer the texture stays empty.
TextureRef DrawToTexture(FigurePlayer& figure, int width, int height);

}  // namespace engine
