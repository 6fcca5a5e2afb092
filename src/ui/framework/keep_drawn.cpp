#include "ui/framework/keep_drawn.h"

#include "engine/core/frame_loop.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/metagame_provider.h"

namespace ui {

void KeptDrawing::PresentImplementation() {
    ViewControllerComponent::PresentImplementation();
    hasLeft_ = false;
    // The dots look after themselves, and their cache only repeats what the others tell.
    const metagame::MetagameCache* const dots = &Provider().NotificationBadgeCache();
    if (!std::exchange(follows_, true)) {
        for (const auto& [name, cache] : Provider().Caches())
            if (cache != dots) AddCacheObserverCallback(*cache, &KeptDrawing::DrawSoon);
    }
    Draw();
}

void KeptDrawing::FocusOut(bool willDismiss) {
    ViewControllerComponent::FocusOut(willDismiss);
    hasLeft_ = willDismiss;
}

// Often several caches change one after the other.
void KeptDrawing::DrawSoon() {
    if (std::exchange(isDue_, true)) return;
    FrameLoop::Current().Continue(Guard([this] {
        // What closes goes as the player has left it.
        if (isDue_ && IsPresented() && !hasLeft_) Draw();
    }));
}

void KeptDrawing::Draw() {
    // What the drawing itself changes is in the picture: it asks for no other.
    isDue_ = true;
    try {
        draw_();
    } catch (...) {
        isDue_ = false;
        throw;
    }
    isDue_ = false;
}

}  // namespace ui
