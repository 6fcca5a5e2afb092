/*
 * Maps quest ids to the origins of their rewards, and hero tiers to their weight in elite steps.
 */
#include "metagame/progression/quests/quests.h"

#include <array>
#include <stdexcept>

namespace metagame {

std::string Quests::GetRewardOriginForQuestId(std::string_view id) {
    if (id == Daily) return "DailyQuestReward";
    if (id == Weekly) return "WeeklyQuestReward";
    if (id == Campaign) return "CampaignQuestReward";
    if (id == Bootcamp) return "BootcampQuestReward";
    if (id == FirstDailyLogin) return "DailyLoginQuestReward";
    if (id == AssemblyOfHeroes) return "AssemblyOfHeroesQuestReward";
    // Compared as a prefix, so more text may follow; the ids above must match in full.
    if (id.starts_with(Exploration)) return "ExplorationQuestReward";
    throw std::invalid_argument("Unhandled Quest Reward Origin for quest id " + std::string(id));
}

std::int64_t Quests::Helper::GetAcquireEliteHeroForTier(TierType tier) {
    static constexpr std::array<std::int64_t, 12> weights = {1, 2, 6, 8, 16, 24, 28, 30, 32, 34, 36, 38};
    if (tier < TierType::E) return 0;
    // Tier E has index 0 and weighs 1, three tiers up weighs 8. A tier beyond the twelve weights
    // makes at() throw.
    return weights.at(static_cast<std::size_t>(tier) - static_cast<std::size_t>(TierType::E));
}

}  // namespace metagame
