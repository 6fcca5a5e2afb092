#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/badges/badge_type.h"

namespace protos {
class DataPlayerEvent;
}

namespace metagame {

struct MetagameEventsConfig;

namespace PlayerEvents {

namespace Kind {
inline constexpr std::string_view TrialHero = "trial_hero";
inline constexpr std::string_view MysticStar = "mystic_star";
inline constexpr std::string_view KickoffSet = "kickoff_set";
inline constexpr std::string_view DoubleBountyRewards = "double_bounty_rewards";
inline constexpr std::string_view DoubleGauntletRewards = "double_gauntlet_rewards";
inline constexpr std::string_view QuestExploration = "quest_exploration";
inline constexpr std::string_view HeroGrowthBundles = "hero_growth_bundles";
inline constexpr std::string_view LimitedOffers = "limited_offers";
inline constexpr std::string_view KingsRoad = "kings_road";
inline constexpr std::string_view SeasonHeroExpPass = "season_heroexp_pass";

// An event's key begins with its kind. A key of no known kind is logged, and is its own.
std::string GetKindFromKey(std::string_view eventKey);
}  // namespace Kind

// The events that have a place on the events' screen.
constexpr bool AppearsOnEventView(std::string_view kind) {
    return kind == Kind::KingsRoad;
}

}  // namespace PlayerEvents

// A live event, opened for this player.
struct PlayerEvent {
    PlayerEvent() = default;
    explicit PlayerEvent(const protos::DataPlayerEvent& message);

    std::string Kind() const { return PlayerEvents::Kind::GetKindFromKey(Key); }
    // Neither at its first second nor at its last.
    bool IsAvailable(std::int64_t now) const { return EventStart < now && now < EventEnd; }
    bool IsDropping(std::int64_t now) const { return EventStart < now && now < DropEnd; }
    std::int64_t GetEventEndTimer(std::int64_t now) const { return EventEnd > now ? EventEnd - now : 0; }
    std::int64_t GetDropEndTimer(std::int64_t now) const { return DropEnd > now ? DropEnd - now : 0; }

    std::string GetNameLocalizationKey() const { return "event_name_" + Kind(); }
    std::string GetDescriptionLocalizationKey() const { return "event_description_" + Kind(); }
    std::string GetSideBarAssetKey() const;
    BadgeType GetBadgeType() const;
    base::OrderedMap<std::string, std::string> GetAnalyticsParameters(const MetagameEventsConfig& config) const;

    std::string Id;
    std::string Key;
    std::int64_t EventStart = 0;
    std::int64_t DropEnd = 0;  // its currencies drop until then
    std::int64_t EventEnd = 0;
    std::vector<Reward> Rewards;
    bool CollectedRewards = false;
};

// Null when there is none.
const PlayerEvent* TryGetEventByKey(const std::vector<PlayerEvent>& events, std::string_view key);

}  // namespace metagame
