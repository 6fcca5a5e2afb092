#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/hero/metagame_hero_config.h"

namespace protos {
class DataPlayerSummon;
}

namespace metagame {

// What the player wishes for: stargazing brings elite heroes, and one of them may be chosen.
class MetagamePlayerSummonCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
    using HeroInfo = MetagameHeroConfig::HeroItemInfo;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return selectedHeroByType_.size(); }
    void UpdateCache(const protos::DataPlayerSummon& playerSummon);

    // The hero's key; empty when there is none. Stargazing begins with the first of its heroes.
    std::string GetSelectedHeroType(const std::string& summonType) const;
    // All that can be chosen, in the order in which they are shown.
    const std::vector<std::shared_ptr<const HeroInfo>>& StargazingOrderedHeroItemConfigs() const { return stargazing_; }
    static std::vector<std::shared_ptr<const HeroInfo>> GetStargazingHeroes(const MetagameHeroConfig& config);
    static bool ValidateHeroTypeForStargazing(const HeroInfo& hero);
    std::int64_t CountSummons(std::initializer_list<std::string_view> summonTypes) const;
    bool IsStargazingUnlocked() const;

    // Anything that can't be chosen changes nothing.
    void OptSetPlayerSummonSelectedHeroType(const std::string& summonType, const std::string& heroType);

private:
    std::map<std::string, std::string> selectedHeroByType_;
    std::vector<std::shared_ptr<const HeroInfo>> stargazing_;
};

}  // namespace metagame
