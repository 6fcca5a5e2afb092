#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace analytics {

// Small records that events list, each with its one-line text.

struct AnalyticsRewardInfo {
    std::string Category, Type;
    std::int64_t Amount = 0;
    std::int32_t Tier = 0;
    std::string Id;  // not written
    std::string Faction;

    // "{c:currency;t:soft;a:500}"
    std::string ToParameter() const;
};

struct AnalyticsCurrencyInfo {
    std::string Type;
    std::int64_t Amount = 0;

    std::string ToParameter() const;
};

struct AnalyticsDeckHeroInfo {
    std::string HeroKey;
    std::int32_t Tier = 0;

    std::string ToParameter() const;
};

struct AnalyticsSummonedHeroInfo {
    std::string HeroKey;
    std::int32_t HeroTier = 0;
    bool IsRetired = false;

    std::string ToParameter() const;
};

// The texts of all records, in order, with ", " between them.
template <class Info>
std::string ToParameters(const std::vector<Info>& infos) {
    std::string text;
    for (const Info& info : infos) text += (text.empty() ? "" : ", ") + info.ToParameter();
    return text;
}

}  // namespace analytics
