/*
 * Keeps the player's faction towers and looks them up by match type, through the faction's name.
 * Reading a tower that isn't stored yields a fresh one by value and leaves the list alone;
 * changing one goes through Store, which adds it first. The server's list replaces everything, and
 * each change ends with a notification.
 */
#include "metagame/progression/towers/metagame_faction_tower_cache.h"

#include <algorithm>
#include <stdexcept>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

using battle::MatchType;

void MetagameFactionTowerCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datafactiontowers());
}

void MetagameFactionTowerCache::UpdateCache(
    const google::protobuf::RepeatedPtrField<protos::DataFactionTower>& towers) {
    // Pointers from TryGetFactionTower don't survive this.
    towers_ = std::vector<FactionTower>(towers.begin(), towers.end());
    NotifyObservers();
}

std::string MetagameFactionTowerCache::GetFactionNameForMatchType(MatchType matchType) {
    if (battle::IsFactionTower(matchType)) return std::string(Factions::GetFactionNameForMatchType(matchType));
    throw std::invalid_argument("Faction name not found for match type " + base::ToText(matchType));
}

const FactionTower* MetagameFactionTowerCache::TryGetFactionTower(MatchType matchType) const {
    const auto tower = std::ranges::find(towers_, GetFactionNameForMatchType(matchType), &FactionTower::FactionName);
    return tower == towers_.end() ? nullptr : &*tower;
}

FactionTower MetagameFactionTowerCache::GetFactionTower(MatchType matchType) const {
    if (const FactionTower* tower = TryGetFactionTower(matchType)) return *tower;
    // Starts at floor 1 with the full number of daily challenges.
    return {GetFactionNameForMatchType(matchType), 1, Provider().ConfigCache().FactionTowerConfig().DailyChallenges};
}

FactionTower& MetagameFactionTowerCache::Store(MatchType matchType) {
    // The cast is allowed because Store isn't const, so the tower found belongs to a list that may
    // be changed.
    if (const FactionTower* tower = TryGetFactionTower(matchType)) return const_cast<FactionTower&>(*tower);
    // Adding can move the other towers in memory, so references from earlier calls must not be
    // used afterwards.
    return towers_.emplace_back(GetFactionTower(matchType));
}

std::int32_t MetagameFactionTowerCache::LowestFloor() const {
    // min needs at least one element, hence the check.
    return towers_.empty() ? 0 : std::ranges::min(towers_, {}, &FactionTower::StageId).StageId;
}

void MetagameFactionTowerCache::SetStageId(MatchType matchType, std::int32_t stageId) {
    Store(matchType).StageId = stageId;
    NotifyObservers();
}

const MetagameStagesConfig::StageConfig* MetagameFactionTowerCache::GetStageConfig(MatchType matchType) const {
    return Provider().ConfigCache().StagesConfig().GetStageConfig(matchType, GetStageId(matchType));
}

std::vector<Reward> MetagameFactionTowerCache::GetMatchRewards(std::int32_t stageId, MatchType matchType) const {
    return GetFactionTower(matchType).GetMatchRewards(
        Provider().ConfigCache().StagesConfig().GetStageConfig(matchType, stageId));
}

std::vector<Reward> MetagameFactionTowerCache::GetNextMatchRewards(MatchType matchType) const {
    return GetMatchRewards(GetStageId(matchType), matchType);
}

std::vector<Reward> MetagameFactionTowerCache::OptAdvanceStage(MatchType matchType) {
    // Comes before the floor goes up, or the next floor's rewards would be returned: winning floor
    // 7 pays for 7 and leaves StageId at 8.
    std::vector<Reward> rewards = GetNextMatchRewards(matchType);
    FactionTower& tower = Store(matchType);
    ++tower.StageId;
    --tower.RemainingChallenges;
    NotifyObservers();
    return rewards;
}

}  // namespace metagame
