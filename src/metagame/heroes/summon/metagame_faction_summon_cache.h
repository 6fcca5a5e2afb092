#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/hero/metagame_hero_config.h"

namespace protos {
class DataFactionSummon;
}

namespace metagame {

// The summon of heroes of one faction: which is selected, and which others the player has.
class MetagameFactionSummonCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return unlockedFactions_.size(); }
    void UpdateCache(const protos::DataFactionSummon& factionSummon);

    const std::string& SelectedFaction() const { return selectedFaction_; }
    const std::vector<std::string>& UnlockedFactions() const { return unlockedFactions_; }
    bool IsFactionUnlocked(std::string_view faction) const;
    std::int64_t UnixRefreshAt() const { return unixRefreshAt_; }

    // The odds for the selected faction, and the one whose turn comes next. Both wait for the server's next word after a
    // selection.
    const MetagameHeroConfig::SummonConfig& SummonConfig() const { return summonConfig_; }
    const std::string& NextFaction() const { return nextFaction_; }

    void OptSelectFaction(const std::string& faction);
    void OptUnlockFaction(const std::string& faction);

private:
    std::string selectedFaction_;
    std::vector<std::string> unlockedFactions_;
    std::int64_t unixRefreshAt_ = 0;
    std::string nextFaction_;
    MetagameHeroConfig::SummonConfig summonConfig_;
};

}  // namespace metagame
