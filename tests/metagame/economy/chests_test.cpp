/*
 * Opens thousands of chests that hold one random piece of gear, each with a generator of its own
 * seed, and checks which pairs of kind and faction turn up and how often a faction is given at
 * all.
 */
#include <gtest/gtest.h>

#include <set>
#include <string_view>
#include <utility>
#include <vector>

#include "foundation/util/rng.h"
#include "metagame/economy/chests/chest_helper.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/heroes/hero/factions.h"

namespace metagame {

// They draw from a simple generator. Its patterns must keep no piece from any faction.
TEST(Chests, GiveEveryKindOfGearEveryFactionAndMostNone) {
    MetagameGearConfig config;
    config.PercentWithFaction = 25;
    std::vector<MetagameGearConfig::GearItemInfo> kinds;
    for (const char id : std::string_view("abcdefghijkl")) {
        auto& kind = kinds.emplace_back();
        kind.Id = id;
        kind.Metadata.Tier = TierType::E;
        // Kind a stands for gear that may not have a faction and has to come without one.
        kind.Metadata.CanHaveFaction = id != 'a';
    }
    config.Gears = kinds;
    std::set<std::pair<std::string, std::string>> drawn;
    int withFaction = 0;
    constexpr int chests = 4000;
    for (int seed = 0; seed < chests; ++seed) {
        foundation::Utils::Rng rng(static_cast<std::uint64_t>(seed));
        const Reward gear = Chests::GenerateChestContentReward("chest_randomgear_e", 1, config, rng).at(0);
        withFaction += !gear.Faction.empty();
        drawn.emplace(gear.Type, gear.Faction);
    }
    // Eleven kinds come with each faction or with none, and kind a adds a single pair.
    EXPECT_EQ(drawn.size(), 11 * (Factions::FactionList.size() + 1) + 1);
    // In whole numbers 4000 * 11 / 12 / 4 is 916, and 100 either way is allowed.
    EXPECT_NEAR(withFaction, chests * 11 / 12 / 4, chests / 40);
}

}  // namespace metagame
