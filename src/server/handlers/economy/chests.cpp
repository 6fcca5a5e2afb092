/*
 * Turns a chest into the gear it holds. Chests of random gear are left to the metagame's
 * generator; for the others the config names a tier and a hero type, and each piece that matches
 * both is given. An unknown chest, or one without such a rule, yields an empty list, which callers
 * must expect.
 */
#include "server/handlers/economy/chests.h"

#include "foundation/util/rng.h"
#include "metagame/economy/chests/chest_helper.h"
#include "metagame/economy/chests/metagame_chests_config.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::Reward;

std::vector<Reward> OpenChest(RouteContext& context, const Reward& chest) {
    const auto& gears = Config<metagame::MetagameGearConfig>(context);
    foundation::Utils::Rng chance(context.Random()());
    if (metagame::Chests::IsChestRandomGear(chest.Type)) {
        return metagame::Chests::GenerateChestContentReward(chest.Type, chest.Amount, gears, chance);
    }
    std::vector<Reward> content;
    const auto* config = Config<metagame::MetagameChestsConfig>(context).Chests.Find(chest.Type);
    if (!config || !config->IsRuleGearSet()) return content;
    const auto& set = config->RuleGearSet;
    for (const auto& gear : gears.Gears) {
        const bool belongs = gear.Metadata.Tier == set.Tier && gear.Metadata.HeroType == set.HeroType;
        // Two chests of a set with four matching pieces make eight rewards of amount 1, because
        // GiveGear creates one piece per reward.
        for (std::int64_t i = 0; belongs && i < chest.Amount; ++i)
            content.emplace_back(metagame::Categories::Gear, gear.Id, 1);
    }
    metagame::Chests::DrawFactions(content, gears, chance);
    return content;
}

}  // namespace server
