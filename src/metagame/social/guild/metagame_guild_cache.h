#pragma once

#include <cstdint>

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The player's guild.
class MetagameGuildCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    // The player has dealt damage to the boss that they are fighting.
    void OptReportMatch(std::int64_t damage) {
        damageOnBoss_ += damage;
        NotifyObservers();
    }
    std::int64_t DamageOnBoss() const { return damageOnBoss_; }

private:
    std::int64_t damageOnBoss_ = 0;
};

}  // namespace metagame
