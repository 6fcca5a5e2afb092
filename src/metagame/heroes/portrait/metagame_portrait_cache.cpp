/*
 * Keeps one portrait per hero key, with the highest tier reached, the tier whose prizes were
 * collected, and what the player has seen. Login data replaces the whole set; later, heroes gained
 * or raised and the Opt methods change single entries ahead of the server's answer. Public methods
 * that change entries notify the observers once they are done, while the private helpers leave
 * that to their callers. Rarity isn't stored in the cache but looked up in the hero config.
 */
#include "metagame/heroes/portrait/metagame_portrait_cache.h"

#include <algorithm>
#include <stdexcept>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

void MetagamePortraitCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.dataportrait());
}

void MetagamePortraitCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataPortrait>& portraits) {
    // Portraits missing from the new data must vanish, so the old ones go first. If a key comes
    // twice, the later entry wins.
    portraits_.Clear();
    for (const protos::DataPortrait& portrait : portraits) portraits_[portrait.iteminfoid()] = Portrait(portrait);
    NotifyObservers();
}

const Portrait& MetagamePortraitCache::GetPortrait(const std::string& heroKey) const {
    if (const Portrait* portrait = FindPortrait(heroKey)) return *portrait;
    throw std::out_of_range("Portrait not found for hero: " + heroKey);
}

bool MetagamePortraitCache::HasSeenHero(const std::string& heroKey) const {
    const Portrait* portrait = FindPortrait(heroKey);
    return portrait && portrait->SeenHero;
}

bool MetagamePortraitCache::HasSeenStory(const std::string& heroKey) const {
    const Portrait* portrait = FindPortrait(heroKey);
    // Without a portrait the answer is false, even for a hero that has no story.
    return portrait && (portrait->SeenStory || !Provider().ConfigCache().PortraitConfig().HeroHasStory(heroKey));
}

std::int32_t MetagamePortraitCache::GetRarity(const std::string& heroKey) const {
    return Provider().ConfigCache().HeroConfig().GetHeroInfo(heroKey, "PortraitCache").Metadata.Rarity;
}

bool MetagamePortraitCache::HasPortraitProgressionPrizeToCollect(const std::string& heroKey) const {
    const Portrait* portrait = FindPortrait(heroKey);
    // The order matters: rarity and config are looked up only for an existing portrait and with
    // the feature on.
    return portrait && Provider().FeatureFlagCache().IsPortraitUnionsEnabled() &&
           portrait->HasPrizeToCollect(GetRarity(heroKey), Provider().ConfigCache().PortraitConfig());
}

bool MetagamePortraitCache::HasAnyPortraitProgressionPrizeToCollect() const {
    return std::ranges::any_of(portraits_,
                               [this](const auto& entry) { return HasPortraitProgressionPrizeToCollect(entry.first); });
}

base::OrderedMap<std::string, std::int32_t> MetagamePortraitCache::GetProgressionStatMap() const {
    base::OrderedMap<std::string, std::int32_t> stats;
    if (!Provider().FeatureFlagCache().IsPortraitUnionsEnabled()) return stats;
    const MetagamePortraitConfig& config = Provider().ConfigCache().PortraitConfig();
    for (const auto& [heroKey, portrait] : portraits_) {
        // Only the step of the collected tier counts; lower steps aren't added to it. Two
        // portraits whose steps give 5 and 3 to the same stat make 8.
        const auto* step = config.FindProgressionConfig(GetRarity(heroKey), portrait.CollectedTier);
        if (step) stats[step->StatKey] += step->Value;
    }
    return stats;
}

Portrait& MetagamePortraitCache::GetOrAdd(const std::string& heroKey) {
    // Looks before using operator[], which would add an entry and hide that the portrait is new
    // and needs its key and starting tier.
    if (Portrait* portrait = portraits_.Find(heroKey)) return *portrait;
    Portrait& portrait = portraits_[heroKey];
    portrait.HeroInfoID = heroKey;
    portrait.MaxTier = Provider().ConfigCache().HeroConfig().GetInitialTierByRarity(GetRarity(heroKey));
    return portrait;
}

void MetagamePortraitCache::RaiseTier(const Hero& hero) {
    // Must be read before GetOrAdd, after which the portrait always exists.
    const bool isKnown = HasHeroPortrait(hero.HeroKey());
    Portrait& portrait = GetOrAdd(hero.HeroKey());
    // A new portrait takes the hero's tier even if that is below the initial one: initial 3 and
    // hero 2 give 2. A known portrait only rises: at 5, a hero of tier 4 changes nothing.
    if (!isKnown || portrait.MaxTier < hero.Tier()) portrait.MaxTier = hero.Tier();
}

void MetagamePortraitCache::AddPortraits(const HeroList& heroes) {
    for (const HeroPtr& hero : heroes) {
        if (!hero->IsTrial()) RaiseTier(*hero);
    }
    NotifyObservers();
}

void MetagamePortraitCache::TryUpdateMaxTier(const HeroList& heroes) {
    for (const HeroPtr& hero : heroes) RaiseTier(*hero);
    // Observers are told once for the whole list, whether or not a tier rose.
    NotifyObservers();
}

void MetagamePortraitCache::OptMarkHeroSeen(const std::string& heroKey) {
    GetOrAdd(heroKey).SeenHero = true;
    NotifyObservers();
}

std::vector<Reward> MetagamePortraitCache::OptMarkStorySeen(const std::string& heroKey) {
    GetOrAdd(heroKey).SeenStory = true;
    NotifyObservers();
    // Only rare heroes bring a reward for their story. Whether it was seen before isn't checked
    // here, so callers have to ask HasSeenStory first, or the reward is returned again.
    if (!Rarities::IsRare(GetRarity(heroKey))) return {};
    return Provider().ConfigCache().PortraitConfig().RareSeenRewards;
}

std::vector<Reward> MetagamePortraitCache::OptCollectProgression(const std::string& heroKey) {
    Portrait* portrait = portraits_.Find(heroKey);
    if (!portrait) return {};
    // The rewards are only returned, not credited here. The feature flag isn't checked either;
    // HasPortraitProgressionPrizeToCollect does that.
    std::vector<Reward> rewards =
        portrait->CollectProgression(GetRarity(heroKey), Provider().ConfigCache().PortraitConfig());
    NotifyObservers();
    return rewards;
}

}  // namespace metagame
