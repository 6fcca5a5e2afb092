/*
 * Gives a chest its random id and reads its tier from the configuration's rule; tier X stands for
 * rules without a tier.
 */
#include "metagame/economy/chests/chest.h"

#include "engine/device/guid.h"

namespace metagame {

Chest::Chest(const MetagameChestsConfig::ChestConfig& config, std::int64_t amount, bool doubled)
    : config_(config), id_(engine::RandomGuid()), amount_(amount), doubled_(doubled) {}

TierType Chest::Tier() const {
    if (config_.IsRuleRandomGear()) return config_.RuleRandomGear.Tier;
    return config_.IsRuleGearSet() ? config_.RuleGearSet.Tier : TierType::X;
}

}  // namespace metagame
