#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "battle/presentation/vfx/vfx.h"
#include "engine/core/geometry.h"

namespace battle {

/// An effect as a data file describes it:
///
///     {"stopDelay": 300, "pool": 10, "parts": [
///       {"sprite": "shot_arrow", "size": 0.7, "height": 0.4, "flat": true},
///       {"effect": "trail_fire", "size": 0.5, "height": 0.4},
///       {"effect": "explosion", "shape": "Scale"}
///     ]}
///
/// Each part is a picture, particles, or something that plays a state or a timeline.
struct VfxDesign {
    struct Part {
        /// One of these.
        std::string sprite, effect, animation, timeline;
        /// Of a picture: its height; of particles: how long a unit of their design is.
        float size = 1;
        /// Above the ground; ahead of the middle.
        float height = 0, ahead = 0;
        /// Lies on the ground, its top ahead. All others face the camera.
        bool flat = false;
        bool glows = false;
        engine::Color color;
        /// Seconds in which a picture grows from nothing, and shrinks at its end.
        float pop = 0.08f;
        /// Which of the caller's parameters it follows, and its own length.
        TransformType shape = TransformType::None;
        float length = 1;
        /// Particles wait for the caller's delay.
        bool delayed = false;
        /// Flies this high and comes down again in the caller's duration.
        float arc = 0;
        /// Columns and rows of a sheet of which a random tile is shown.
        int columns = 1, rows = 1;
        /// Flickers when it begins.
        bool flickers = false;
        int order = 0;
    };
    /// Begins at the hand of whom it is played on ("at": "hand"), instead of at the feet.
    bool atHand = false;
    int stopDelay = 500;
    int pool = 5;
    std::vector<Part> parts;

    /// Throws with what is wrong.
    static VfxDesign Read(const nlohmann::ordered_json& data);

    /// Furnishes a node with the effect's parts and a VfxPlayer.
    void Build(engine::Node& root) const;
};

}  // namespace battle
