/*
 * Switches a graphic back and forth between its own colour and FlickerColor for a short while.
 * SetBoundRenderer has to come first, since it records the colour to go back to; without it, Start
 * does nothing. The flicker itself is a task that waits between changes, and Stop cancels it and
 * puts the recorded colour back.
 */
#include "battle/presentation/vfx/flicker_vfx.h"

#include "engine/core/frame_loop.h"
#include "engine/world/world_graphic.h"

namespace battle {
namespace {

bool Same(engine::Color a, engine::Color b) {
    const engine::Color d{a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
    return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f;
}

}  // namespace

void FlickerVfx::SetBoundRenderer(engine::WorldGraphic* renderer) {
    renderer_ = renderer;
    if (renderer) initialColor_ = renderer->GetColor();
}

void FlickerVfx::Start(std::optional<float> independent) {
    if (!initialColor_) return;
    running_ = engine::CancellationSource({LifeToken()});
    Flicker(independent, running_.Token()).Forget();
}

engine::Task<> FlickerVfx::Flicker(std::optional<float> independent, engine::CancellationToken token) {
    if (!renderer_ || Same(*initialColor_, FlickerColor)) co_return;
    const float speed = independent.value_or(1.0f);
    const engine::TimeKind time = independent ? engine::TimeKind::Real : engine::TimeKind::Game;
    // Both times shrink with the speed, so the number of rounds stays the same: with 0.2 and 0.04,
    // left goes 0.2, 0.12, 0.04 and ends below zero after three rounds; at speed 2 it goes 0.1,
    // 0.06, 0.02, again three.
    float left = FlickerDuration / speed;
    const float step = FlickerSpeed / speed;
    co_await engine::EndOfFrame(token);
    while (left > 0) {
        if (renderer_) renderer_->SetColor(FlickerColor);
        co_await engine::Delay(static_cast<double>(step), token, time);
        if (renderer_) renderer_->SetColor(*initialColor_);
        co_await engine::Delay(static_cast<double>(step), token, time);
        left -= 2 * step;
    }
    Restore();
}

void FlickerVfx::Restore() {
    if (initialColor_ && renderer_) renderer_->SetColor(*initialColor_);
}

void FlickerVfx::Stop() {
    running_.Cancel();
    Restore();
}

void FlickerVfx::SetRenderLayer(int32_t layer) {
    if (renderer_) renderer_->Owner().SetLayer(layer);
}

}  // namespace battle
