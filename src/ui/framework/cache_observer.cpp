/*
 * Passes cache changes on to callbacks while the screen may listen, and otherwise marks them as
 * missed. Presentation decides whether there are subscriptions at all; focus and observing only
 * decide whether Hear calls back or marks. All three flags change through Set, which ends by
 * telling what was missed, once per observer however many changes there were.
 */
#include "ui/framework/cache_observer.h"

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "metagame/framework/metagame_cache.h"

namespace ui {

void CacheObserver::Add(metagame::MetagameCache& cache, std::function<void()> callback, ObserverType type) {
    observers_.push_back({&cache, std::move(callback), type});
    if (isPresented_) Subscribe(observers_.size() - 1);
}

void CacheObserver::Set(bool& flag, bool value) {
    const bool wasPresented = isPresented_;
    flag = value;
    // After a StopObserve in frame 120, a change in frame 120 isn't marked, while one in frame 121
    // is, and is told once the observer listens again.
    if (&flag == &isObserving_ && !value) deafSince_ = FrameLoop::Current().Frame();
    for (std::size_t i = 0; i < observers_.size() && isPresented_ != wasPresented; ++i) {
        observers_[i].hasMissed = false;
        isPresented_ ? Subscribe(i) : observers_[i].subscription.Reset();
    }
    TellWhatWasMissed();
}

void CacheObserver::Subscribe(std::size_t index) {
    ObserverInfo& observer = observers_[index];
    // Captures the index and not a reference, because a later Add may move the observers in
    // memory.
    observer.subscription = observer.cache->AddCacheObserverCallback([this, index] { Hear(index); });
}

void CacheObserver::Hear(std::size_t index) {
    if (Listens(observers_[index].type)) {
        // A callback may add others, or close the screen.
        const std::function<void()> callback = observers_[index].callback;
        return callback();
    }
    // What changes in the frame in which a method began to work unobserved is its own doing, and it draws that itself.
    if (FrameLoop::Current().Frame() != deafSince_) observers_[index].hasMissed = true;
}

void CacheObserver::TellWhatWasMissed() {
    for (std::size_t i = 0; i < observers_.size(); ++i) {
        if (!observers_[i].hasMissed || !Listens(observers_[i].type)) continue;
        // Cleared ahead of the call, so a callback that throws is reported and not tried again,
        // and the others still get their turn.
        observers_[i].hasMissed = false;
        try {
            Hear(i);
        } catch (...) {
            ReportCurrentFault("CacheChanged");
        }
    }
}

// Only a disabler that found the observer running remembers it. Of two nested ones the inner
// restarts nothing, and the outer does.
CacheObserveDisabler::CacheObserveDisabler(CacheObserver& observer)
    : stopped_(observer.IsObserving() ? &observer : nullptr), life_(observer.life_.Token()) {
    observer.StopObserve();
}

void CacheObserveDisabler::Dispose() {
    CacheObserver* observer = std::exchange(stopped_, nullptr);
    if (observer && !life_.IsCancelled()) observer->StartObserve();
}

}  // namespace ui
