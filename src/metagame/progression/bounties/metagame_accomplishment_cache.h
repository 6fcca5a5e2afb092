#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// What the player has achieved for good: bounties, by rarity and kind, and the last stages.
class MetagameAccomplishmentCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return accomplishments_.size(); }

    const std::map<std::string, std::int32_t>& CachedAccomplishments() const { return accomplishments_; }
    void OptIncrementAccomplishment(const std::string& name);

private:
    std::map<std::string, std::int32_t> accomplishments_;
};

}  // namespace metagame
