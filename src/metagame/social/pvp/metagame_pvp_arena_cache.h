#pragma once

#include <cstdint>

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The arena against other players.
class MetagamePvPArenaCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    std::int32_t FreeTickets() const { return freeTickets_; }
    // Takes one of the free battles; false when there is none left.
    bool OptStartMatch() {
        if (freeTickets_ < 1) return false;
        --freeTickets_;
        NotifyObservers();
        return true;
    }

private:
    std::int32_t freeTickets_ = 0;
};

}  // namespace metagame
