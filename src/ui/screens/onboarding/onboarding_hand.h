#pragma once

#include <optional>

#include "engine/ui/picture.h"
#include "ui/screens/onboarding/spot.h"

namespace ui {

// The hand that shows what to do, over and over. Its pose follows from the time since it began.
class OnboardingHand final : public Widget {
public:
    Ref<Node> fingertip, palm, swipeArrows;
    Ref<Picture> ring, dragArrow;

    void Tap(Spot at, bool flipped, float delay);
    void Drag(Spot from, Spot to);
    void Swipe(Spot at);
    void Hide();

    // What the hand asks for, while it is seen: a tap begins and ends in one place.
    struct Stroke {
        Vec2 From, To;
    };
    std::optional<Stroke> Asked() const;

    void OnLateUpdate() override;

private:
    enum class Gesture { Tap, Drag, Swipe };
    void Begin(Gesture gesture, Spot from, Spot to, float delay);
    void PoseTap(Vec2 at);
    void PoseDrag(Stroke stroke);
    void PoseSwipe(Vec2 at);
    void Pose(Vec2 at, float pressed);

    Gesture gesture_ = Gesture::Tap;
    Spot from_, to_;
    bool flipped_ = false;
    float time_ = 0;
};

}  // namespace ui
