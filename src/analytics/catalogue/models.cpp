#include "analytics/catalogue/models.h"

#include <fmt/format.h>

#include <algorithm>

namespace analytics {

std::string AnalyticsRewardInfo::ToParameter() const {
    // Heroes and gear come one by one and have a tier; only gear has a faction to tell.
    const bool isGear = Category == "gear", hasTier = isGear || Category == "hero";
    std::string text = "{c:" + Category + ";t:" + Type;
    text += hasTier ? fmt::format(";tier:{}", Tier) : fmt::format(";a:{}", std::max<std::int64_t>(Amount, 1));
    if (isGear) text += ";f:" + (Faction.empty() ? "-" : Faction);
    return text + "}";
}

std::string AnalyticsCurrencyInfo::ToParameter() const {
    return fmt::format("{{t:{};a:{}}}", Type, Amount);
}

std::string AnalyticsDeckHeroInfo::ToParameter() const {
    return fmt::format("{}:t{}", HeroKey, Tier);
}

std::string AnalyticsSummonedHeroInfo::ToParameter() const {
    return fmt::format("{{heroKey: {}, Tier: {}, isRetired: {}}}", HeroKey, HeroTier, IsRetired ? "True" : "False");
}

}  // namespace analytics
