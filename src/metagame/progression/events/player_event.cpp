/*
 * Builds a player's event from the server message and derives from its key what the rest of the
 * game shows and reports. The kind isn't stored: it is worked out from the key at each call, and
 * icon, badge and analytics depend on it. The configured date rules are looked up only for
 * analytics.
 */
#include "metagame/progression/events/player_event.h"

#include <algorithm>
#include <array>

#include "engine/core/log.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "protocol/data_player_events.pb.h"

namespace metagame {

namespace Kind = PlayerEvents::Kind;

// The first known kind that the key starts with wins, so "kings_road_2" gives "kings_road". No
// kind is the beginning of another at present; if one were added, the longer would have to stand
// first.
std::string Kind::GetKindFromKey(std::string_view eventKey) {
    static constexpr std::array kinds = {
        TrialHero,        MysticStar,        KickoffSet,    DoubleBountyRewards, DoubleGauntletRewards,
        QuestExploration, HeroGrowthBundles, LimitedOffers, KingsRoad,           SeasonHeroExpPass};
    const auto kind =
        std::ranges::find_if(kinds, [eventKey](std::string_view known) { return eventKey.starts_with(known); });
    if (kind != kinds.end()) return std::string(*kind);
    engine::LogError("Event Kind not found for key {}", eventKey);
    return std::string(eventKey);
}

PlayerEvent::PlayerEvent(const protos::DataPlayerEvent& message)
    : Id(message.id()),
      Key(message.eventkind()),
      EventStart(message.eventstart()),
      DropEnd(message.dropend()),
      EventEnd(message.eventend()),
      Rewards(ToRewards(message.rewards())),
      CollectedRewards(message.collectedrewards()) {}

std::string PlayerEvent::GetSideBarAssetKey() const {
    const std::string kind = Kind();
    if (kind == Kind::TrialHero) return "iconSideBarTrialHero";
    // Kinds without an icon of their own share the one for limited offers.
    return kind == Kind::QuestExploration ? "iconQuests" : "iconLimitedOffers";
}

BadgeType PlayerEvent::GetBadgeType() const {
    const std::string kind = Kind();
    if (kind == Kind::DoubleBountyRewards) return BadgeType::DoubleBountyRewardsEvent;
    return kind == Kind::DoubleGauntletRewards ? BadgeType::DoubleGauntletRewardsEvent : BadgeType::GameEvent;
}

base::OrderedMap<std::string, std::string> PlayerEvent::GetAnalyticsParameters(
    const MetagameEventsConfig& config) const {
    const MetagameEventsConfig::Event* event = config.GetEvent(Key);
    // An event that the config doesn't know still reports every parameter, with its three triggers
    // left empty.
    const MetagameEventsConfig::Event unknown;
    const MetagameEventsConfig::Event& rules = event ? *event : unknown;
    // The dates are the actual seconds for this player, while the triggers are the configured
    // rules behind them, such as "dsi:3".
    return {{"EventKey", Key},
            {"EventKind", Kind()},
            {"EventStartDate", std::to_string(EventStart)},
            {"DropEndDate", std::to_string(DropEnd)},
            {"EventEndDate", std::to_string(EventEnd)},
            {"EventStartTrigger", rules.eventStartDate},
            {"DropEndTrigger", rules.dropEndDate},
            {"EventEndTrigger", rules.eventEndDate}};
}

const PlayerEvent* TryGetEventByKey(const std::vector<PlayerEvent>& events, std::string_view key) {
    const auto event = std::ranges::find(events, key, &PlayerEvent::Key);
    return event == events.end() ? nullptr : &*event;
}

}  // namespace metagame
