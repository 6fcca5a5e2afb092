#include "ui/framework/cache_observer.h"

#include "metagame/framework/metagame_cache.h"

namespace ui {

void CacheObserver::Add(metagame::MetagameCache& cache, std::function<void()> callback, ObserverType type) {
    observers_.push_back({&cache, std::move(callback), type, {}});
    Refresh();
}

void CacheObserver::Set(bool& flag, bool value) {
    flag = value;
    Refresh();
}

void CacheObserver::Refresh() {
    for (ObserverInfo& info : observers_) {
        if (!isObserving_ || !(info.type == ObserverType::Focus ? isFocused_ : isPresented_))
            info.subscription.Reset();
        else if (!info.subscription)
            info.subscription = info.cache->AddCacheObserverCallback(info.callback);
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
