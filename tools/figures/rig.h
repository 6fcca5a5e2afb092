#pragma once

#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/motion/clip.h"

// A turn, a stretch and a move of the drawing board, whose y grows downwards.
struct Affine {
    double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

    Affine operator*(const Affine& inner) const;
    std::array<double, 2> operator()(double px, double py) const { return {a * px + c * py + x, b * px + d * py + y}; }
};

// The bones that parts hang on, and how they move: a file of assets/figures/rigs.
//
//     {
//       "board": [240, 280], "ground": [120, 262], "unit": 130,   // size, the point under the feet, pixels for 1 unit
//       "bones": {"hips": [120, 208], "chest": [120, 200, "hips"]}, // turning point and parent, parents first
//       "layers": {"cape": "chest", "blink": "head hidden"},       // from back to front, each on its bone
//       "points": {"hand": [160, 190, "arm"]},                     // places for effects
//       "colors": {"eyes": "#30203A"},
//       "clips": {"idle": {"loop": true, "tracks": {"chest.angle": "0 0, 0.5 2, 1 0", "blink.alpha": "…"}}}
//     }
//
// Channels of bones: x, y (up), angle (degrees, to the left), scale, scaleX, scaleY. Of layers: alpha; without a layer,
// of all. A layer that is "hidden" is seen only when a clip shows it. Only one that "fades" can be seen through: lids,
// faces and cracks are there or not.
class Rig {
public:
    struct Bone {
        std::string name;
        double x, y;
        int parent;
    };
    struct Layer {
        std::string name;
        int bone;
        bool hidden = false, fades = false;
    };
    struct Point {
        std::string name;
        double x, y;
        int bone;
    };

    explicit Rig(const std::string& file);

    // How the bones lie at a time; scales: lasting ones, by bone.
    std::vector<Affine> Pose(const engine::Clip* clip, float time, const std::map<std::string, double>& scales) const;
    // How much of a layer is seen.
    float Alpha(const engine::Clip* clip, float time, const std::string& name) const;

    int boardWidth = 0, boardHeight = 0;
    double groundX = 0, groundY = 0;
    double unit = 100;
    std::vector<Bone> bones;
    std::vector<Layer> layers;
    std::vector<Point> points;
    std::map<std::string, std::string> colors;
    std::vector<engine::Clip> clips;

private:
    int Find(const std::string& bone) const;
};
