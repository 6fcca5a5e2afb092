/*
 * Derives names from a season's kind, matching mostly by its beginning and throwing for kinds that
 * fit no rule.
 */
#include "metagame/economy/seasons/season_kinds.h"

#include <stdexcept>

namespace metagame::SeasonKinds {

std::string GetRewardOriginForKind(std::string_view kind) {
    if (kind == GauntletPass) return "GauntletPass";
    if (kind.starts_with(HeroExpPass)) return "HeroExpPass";
    if (IsHeroGrowthBundlesKind(kind)) return "HeroGrowthBundles";
    if (IsPackOfferKind(kind) || IsKingsRoadKind(kind)) return std::string(kind);
    throw std::invalid_argument("Unhandled Season reward origin");
}

// "hero_growth_bundles_x" gives "hero_growth_bundles_x_tier", which counts as a hero growth bundle
// kind itself, so applying this twice adds the ending twice.
std::string GetHeroGrowthBundleTierKind(std::string_view kind) {
    if (!IsHeroGrowthBundlesKind(kind)) {
        throw std::invalid_argument("Season kind " + std::string(kind) + " is not a Hero Growth Bundle");
    }
    return std::string(kind) + "_tier";
}

}  // namespace metagame::SeasonKinds
