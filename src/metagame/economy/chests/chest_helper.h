#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace foundation::Utils {
class Rng;
}

namespace metagame {

struct MetagameGearConfig;

namespace Chests {

constexpr bool IsChestRandomGear(std::string_view chestType) {
    return chestType.starts_with("chest_randomgear_");
}
constexpr bool IsChestGuildBoss(std::string_view chestType) {
    return chestType.starts_with("chest_guild_boss_");
}

// What so many chests hold. Only random gear is drawn, and the same for the same generator, on the server too; other
// chests stay closed. Throws std::out_of_range for random gear of a tier that doesn't exist.
std::vector<Reward> GenerateChestContentReward(const std::string& chestType, std::int64_t amount,
                                               const MetagameGearConfig& config, foundation::Utils::Rng& rng);
// Gives some of the gear in a chest a faction: as many as the configuration says, and only kinds that can have one.
void DrawFactions(std::vector<Reward>& gears, const MetagameGearConfig& config, foundation::Utils::Rng& rng);

}  // namespace Chests

}  // namespace metagame
