#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/widget.h"

namespace ui {

// Lets the picture on its node spread under the finger and fade when it is lifted.
class TabBarRipple final : public engine::Widget {
public:
    float opacity = 0.2f;

    void Press();
    // A short tap still spreads to its end before it fades.
    void Release();

    void OnEnabled() override;

private:
    void Hide();

    bool visible_ = false;
    engine::OwnedTween anim_;
};

}  // namespace ui
