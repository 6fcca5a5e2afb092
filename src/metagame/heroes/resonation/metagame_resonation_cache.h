#pragma once

#include <algorithm>
#include <cstdint>

#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_config.h"

namespace protos {
class DataResonation;
}

namespace metagame {

// The level that resonated heroes share, and how many may.
class MetagameResonationCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return static_cast<std::size_t>(capacity_); }
    void UpdateCache(const protos::DataResonation& resonation);

    std::int32_t Level() const { return level_; }
    std::int32_t Capacity() const { return capacity_; }
    // How far any hero may be levelled up now, and the level that has to be reached here before one of that level may
    // go on.
    std::int32_t LevelCap() const { return MetagameResonationConfig::GetLevelCap(level_); }
    static std::int32_t NextLevelCap(std::int32_t heroLevel) { return std::max(60, heroLevel / 20 * 20 - 20); }

    // Levels or heroes have changed. True when the shared level did, or when heroes stopped resonating; the hero cache
    // then has to be told.
    bool UpdateResonatedLevel();
    void OptUnlockSlot(std::int32_t numberOfSlots);

private:
    std::int32_t level_ = 0;
    std::int32_t capacity_ = 0;
};

}  // namespace metagame
