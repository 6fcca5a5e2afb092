#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "ui/screens/onboarding/spot.h"

namespace ui {

// Darkens the screen but for a hole. While the hole's element is out of reach, touches pass everywhere: the player is
// never left with nothing to press.
class OnboardingShade final : public Widget {
public:
    Ref<CanvasGroup> group;
    Ref<Picture> above, below, left, right, hole;

    // Without a spot there is no hole.
    void Show(Spot spot, bool enableOutsideClick);
    void Hide();

    void OnLateUpdate() override;

private:
    Spot spot_;
    bool isShown_ = false, blocks_ = false;
    OwnedTween fade_;
};

}  // namespace ui
