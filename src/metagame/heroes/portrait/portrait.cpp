/*
 * Compares the highest tier reached with the tier last collected to tell whether a portrait has a
 * prize waiting. Collecting raises CollectedTier straight to the last step reached, so a second
 * call finds nothing until MaxTier reaches a further step.
 */
#include "metagame/heroes/portrait/portrait.h"

#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "protocol/data_portrait.pb.h"

namespace metagame {

Portrait::Portrait(const protos::DataPortrait& message)
    : HeroInfoID(message.iteminfoid()),
      SeenHero(message.seenhero()),
      SeenStory(message.seenstory()),
      MaxTier(static_cast<TierType>(message.maxtier())),
      CollectedTier(static_cast<TierType>(message.collectedtier())) {}

TierType Portrait::GetProgressionTierToCollect(std::int32_t rarity, const MetagamePortraitConfig& config) const {
    if (CollectedTier >= MaxTier) return TierType::X;
    // When MaxTier lies between two steps, this can be the step already taken; HasPrizeToCollect
    // then compares and says no.
    const auto* step = config.FindProgressionConfig(rarity, MaxTier);
    return step ? step->Tier : TierType::X;
}

std::vector<Reward> Portrait::CollectProgression(std::int32_t rarity, const MetagamePortraitConfig& config) {
    if (!HasPrizeToCollect(rarity, config)) return {};
    // Has to be read before the next line overwrites CollectedTier.
    const bool isFirst = CollectedTier == TierType::X;
    CollectedTier = GetProgressionTierToCollect(rarity, config);
    if (!isFirst) return {};
    return Rarities::IsElite(rarity) ? config.EliteSeenRewards : config.RareSeenRewards;
}

}  // namespace metagame
