/*
 * Works out which single heroes and pieces of gear a reward stands for, and what a hero on trial
 * wears. SplitRewards() settles the tier of a hero and the end of a trial; MakeTrialGears() takes
 * such a hero, whose end the gear shares, and a tier like the one from GetAverageGearTier(). Time,
 * heroes and config all come in as arguments and no cache is read, so both sides can work from the
 * same input.
 */
#include "metagame/economy/rewards/reward_rules.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/core/numbers.h"

namespace metagame::RewardRules {

std::vector<Reward> SplitRewards(const std::vector<Reward>& rewards, const MetagameHeroConfig& config,
                                 const HeroList& bestHeroes, std::int64_t now, std::string_view origin) {
    std::vector<Reward> single;
    single.reserve(rewards.size());
    for (const Reward& reward : rewards) {
        const bool isTrial = reward.Category == Categories::TrialHero;
        const bool isHero = isTrial || reward.Category == Categories::Hero;
        if (!isHero && reward.Category != Categories::Gear) {
            single.push_back(reward);
            continue;
        }
        // The id isn't carried over, as all copies made below would share it.
        Reward one = Reward(reward.Category, reward.Type, 1, reward.Tier).WithFaction(reward.Faction);
        one.DurationSeconds = reward.DurationSeconds;
        if (isHero) {
            const auto& hero = config.GetHeroInfo(reward.Type, fmt::format("RewardApplier:{}", origin));
            one.Tier = std::max(one.Tier, config.GetInitialTierByRarity(hero.Metadata.Rarity));
        }
        if (isTrial) {
            // This can only raise the tier: if the rarity begins at 3, an average of 5 gives 5,
            // while an average of 2 leaves 3.
            one.Tier = std::max(one.Tier, static_cast<TierType>(GetAverageTier(bestHeroes)));
            one.UnixExpiresAt = now + reward.DurationSeconds;
        }
        // An amount of 3 becomes three rewards of 1; an amount of 0 still becomes one.
        single.insert(single.end(), static_cast<std::size_t>(std::max<std::int64_t>(1, reward.Amount)), one);
    }
    return single;
}

std::int32_t GetAverageGearTier(const HeroList& heroes, const GearList& gears) {
    std::int32_t tiers = 0;
    std::int32_t count = 0;
    for (const GearPtr& gear : gears) {
        const bool isWorn = gear->IsEquipped() && std::ranges::any_of(heroes, [&](const HeroPtr& hero) {
                                return hero->Id() == gear->HeroId();
                            });
        if (!isWorn) continue;
        tiers += static_cast<std::int32_t>(gear->Tier());
        ++count;
    }
    // Worn tiers of 3, 4 and 4 give 11 / 3, so 3. Empty slots don't pull the average down, as only
    // worn pieces are counted.
    return count == 0 ? 0 : engine::ToInt32(std::floor(static_cast<float>(tiers) / static_cast<float>(count)));
}

std::string GetTrialGearId(std::string heroId, std::string_view slot) {
    // All random ids have another digit there.
    constexpr std::size_t version = 14;
    // Slot index 0 gives 'a', index 1 gives 'b', so the pieces of one hero differ from each other
    // in this one character.
    if (heroId.size() > version) heroId[version] = static_cast<char>('a' + Gears::GetIndexForGearSlot(slot));
    return heroId;
}

GearList MakeTrialGears(const Reward& hero, const std::string& heroId, std::int32_t averageGearTier,
                        const MetagameHeroConfig& heroes, const MetagameGearConfig& gears) {
    const auto& metadata = heroes.GetHeroInfo(hero.Type, "RewardApplier:TrialHero").Metadata;
    const auto& levels = gears.GetTotalLevelUpExpList(static_cast<TierType>(averageGearTier));
    const std::int32_t exp = levels.empty() ? 0 : *std::ranges::max_element(levels);
    GearList worn;
    for (const char* slot : {"hand", "head", "body", "foot"}) {
        // An average of 3 asks for ids that end in 4. A slot without such gear in the config is
        // left out, so fewer than four pieces may come back.
        const auto* info = gears.FindGearInfo(fmt::format("gear_{}_{}_{}", metadata.Type, slot, averageGearTier + 1));
        if (!info) continue;
        auto gear = std::make_shared<Gear>(info->Id, exp, std::string());
        gear->SetId(GetTrialGearId(heroId, slot));
        gear->PutOn(heroId, metadata.Faction);
        gear->SetUnixExpiresAt(hero.UnixExpiresAt);
        GearEnricher(gears).Enrich(*gear);
        worn.push_back(std::move(gear));
    }
    return worn;
}

}  // namespace metagame::RewardRules
