/*
 * Works out the whole pose from the real-time clock at each update and keeps no state between
 * updates. One bounce runs from phase 0 to 1, with ground contact at both ends.
 */
#include "ui/components/motion/loading_ball.h"

#include <algorithm>
#include <cmath>

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

void LoadingBall::OnUpdate() {
    constexpr float OnGround = 0.1f;  // of a bounce, at either end
    const double bounces = FrameLoop::Current().RealTime() * static_cast<double>(speed);
    const auto phase = static_cast<float>(std::fmod(bounces, 1.0));
    // Phases 0.2 and 0.8 both give 0.2, so the fall mirrors the rise.
    const float fromGround = std::min(phase, 1 - phase);
    // Rises fast and levels off: 0 at 0.1, about 0.97 at 0.3, 1 at 0.5.
    const float up = fromGround < OnGround ? 0 : std::pow((fromGround - OnGround) / (0.5f - OnGround) - 1, 5.0f) + 1;

    const Vec3 squashed{scaleDistortion, 1 / scaleDistortion, 1}, stretched{squashed.y, squashed.x, 1};
    ball->SetScale(fromGround < OnGround ? Lerp(squashed, stretched, fromGround / OnGround)
                                         : Lerp(stretched, Vec3(1, 1, 1), up));
    RectTransform::Of(*ball).SetAnchoredPosition({0, up * bounceHeight});
    shadowImage->SetScale({1 - up, 1 - up, 1});
    // The remainder is taken in double, before the float would lose the fraction of a large count.
    ballImage->SetEulerAngles(
        {0, 0, -360 * static_cast<float>(std::fmod(bounces * static_cast<double>(speedTurn), 1.0))});
}

ELEMENT(LoadingBall, Widget, ball, ballImage, shadowImage, speed, speedTurn, bounceHeight, scaleDistortion)

}  // namespace ui
