/*
 * Keeps the hero chosen for each summon type and the ordered list of heroes that stargazing
 * offers. UpdateCache takes the choices from the server and rebuilds the list from the hero
 * config; the same rarity test decides which heroes enter the list and which may be chosen
 * locally. Whether stargazing is open is worked out anew on each call from summon counts, config
 * and a feature flag.
 */
#include "metagame/heroes/summon/metagame_player_summon_cache.h"

#include <algorithm>
#include <array>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/factions.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

namespace {

constexpr std::string_view Stargazing = "stargazing";

// Heroes of any other faction come first.
std::ptrdiff_t GetFactionPlace(std::string_view faction) {
    // The index is the sort key: dark gives 0, ice 5, and an unlisted faction -1.
    static constexpr std::array<std::string_view, 6> order = {"dark", "light", "fire", "nature", "electro", "ice"};
    const auto found = std::ranges::find(order, faction);
    return found == order.end() ? -1 : found - order.begin();
}

}  // namespace

void MetagamePlayerSummonCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.dataplayersummon());
}

void MetagamePlayerSummonCache::UpdateCache(const protos::DataPlayerSummon& playerSummon) {
    selectedHeroByType_ = {playerSummon.selectedherobytype().begin(), playerSummon.selectedherobytype().end()};
    stargazing_ = GetStargazingHeroes(Provider().ConfigCache().HeroConfig());
    NotifyObservers();
}

std::vector<std::shared_ptr<const MetagameHeroConfig::HeroItemInfo>> MetagamePlayerSummonCache::GetStargazingHeroes(
    const MetagameHeroConfig& config) {
    std::vector<std::shared_ptr<const HeroInfo>> heroes;
    for (const HeroInfo& hero : config.Heroes) {
        if (ValidateHeroTypeForStargazing(hero)) heroes.push_back(config.Heroes.Share(hero));
    }
    // Within a faction the newest first.
    std::ranges::reverse(heroes);
    // Has to be stable to keep the reversed order. From fire A, dark B, fire C in the config,
    // reversing gives C, B, A, and sorting gives B, C, A.
    std::ranges::stable_sort(heroes, {}, [](const auto& hero) { return GetFactionPlace(hero->Metadata.Faction); });
    return heroes;
}

std::string MetagamePlayerSummonCache::GetSelectedHeroType(const std::string& summonType) const {
    const auto selected = selectedHeroByType_.find(summonType);
    if (selected != selectedHeroByType_.end()) return selected->second;
    // The list is tested before front(), which needs an element; other summon types without a
    // choice give an empty key.
    return summonType == Stargazing && !stargazing_.empty() ? stargazing_.front()->Id : std::string();
}

bool MetagamePlayerSummonCache::ValidateHeroTypeForStargazing(const HeroInfo& hero) {
    return Rarities::IsElite(hero.Metadata.Rarity);
}

std::int64_t MetagamePlayerSummonCache::CountSummons(std::initializer_list<std::string_view> summonTypes) const {
    std::int64_t count = 0;
    for (const std::string_view type : summonTypes) count += Provider().PlayerCache().GetSummonCountForType(type);
    return count;
}

bool MetagamePlayerSummonCache::IsStargazingUnlocked() const {
    const auto* summon = Provider().ConfigCache().HeroConfig().Summons.Find(std::string(Stargazing));
    // A missing summon ends the test before it is dereferenced. Basic and faction summons add up:
    // for a threshold of 50, 30 and 20 are enough.
    return summon && CountSummons({"basic", "faction"}) >= summon->SummonsToUnlock &&
           Provider().FeatureFlagCache().IsSummonUnlocked();
}

void MetagamePlayerSummonCache::OptSetPlayerSummonSelectedHeroType(const std::string& summonType,
                                                                   const std::string& heroType) {
    const HeroInfo* hero = Provider().ConfigCache().HeroConfig().FindHero(heroType);
    // An unknown hero has to be ruled out first, since the rarity test dereferences it.
    if (!hero || summonType != Stargazing || !ValidateHeroTypeForStargazing(*hero)) return;
    selectedHeroByType_[summonType] = heroType;
    NotifyObservers();
}

}  // namespace metagame
