/*
 * Finds what a portrait gives for a hero's rarity and tier. The rarity picks a key, the key picks
 * a list of steps, and the number of steps reached leads to the last of them. Each list has to be
 * sorted by rising tier, since counting stops at the first step above the tier given.
 */
#include "metagame/heroes/portrait/metagame_portrait_config.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/config/configuration.h"
#include "metagame/heroes/hero/factions.h"

namespace metagame {

std::string MetagamePortraitConfig::PortraitProgressionConfig::GetValueText() const {
    if (StatKey == "barrier-hp") return foundation::Localize("n_hp", foundation::ToShortNumber(Value));
    throw std::invalid_argument("There is no value text format for stat key: " + StatKey);
}

bool MetagamePortraitConfig::HeroHasStory(std::string_view heroKey) const {
    return std::ranges::find(HeroesWithStory, heroKey) != HeroesWithStory.end();
}

const std::vector<MetagamePortraitConfig::HeroStoryMetadata>& MetagamePortraitConfig::GetStoryMetadata(
    const std::string& heroKey) const {
    // Outlives the call, so that a reference to it can be returned.
    static const std::vector<HeroStoryMetadata> none;
    const auto* story = HeroesStoryMetadata.Find(heroKey);
    return story ? *story : none;
}

const std::string& MetagamePortraitConfig::GetProgressionKey(std::int32_t rarity) const {
    if (Rarities::IsElite(rarity)) return DefaultEliteProgressionKey;
    if (Rarities::IsRare(rarity)) return DefaultRareProgressionKey;
    throw std::invalid_argument("There is no progression key for rarity: " + std::to_string(rarity));
}

const std::vector<MetagamePortraitConfig::PortraitProgressionConfig>& MetagamePortraitConfig::GetProgressionConfigs(
    std::int32_t rarity) const {
    static const std::vector<PortraitProgressionConfig> none;
    // Tested first because GetProgressionKey throws for other rarities; with no steps the prize
    // number is 0 and the step null.
    if (!Rarities::IsElite(rarity) && !Rarities::IsRare(rarity)) return none;
    return Progression.At(GetProgressionKey(rarity));
}

const MetagamePortraitConfig::PortraitProgressionConfig* MetagamePortraitConfig::FindProgressionConfig(
    std::int32_t rarity, TierType tier) const {
    const auto reached = GetPortraitPrizeNumber(tier, rarity);
    // The number is one more than the index: with 3 steps reached, the step is at index 2.
    return reached == 0 ? nullptr : &GetProgressionConfigs(rarity)[static_cast<std::size_t>(reached - 1)];
}

std::int32_t MetagamePortraitConfig::GetPortraitPrizeNumber(TierType tier, std::int32_t rarity) const {
    const auto& steps = GetProgressionConfigs(rarity);
    // A step at exactly this tier counts as reached. When the third step is the first above it,
    // the result is 2; when none is above it, all steps count.
    const auto next = std::ranges::find_if(steps, [&](const auto& step) { return step.Tier > tier; });
    return static_cast<std::int32_t>(next - steps.begin());
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagamePortraitConfig>;
