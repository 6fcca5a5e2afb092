#pragma once

#include <optional>
#include <string>

#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "ui/screens/onboarding/spot.h"

namespace engine {
class Figure;
}

namespace ui {

// What one of the three guides says. It keeps clear of its spot, on the side where there is more room.
class OnboardingBalloon final : public Widget {
public:
    Ref<Widget> paper;
    Ref<Label> message, speaker, tapHint;
    Ref<Figure> hero;

    // A hero type other than 0 to 2 leaves the word with whoever spoke last.
    void Show(int heroType, Spot beside, const std::string& messageKey, std::optional<float> tapToContinueDelay);
    void Hide();

    void OnLateUpdate() override;

private:
    void Blink(float delay, float fadeIn);

    Spot beside_;
    int heroType_ = 1;
    OwnedTween opening_, blinking_;
};

}  // namespace ui
