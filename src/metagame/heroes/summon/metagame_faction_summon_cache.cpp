/*
 * Mirrors what the server says about faction summons: the selected and unlocked factions and the
 * refresh time, with the odds and the next faction looked up in the configs. Only UpdateCache
 * looks those two up; the Opt methods change just the selection and the unlocked list.
 */
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"

#include <algorithm>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

void MetagameFactionSummonCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datafactionsummon());
}

void MetagameFactionSummonCache::UpdateCache(const protos::DataFactionSummon& factionSummon) {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    selectedFaction_ = factionSummon.selectedfaction();
    unlockedFactions_ = {factionSummon.unlockedfactions().begin(), factionSummon.unlockedfactions().end()};
    unixRefreshAt_ = factionSummon.unixrefreshat();
    summonConfig_ = configs.HeroConfig().GetFactionSummon(selectedFaction_);
    // Turns are counted from the first unlocked faction, not from the selected one.
    const std::string current = unlockedFactions_.empty() ? std::string() : unlockedFactions_.front();
    nextFaction_ = configs.FactionSummonConfig().GetNextFaction(current);
    NotifyObservers();
}

bool MetagameFactionSummonCache::IsFactionUnlocked(std::string_view faction) const {
    return std::ranges::find(unlockedFactions_, faction) != unlockedFactions_.end();
}

void MetagameFactionSummonCache::OptSelectFaction(const std::string& faction) {
    selectedFaction_ = faction;
    NotifyObservers();
}

void MetagameFactionSummonCache::OptUnlockFaction(const std::string& faction) {
    unlockedFactions_.push_back(faction);
    // Comes last because it notifies: observers then see the faction both unlocked and selected,
    // and hear of it once.
    OptSelectFaction(faction);
}

}  // namespace metagame
