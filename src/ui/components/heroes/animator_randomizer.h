#pragma once

#include "engine/ui/widget.h"

namespace ui {

using namespace engine;

// Keeps the animators below it from moving in step: each gets a speed and a beginning of its own.
class AnimatorRandomizer final : public Widget {
public:
    float minSpeed = 0.9f, maxSpeed = 1.1f;

    void OnStart() override;
};

}  // namespace ui
