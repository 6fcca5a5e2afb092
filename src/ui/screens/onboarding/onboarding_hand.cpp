/*
 * Plays a tap, drag or swipe gesture in a loop. Tap, Drag and Swipe go through Begin, which stores
 * the spots and restarts time_; OnLateUpdate then advances time_, has Asked look up where the
 * spots are in this frame, and passes that to the pose method of the current gesture. Progress is
 * kept in time_ alone, and fmod turns it into the loop.
 */
#include "ui/screens/onboarding/onboarding_hand.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"

namespace ui {
namespace {

constexpr float ClickDuration = 0.45f, DragDuration = 1, SwipeDuration = 0.5f;
constexpr float SwipeReach = 350, LiftedAngle = -30, HandReach = 190;
constexpr float HalfTurn = std::numbers::pi_v<float>;

// Eases from 0 to 1 along half a cosine wave. The clamp matters to the callers: they pass shares
// below 0 or above 1 for phases that have not begun or are over.
float Smooth(float share) {
    return (1 - std::cos(HalfTurn * std::clamp(share, 0.0f, 1.0f))) / 2;
}

}  // namespace

ELEMENT(OnboardingHand, Widget, fingertip, palm, swipeArrows, ring, dragArrow)

void OnboardingHand::Tap(Spot at, bool flipped, float delay) {
    flipped_ = flipped;
    Begin(Gesture::Tap, at, at, delay);
}

void OnboardingHand::Drag(Spot from, Spot to) {
    Begin(Gesture::Drag, std::move(from), std::move(to), 0);
}

void OnboardingHand::Swipe(Spot at) {
    Begin(Gesture::Swipe, at, at, 0);
}

void OnboardingHand::Hide() {
    // Empty spots have no bounds, so Asked gives nothing from here on.
    from_ = to_ = {};
    SetVisible(false);
}

void OnboardingHand::Begin(Gesture gesture, Spot from, Spot to, float delay) {
    gesture_ = gesture;
    from_ = std::move(from);
    to_ = std::move(to);
    // A delay of 1 starts at -1, and Asked gives nothing until time_ has reached 0.
    time_ = -delay;
    SetVisible(true);
    OnLateUpdate();
}

std::optional<OnboardingHand::Stroke> OnboardingHand::Asked() const {
    const std::optional<Rect> from = from_.Bounds(), to = to_.Bounds();
    if (time_ < 0 || !from || !to) return std::nullopt;
    return Stroke{from->Center(), to->Center() + Vec2{gesture_ == Gesture::Swipe ? SwipeReach : 0, 0}};
}

void OnboardingHand::OnLateUpdate() {
    time_ += FrameLoop::Current().RealDeltaTime();
    const std::optional<Stroke> stroke = Asked();
    fingertip->SetActive(stroke.has_value());
    ring->SetVisible(gesture_ == Gesture::Tap);
    dragArrow->SetVisible(stroke && gesture_ == Gesture::Drag);
    swipeArrows->SetActive(stroke && gesture_ == Gesture::Swipe);
    if (!stroke) return;
    switch (gesture_) {
        case Gesture::Tap:
            return PoseTap(stroke->From);
        case Gesture::Drag:
            return PoseDrag(*stroke);
        case Gesture::Swipe:
            return PoseSwipe(stroke->From);
    }
}

void OnboardingHand::Pose(Vec2 at, float pressed) {
    // The hand comes from the right and from below, unless it would leave the screen there.
    const bool isTap = gesture_ == Gesture::Tap;
    // Positions count from the middle: on a box 1080 wide, a tap at x = 400 reaches 590, past the
    // edge at 540, so the hand is mirrored.
    const bool fromLeft = isTap && (flipped_ || at.x + HandReach > Box().Width() / 2);
    const bool fromAbove = isTap && at.y - HandReach < -Box().Height() / 2;
    RectTransform::Of(*fingertip).SetAnchoredPosition(at);
    fingertip->SetScale({fromLeft ? -1.0f : 1.0f, fromAbove ? -1.0f : 1.0f, 1});
    palm->SetEulerAngles({0, 0, LiftedAngle * (1 - Smooth(pressed))});
}

void OnboardingHand::PoseTap(Vec2 at) {
    // Goes up and back down: pressed is 0 at 0 s, 1 at 0.45 s and 0 again at 0.9 s.
    Pose(at, 1 - std::abs(std::fmod(time_ / ClickDuration, 2.0f) - 1));
    // The ring starts 0.27 s in and then repeats every 0.9 s, like the press. It is opaque up to
    // scale 1 and gone at 1.5.
    const float spread = std::fmod(std::max(time_ / ClickDuration - 0.6f, 0.0f) / 2, 1.0f);
    const float scale = 1.5f * (1 - std::pow(1 - spread, 3.0f));
    ring->Owner().SetScale({scale, scale, 1});
    ring->SetAlpha(std::clamp(3 - 2 * scale, 0.0f, 1.0f));
}

void OnboardingHand::PoseDrag(Stroke stroke) {
    // For the first 0.45 s the hand presses in place, as Smooth holds way at zero; the next second
    // moves it.
    const float moment = std::fmod(time_, ClickDuration + DragDuration);
    const Vec2 whole = stroke.To - stroke.From, way = whole * Smooth((moment - ClickDuration) / DragDuration);
    Pose(stroke.From + way, moment / ClickDuration);
    dragArrow->Box().SetAnchoredPosition(stroke.From + way / 2);
    dragArrow->Box().SetSize(Axis::Horizontal, std::hypot(way.x, way.y));
    // The angle comes from whole, since way is zero at the start and has no direction then.
    dragArrow->Owner().SetEulerAngles({0, 0, std::atan2(whole.y, whole.x) * 180 / HalfTurn});
}

void OnboardingHand::PoseSwipe(Vec2 at) {
    const float moment = std::fmod(time_, ClickDuration + 4 * SwipeDuration);
    const float legs = std::max(moment - ClickDuration, 0.0f) / SwipeDuration;
    // Over four legs of 0.5 s the swing goes 0, 1, 0, -1, 0: at legs = 3 it is 1 - 2 + 0 = -1. The
    // middle term spans two legs, so the hand passes the centre without a stop.
    const float swing = Smooth(legs) - 2 * Smooth((legs - 1) / 2) + Smooth(legs - 3);
    Pose(at + Vec2{SwipeReach * swing, 0}, moment / ClickDuration);
    RectTransform::Of(*swipeArrows).SetAnchoredPosition(at);
}

}  // namespace ui
