#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/widget.h"

namespace ui {

// A band of light that sweeps over an element again and again.
class ShimmerEffect final : public engine::Widget {
public:
    engine::Ref<engine::RectTransform> content;  // the band
    float duration = 1.6f;
    bool playOnEnable = false;

    // From the beginning.
    void Show();
    void Hide();
    // From 0, before the left edge, to 1, two widths further.
    void SetPercentPos(float x);

    void OnEnabled() override;

private:
    engine::OwnedTween moveAnim_;
};

}  // namespace ui
