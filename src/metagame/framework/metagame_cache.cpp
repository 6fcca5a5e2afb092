#include "metagame/framework/metagame_cache.h"

#include <utility>

namespace metagame {

engine::Subscription MetagameCache::AddCacheObserverCallback(std::function<void()> cacheChanged, bool addOnly) {
    if (!addOnly) cacheChanged();
    return CacheChanged.Subscribe(std::move(cacheChanged));
}

}  // namespace metagame
