#pragma once

#include <vector>

#include "engine/scene/node.h"
#include "engine/scene/ref.h"

namespace foundation {

// Turns and scales other nodes like its own. They keep their places.
class TransformGroup final : public engine::Component {
public:
    std::vector<engine::Ref<engine::Node>> Group;

    void OnLateUpdate() override {
        for (const auto& node : Group) {
            if (!node) continue;
            node->SetRotation(Owner().Rotation());
            node->SetScale(Owner().Scale());
        }
    }
};

}  // namespace foundation
