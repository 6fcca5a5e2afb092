/*
 * Finds chests by type and fills their configuration from JSON, emptying it first so that a reload
 * replaces the chests.
 */
#include "metagame/economy/chests/metagame_chests_config.h"

#include <stdexcept>

#include "metagame/framework/config/configuration.h"

namespace metagame {

const MetagameChestsConfig::ChestConfig& MetagameChestsConfig::GetChestConfig(const std::string& chestType) const {
    // The reference points into Chests, so it must not be kept across a refill, which clears them.
    if (const ChestConfig* chest = Chests.Find(chestType)) return *chest;
    throw std::out_of_range("There is no chest " + chestType);
}

// The chests of an earlier configuration go.
static void FillValue(base::JsonValue json, MetagameChestsConfig& config) {
    config.Chests.Clear();
    base::FillValue<MetagameChestsConfig>(json, config);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameChestsConfig>;
