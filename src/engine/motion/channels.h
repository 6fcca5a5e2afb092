#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/motion/clip.h"
#include "engine/scene/ref.h"

namespace engine {

class Node;

// Sets one value of a node, for as long as the node lives.
using ChannelSetter = std::function<void(float)>;

// The tracks of a clip, tied to a node and those below it by their names.
// Channels of every node: x, y, z, dx, dy (moves it from wherever it is), angle (about z), scale, scaleX, scaleY,
// active (0 or 1). Those of components are there too: alpha, fill, width, height, interactable (0 or 1).
class ClipBinding {
public:
    ClipBinding() = default;
    // What isn't found is logged once and left out.
    ClipBinding(const Clip& clip, Node& root);

    const Clip* Bound() const { return clip_; }
    void Show(float time) const;

private:
    struct Track {
        const Curve* curve;
        Ref<Node> target;
        ChannelSetter set;
    };
    const Clip* clip_ = nullptr;
    std::vector<Track> tracks_;
};

}  // namespace engine
