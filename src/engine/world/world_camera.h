#pragma once

#include <cstdint>

#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// Looks into the world from where its node is, along the node's z axis.
class WorldCamera final : public Component {
public:
    // Size, clear colour, target texture and so on. Position and rotation are the node's.
    Camera& Lens() { return lens_; }
    // The lens as it is now, for questions about pixels and places.
    Camera Now() const;

    // Cameras draw one after the other, the lowest priority first.
    int Priority() const { return priority_; }
    void SetPriority(int priority) { priority_ = priority; }
    // The layers of nodes that it sees, one bit for each.
    std::uint32_t Layers() const { return layers_; }
    void SetLayers(std::uint32_t layers) { layers_ = layers; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class World;
    Camera lens_;
    int priority_ = 0;
    std::uint32_t layers_ = 0xffffffff;
    DrawList list_;
};

}  // namespace engine
