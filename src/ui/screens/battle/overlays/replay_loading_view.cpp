/*
 * Moves the replay's bar on with each update: at a pace that fills it in three seconds, or
 * straight to the real progress if that is further.
 */
#include "ui/screens/battle/overlays/replay_loading_view.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(ReplayLoadingView, CanvasView, loadingBar, matchIdLabel)

void ReplayLoadingView::OnUpdate() {
    constexpr float MaxLoadingFillDuration = 3;
    const float crept = loadingBar->Percentage() + FrameLoop::Current().DeltaTime() / MaxLoadingFillDuration;
    loadingBar->SetPercentage(std::min(1.0f, std::max(crept, realLoadProgress_)));
}

}  // namespace ui
