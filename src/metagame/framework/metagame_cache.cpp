/*
 * Connects observers to a cache's changes and looks up current ids in the request queue.
 */
#include "metagame/framework/metagame_cache.h"

#include <utility>

#include "metagame/framework/metagame_provider.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

engine::Subscription MetagameCache::AddCacheObserverCallback(std::function<void()> cacheChanged, bool addOnly) {
    // Runs before the subscription exists, so an exception here leaves nothing subscribed.
    if (!addOnly) cacheChanged();
    return CacheChanged.Subscribe(std::move(cacheChanged));
}

std::string MetagameCache::CurrentId(std::string_view id) const {
    return provider_.Queue().ProvisionalIds.Current(id);
}

}  // namespace metagame
