#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/progression/towers/faction_tower.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}

namespace metagame {

// The floors reached in the towers of the factions. Calls with a match that is none of theirs throw.
class MetagameFactionTowerCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return towers_.size(); }
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataFactionTower>& towers);

    static std::string GetFactionNameForMatchType(battle::MatchType matchType);
    // Null when the server has sent none.
    const FactionTower* TryGetFactionTower(battle::MatchType matchType) const;
    // One that the server hasn't sent stands at its beginning.
    FactionTower GetFactionTower(battle::MatchType matchType) const;
    const std::vector<FactionTower>& GetAllFactionTowers() const { return towers_; }
    bool HasAnyFactionTower() const { return !towers_.empty(); }
    // 0 without any tower.
    std::int32_t LowestFloor() const;

    std::int32_t GetStageId(battle::MatchType matchType) const { return GetFactionTower(matchType).StageId; }
    void SetStageId(battle::MatchType matchType, std::int32_t stageId);
    // Of the floor to play next; null above the last one.
    const MetagameStagesConfig::StageConfig* GetStageConfig(battle::MatchType matchType) const;
    std::vector<Reward> GetMatchRewards(std::int32_t stageId, battle::MatchType matchType) const;
    std::vector<Reward> GetNextMatchRewards(battle::MatchType matchType) const;

    // A floor was won: returns what it pays.
    std::vector<Reward> OptAdvanceStage(battle::MatchType matchType);

private:
    FactionTower& Store(battle::MatchType matchType);

    std::vector<FactionTower> towers_;
};

}  // namespace metagame
