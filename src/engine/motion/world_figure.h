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

    void Draw(DrawList& list, const Camera& camera) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    FigurePlayer player_;
    Mesh mesh_;
    TimeKind clock_ = TimeKind::Game;
    Subscription motion_;
};

}  // namespace engine
