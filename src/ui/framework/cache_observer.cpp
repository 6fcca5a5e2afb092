#include "ui/framework/cache_observer.h"

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "metagame/framework/metagame_cache.h"

namespace ui {

namespace {

constexpr std::uint64_t NoFrame = 0;

bool CanListen(ObserverType type, bool isPresented, bool isFocused, bool isObserving) {
    return isPresented && isObserving && (isFocused || type == ObserverType::Present);
}

// Whoever can't listen ends the own subscription with the first change: without one while the screen is presented, an
// observer has missed something. Changes in the frame in which a method began to work unobserved are its own, and it
// draws them itself.
template <class Observers>
void Subscribe(Observers& observers, std::size_t index, bool listens, std::uint64_t ownFrame = NoFrame) {
    auto& observer = observers[index];
    if (listens) {
        observer.subscription = observer.cache->AddCacheObserverCallback(observer.callback);
        return;
    }
    observer.subscription = observer.cache->AddCacheObserverCallback([&observers, index, ownFrame] {
        if (FrameLoop::Current().Frame() != ownFrame) observers[index].subscription.Reset();
    });
}

}  // namespace

void CacheObserver::Add(metagame::MetagameCache& cache, std::function<void()> callback, ObserverType type) {
    observers_.push_back({&cache, std::move(callback), type, {}});
    if (isPresented_)
        Subscribe(observers_, observers_.size() - 1, CanListen(type, isPresented_, isFocused_, isObserving_));
}

void CacheObserver::Set(bool& flag, bool value) {
    const auto canListen = [this](ObserverType type) {
        return CanListen(type, isPresented_, isFocused_, isObserving_);
    };
    const bool wasPresented = isPresented_;
    std::vector<bool> listened;
    for (const ObserverInfo& info : observers_) listened.push_back(canListen(info.type));
    flag = value;
    const std::uint64_t ownFrame = &flag == &isObserving_ && !value ? FrameLoop::Current().Frame() : NoFrame;
    for (std::size_t i = 0; i < observers_.size(); ++i) {
        const bool listens = canListen(observers_[i].type);
        const bool hasMissed = wasPresented && !observers_[i].subscription;
        if (!isPresented_)
            observers_[i].subscription.Reset();
        else if (!wasPresented || (!hasMissed && listens != listened[i]))
            Subscribe(observers_, i, listens, ownFrame);
    }
    Refresh();
}

// Tells what was missed.
void CacheObserver::Refresh() {
    // By index: a callback may add others, or close the screen.
    for (std::size_t i = 0; i < observers_.size(); ++i) {
        const ObserverType type = observers_[i].type;
        if (observers_[i].subscription || !CanListen(type, isPresented_, isFocused_, isObserving_)) continue;
        Subscribe(observers_, i, true);
        const std::function<void()> callback = observers_[i].callback;
        try {
            callback();
        } catch (...) {
            ReportCurrentFault("CacheChanged");
        }
    }
}

CacheObserveDisabler::CacheObserveDisabler(CacheObserver& observer)
    : stopped_(observer.IsObserving() ? &observer : nullptr), life_(observer.life_.Token()) {
    observer.StopObserve();
}

void CacheObserveDisabler::Dispose() {
    CacheObserver* observer = std::exchange(stopped_, nullptr);
    if (observer && !life_.IsCancelled()) observer->StartObserve();
}

}  // namespace ui
