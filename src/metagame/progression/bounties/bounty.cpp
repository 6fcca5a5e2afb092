/*
 * Builds a bounty slot from the server's message, works out its state at a given moment, and
 * checks a group of heroes against its requirements. The state isn't stored but follows from
 * Collected, HeroIDs and FinishTime, so whoever changes those fields moves the slot on.
 */
#include "metagame/progression/bounties/bounty.h"

#include <algorithm>

#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "protocol/data_bounty.pb.h"

namespace metagame::Bounty {

BountySlot::BountySlot(const protos::DataBountySlot& message, bool doubleRewards)
    : SlotID(message.slotid()),
      LastUpdateTime(message.lastupdatetime()),
      Collected(message.collected()),
      FinishTime(message.finishtime()),
      HeroIDs(message.heroids().begin(), message.heroids().end()),
      MissionName(message.missionname()),
      PlayerHeroSlotsAmount(message.playerheroslotsamount()),
      FriendHeroSlotsAmount(message.friendheroslotsamount()),
      BountyRank(message.bountyrank()),
      BountyRarity(message.bountyrarity()),
      Duration(message.duration()),
      Rewards(ToRewards(message.rewards())) {
    for (const auto& requirement : message.rarityrequirement())
        RarityRequirements[requirement.rarity()] = requirement.amount();
    for (const auto& requirement : message.factionrequirement()) {
        FactionRequirements[requirement.faction()] = requirement.amount();
    }
    if (doubleRewards) RewardHelper::MarkDoubled(Rewards, true);
}

BountySlotState BountySlot::GetState(std::int64_t now) const {
    // Has to be asked first: collecting also clears the heroes, and the slot would then pass for
    // Waiting.
    if (Collected) return BountySlotState::Collected;
    if (HeroIDs.empty()) return BountySlotState::Waiting;
    // With a FinishTime of 100 the slot is OnGoing at 99 and ToCollect at 100.
    return now < FinishTime ? BountySlotState::OnGoing : BountySlotState::ToCollect;
}

bool BountySlot::FulfillAllRequirements(const std::vector<std::shared_ptr<Hero>>& heroes) const {
    const auto isMet = [&](const auto& requirement) {
        return MetagameBountyConfig::GetRequirementFulfillmentAmount(requirement.first, heroes) >= requirement.second;
    };
    // Each requirement is counted over the whole group, so one hero can serve a tier and a faction
    // at once. Empty maps ask for nothing.
    return std::ranges::all_of(RarityRequirements, isMet) && std::ranges::all_of(FactionRequirements, isMet);
}

}  // namespace metagame::Bounty
