/*
 * Works out the rules of the bounty board: the level that accomplishments reach, what the next one
 * still lacks, how many heroes fit a requirement, and when the board is renewed. Rarer bounties
 * count towards lower requirements of the same kind, and the level and the missing amounts share
 * one sum for this.
 */
#include "metagame/progression/bounties/metagame_bounty_config.h"

#include <algorithm>
#include <array>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/configuration.h"
#include "metagame/heroes/hero/hero.h"

namespace metagame {

namespace {

// Ordered from low to high, which decides what counts for what: the visit below runs from the
// match to the end.
constexpr std::array<std::string_view, 6> Rarities = {"common", "rare", "elite", "legendary", "mythical", "ascended"};

// A requirement and those of the higher rarities, which count for it too. The board asks once a second: no list is
// made.
template <class Visit>
void ForEquivalentRequirements(const std::string& requirement, Visit visit) {
    // "elite_solo" splits into "elite" and "_solo" and leads to elite_solo, legendary_solo,
    // mythical_solo and ascended_solo. A name with another ending or an unlisted rarity is visited
    // just as it is.
    const std::size_t end = requirement.rfind('_');
    const std::string kind = end == std::string::npos ? std::string() : requirement.substr(end);
    const auto* rarity = std::ranges::find(Rarities, std::string_view(requirement).substr(0, end));
    if (rarity == Rarities.end() || (kind != "_solo" && kind != "_team")) return visit(requirement);
    for (; rarity != Rarities.end(); ++rarity) visit(std::string(*rarity) + kind);
}

std::int32_t Sum(const MetagameBountyConfig::Accomplishments& accomplishments, const std::string& requirement) {
    std::int32_t sum = 0;
    ForEquivalentRequirements(requirement, [&](const std::string& key) {
        // With 2 of rare_solo and 3 of elite_solo, rare_solo sums to 5 and elite_solo to 3.
        const auto count = accomplishments.find(key);
        if (count != accomplishments.end()) sum += count->second;
    });
    return sum;
}

}  // namespace

std::vector<std::string> MetagameBountyConfig::GetEquivalentRequirements(const std::string& requirement) {
    std::vector<std::string> equivalent;
    ForEquivalentRequirements(requirement, [&](const std::string& key) { equivalent.push_back(key); });
    return equivalent;
}

bool MetagameBountyConfig::SatisfyRequirements(const Accomplishments& accomplishments,
                                               const Requirements& requirements) {
    return std::ranges::all_of(requirements, [&](const auto& requirement) {
        return requirement.second == 0 || Sum(accomplishments, requirement.first) >= requirement.second;
    });
}

std::int32_t MetagameBountyConfig::GetBountyLevel(const Accomplishments& accomplishments) const {
    const auto failed = std::ranges::find_if(BountyLevelRequirements, [&](const Requirements& requirements) {
        return !SatisfyRequirements(accomplishments, requirements);
    });
    // The index of the first entry not met, so no level can be skipped: with entries 0 and 2 met
    // but not 1, the level is 1. With all met it is the list's size.
    return static_cast<std::int32_t>(failed - BountyLevelRequirements.begin());
}

MetagameBountyConfig::MissingRequirement MetagameBountyConfig::GetMissingRequirements(
    std::int32_t bountyLevel, const Accomplishments& accomplishments) const {
    // The top level equals the size, so it ends here with a Need of 0.
    if (bountyLevel < 0 || bountyLevel >= static_cast<std::int32_t>(BountyLevelRequirements.size())) return {};
    for (const auto& [requirement, need] : BountyLevelRequirements[static_cast<std::size_t>(bountyLevel)]) {
        const std::int32_t have = Sum(accomplishments, requirement);
        if (need != 0 && have < need) return {have, need, requirement};
    }
    return {};
}

std::int32_t MetagameBountyConfig::GetRequirementFulfillmentAmount(std::string_view requirement,
                                                                   const HeroList& heroes) {
    // The text is tried as a tier first and taken for a faction if no tier has that name. For "E",
    // heroes of tier E or L count, and one of Rx doesn't.
    for (auto tier = static_cast<std::int32_t>(TierType::X); tier <= static_cast<std::int32_t>(TierType::A5); ++tier) {
        if (base::ToText(static_cast<TierType>(tier)) != requirement) continue;
        return static_cast<std::int32_t>(
            std::ranges::count_if(heroes, [tier](const HeroPtr& hero) { return hero->TierNum() >= tier; }));
    }
    return static_cast<std::int32_t>(
        std::ranges::count_if(heroes, [&](const HeroPtr& hero) { return hero->Faction() == requirement; }));
}

std::int32_t MetagameBountyConfig::TimeToNextRefresh(const foundation::SafeClock& clock) const {
    const std::int64_t now = clock.Now();
    const std::int64_t today = clock.SameDayMidnight();
    // Tomorrow is needed once today's refreshes have passed: with a single one at 3600, the wait
    // at 7200 is 86400 + 3600 - 7200 = 82800.
    for (const std::int64_t midnight : {today, today + foundation::SecondsPerDay}) {
        for (const std::int64_t refresh : BountyRefreshes) {
            // The first match is returned, so BountyRefreshes has to be in ascending order for it
            // to be the nearest. A refresh due this very second is passed over, which keeps the
            // result above zero.
            if (midnight + refresh > now) return static_cast<std::int32_t>(midnight + refresh - now);
        }
    }
    return -1;
}

bool MetagameBountyConfig::IsExpired(std::int64_t now, std::int64_t todayMidnight, std::int64_t lastRefresh) const {
    return std::ranges::any_of(BountyRefreshes, [&](std::int64_t refresh) {
        // With a refresh at 3600 after midnight and the time now 4000, a board of 3000 has expired
        // and one of 3600 hasn't.
        return now >= todayMidnight + refresh && lastRefresh < todayMidnight + refresh;
    });
}

}  // namespace metagame

// Explicitly instantiates Configuration for this type, so its members are generated in this
// translation unit.
template struct metagame::Configuration<metagame::MetagameBountyConfig>;
