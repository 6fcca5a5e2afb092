/*
 * Turns a number of chests into rewards. Random gear is drawn piece by piece from the configured
 * gear of the chest's tier, and a second pass then hands out factions; other chests are passed on
 * closed. Both passes use the caller's generator, so the same result needs the same gear in the
 * same order and the same sequence of draws.
 */
#include "metagame/economy/chests/chest_helper.h"

#include <array>
#include <stdexcept>

#include "foundation/util/rng.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/heroes/hero/factions.h"

namespace metagame::Chests {

namespace {

TierType GetTier(const std::string& chestType) {
    constexpr std::array<std::string_view, 16> names = {"x", "c",  "r", "rx", "e",  "ex", "l",  "lx",
                                                        "m", "mx", "a", "a1", "a2", "a3", "a4", "a5"};
    // What follows the last underscore names the tier: "chest_randomgear_rx" gives "rx", at index
    // 3. The index is cast to TierType, so the list must keep the order of that enum.
    const std::string_view name = std::string_view(chestType).substr(chestType.rfind('_') + 1);
    for (std::size_t tier = 0; tier < names.size(); ++tier) {
        if (names[tier] == name) return static_cast<TierType>(tier);
    }
    throw std::out_of_range("There is no chest " + chestType);
}

}  // namespace

std::vector<Reward> GenerateChestContentReward(const std::string& chestType, std::int64_t amount,
                                               const MetagameGearConfig& config, foundation::Utils::Rng& rng) {
    if (!IsChestRandomGear(chestType)) return {{Categories::Chest, chestType, amount}};
    const TierType tier = GetTier(chestType);
    std::vector<const std::string*> pool;
    for (const auto& gear : config.Gears) {
        if (gear.Metadata.Tier == tier) pool.push_back(&gear.Id);
    }
    std::vector<Reward> gears;
    // Without gear of this tier nothing is drawn and the result is empty.
    for (std::int64_t i = 0; i < amount && !pool.empty(); ++i) {
        const std::int32_t drawn = rng.GenInt(static_cast<std::int32_t>(pool.size()));
        gears.emplace_back(Categories::Gear, *pool[static_cast<std::size_t>(drawn)], 1);
    }
    DrawFactions(gears, config, rng);
    return gears;
}

void DrawFactions(std::vector<Reward>& gears, const MetagameGearConfig& config, foundation::Utils::Rng& rng) {
    if (config.PercentWithFaction <= 0) return;
    for (Reward& gear : gears) {
        const auto* info = config.FindGearInfo(gear.Type);
        if (!info || !info->Metadata.CanHaveFaction) continue;
        // The generator's lowest digits follow from those that chose the piece: some would never get some factions.
        const std::int32_t drawn = rng.GenInt(0) >> 8;
        // The last two digits decide whether, the rest which: at 30 percent, 1234 gives 34 and no
        // faction, while 1229 gives 29 and the faction at 12 modulo the list's size.
        if (drawn % 100 >= config.PercentWithFaction) continue;
        gear.Faction = Factions::FactionList[static_cast<std::size_t>(drawn / 100) % Factions::FactionList.size()];
    }
}

}  // namespace metagame::Chests
