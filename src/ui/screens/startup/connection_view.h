#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "ui/framework/view.h"

namespace ui {

// Tells that the server keeps the game waiting.
class ConnectionView final : public CanvasView {
public:
    Ref<Node> backgroundBlocker, silentLoader, spinner;
    Ref<RectTransform> bouncingBall;
    Ref<Label> message;

    // A small sign, beside which the player goes on.
    void EnableSilentLoader(bool enable);
    // A cover that takes all touches.
    void EnableBigLoader(bool enable);

private:
    OwnedTween spin_, bounce_;
};

}  // namespace ui
