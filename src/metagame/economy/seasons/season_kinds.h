#pragma once

#include <string>
#include <string_view>

// Seasons are told apart by their kind, such as "season_gauntlet_pass" or "packoffer.campaign.pack1".
namespace metagame::SeasonKinds {

inline constexpr std::string_view GauntletPass = "season_gauntlet_pass";
inline constexpr std::string_view HeroExpPass = "season_heroexp_pass";
inline constexpr std::string_view HeroGrowthBundles = "hero_growth_bundles";
inline constexpr std::string_view PackOffer = "packoffer";
inline constexpr std::string_view KingsRoad = "kings_road";

constexpr bool IsHeroGrowthBundlesKind(std::string_view kind) {
    return kind.starts_with(HeroGrowthBundles);
}
constexpr bool IsPackOfferKind(std::string_view kind) {
    return kind.starts_with(PackOffer);
}
constexpr bool IsKingsRoadKind(std::string_view kind) {
    return kind.starts_with(KingsRoad);
}

// What analytics is told as the cause of a season's rewards. Throws std::invalid_argument for a kind of none of these.
std::string GetRewardOriginForKind(std::string_view kind);
// The stored setting that says when the player last saw the season.
inline std::string GetUnixSeenKey(std::string_view kind) {
    return "season." + std::string(kind);
}

// The season in which a hero growth bundle counts the hero's tiers. Throws std::invalid_argument for another kind.
std::string GetHeroGrowthBundleTierKind(std::string_view kind);
// The "seasonmax" reward by which a hero's tier reaches the seasons of its bundle.
inline std::string GetSeasonHeroGrowthBundleRewardKeyForHero(std::string_view heroKey) {
    return std::string(HeroGrowthBundles) + "_" + std::string(heroKey);
}

}  // namespace metagame::SeasonKinds
