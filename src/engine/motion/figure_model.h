#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/core/geometry.h"
#include "engine/motion/clip.h"
#include "engine/motion/figure_texture.h"
#include "engine/motion/name_id.h"

namespace engine {

// A hero, an enemy or a prop, ready to be drawn: pieces of one texture, and for every clip where each piece lies in
// every frame. Made from the files of assets/figures when the game is built. Units: y grows upwards, (0, 0) is the
// ground below the figure's feet, and a hero is about 2 high.
class FigureModel {
public:
    // Where a piece or a point lies: two axes and a position.
    struct Place {
        Vec2 xAxis{1, 0}, yAxis{0, 1}, position;
        float alpha = 1;

        Vec2 operator*(Vec2 point) const { return xAxis * point.x + yAxis * point.y + position; }
    };
    struct Piece {
        Rect area;  // within its own place
        Rect uv;
    };
    struct BakedClip : Clip {
        NameId id;
        int frames = 1;
        std::vector<Place> places;  // frame after frame: the pieces, then the points
    };
    static constexpr float FramesPerSecond = 30;

    std::string name;
    FigureTexture texture;
    std::vector<Piece> pieces;        // from back to front
    std::vector<std::string> points;  // places to hold on to: "hand", "head", …
    std::vector<BakedClip> clips;     // the first one is what it does unless told otherwise
    Rect bounds;                      // of the figure at rest

    const BakedClip* FindClip(NameId id) const;
    // Where everything lies at a time of the clip: pieces.size() + points.size() places.
    void Pose(const BakedClip& clip, float time, std::span<Place> places) const;
    static Place Between(const Place& from, const Place& to, float share);

    static std::shared_ptr<const FigureModel> Read(std::string_view file, std::string name);
};

// The figure that stands for a model of the game: "hero_archer_visual" and "hero_archer_visual_ui" are hero_archer,
// "slime_fire_visual" is slime_fire or else slime. Empty when there is none.
std::string FindFigure(std::string_view modelKey);

// The figure of a name, loaded at once. One that is missing or broken is logged, and a grey stranger stands in for it;
// null for an empty name.
std::shared_ptr<const FigureModel> LoadFigure(const std::string& key);

template <>
struct AssetType<FigureModel> {
    static constexpr std::string_view folder = "models";
    static std::shared_ptr<const FigureModel> Load(const AssetLocation& location);
};

}  // namespace engine
