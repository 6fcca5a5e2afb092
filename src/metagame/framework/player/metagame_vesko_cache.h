#pragma once

#include "metagame/framework/metagame_cache.h"
#include "metagame/framework/player/vesko_config.h"

namespace metagame {

// The settings of the performance telemetry, as the game configures it once it has started.
class MetagameVeskoCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData&) override { UpdateCache({}); }
    void UpdateCache(const metagame::VeskoConfig& config) { config_ = config; }
    const metagame::VeskoConfig& VeskoConfig() const { return config_; }

private:
    metagame::VeskoConfig config_;
};

}  // namespace metagame
