/*
 * Reads a tower from its message and works out a floor's rewards, on a copy so that the shared
 * configuration stays as it is.
 */
#include "metagame/progression/towers/faction_tower.h"

#include "protocol/data_faction_tower.pb.h"

namespace metagame {

FactionTower::FactionTower(const protos::DataFactionTower& message)
    : FactionTower(message.factionname(), message.stageid(), message.remainingchallenges()) {}

std::vector<Reward> FactionTower::GetMatchRewards(const MetagameStagesConfig::StageConfig* floor) const {
    if (!floor) return {};
    std::vector<Reward> rewards = floor->Rewards;
    for (Reward& reward : rewards) {
        // Only this exact text is replaced; other types pass unchanged.
        if (reward.Type == "currency_summon_card_rare_%s") reward.Type = "currency_summon_card_rare_" + FactionName;
    }
    return rewards;
}

}  // namespace metagame
