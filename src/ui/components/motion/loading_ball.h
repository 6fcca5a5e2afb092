#pragma once

#include "engine/ui/widget.h"

namespace ui {

// The bouncing ball that says "a moment, please".
class LoadingBall final : public engine::Widget {
public:
    engine::Ref<engine::Node> ball;  // jumps and is squashed
    engine::Ref<engine::Node> ballImage, shadowImage;
    float speed = 1.4f;      // bounces in a second
    float speedTurn = 0.5f;  // turns in a bounce
    float bounceHeight = 110;
    float scaleDistortion = 1.2f;

    void OnUpdate() override;
};

}  // namespace ui
