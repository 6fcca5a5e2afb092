/*
 * Decides whether a kind of live event is open to a player, and collects the currencies or flags
 * that running events contribute. Both collecting methods go through Gather, which filters the
 * player's events by time and by IsEventUnlocked before it reads their config. Nothing is stored
 * between calls.
 */
#include "metagame/progression/events/event_facts.h"

#include <array>
#include <utility>

#include "engine/core/log.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/progression/events/metagame_events_config.h"

namespace metagame {

namespace Kind = PlayerEvents::Kind;

namespace {

// Only these kinds wait for a feature's stage; IsEventUnlocked handles the others by name.
constexpr std::array<std::pair<std::string_view, FeatureFlag>, 6> Features = {{
    {Kind::KickoffSet, FeatureFlag::StoreSectionKickoffSet},
    {Kind::HeroGrowthBundles, FeatureFlag::HeroGrowthBundles},
    {Kind::DoubleGauntletRewards, FeatureFlag::Gauntlet},
    {Kind::TrialHero, FeatureFlag::HeroTrial},
    {Kind::DoubleBountyRewards, FeatureFlag::Bounties},
    {Kind::LimitedOffers, FeatureFlag::StoreSectionLimitedOffers},
}};

// The member pointer picks which list is read. Names aren't deduplicated, so two running events
// with the same currency yield it twice.
std::vector<std::string> Gather(const EventFacts& facts, const std::vector<PlayerEvent>& events, std::int64_t now,
                                std::vector<std::string> MetagameEventsConfig::Event::*field) {
    std::vector<std::string> gathered;
    for (const PlayerEvent& event : events) {
        if (!event.IsDropping(now)) continue;
        const std::string kind = event.Kind();
        if (!facts.IsEventUnlocked(kind)) continue;
        const auto rules = facts.Events.GetAllByKind(kind);
        if (rules.empty()) continue;
        // The first config entry of a kind speaks for the whole kind, whatever the event's own key
        // is.
        const std::vector<std::string>& names = rules.front()->*field;
        gathered.insert(gathered.end(), names.begin(), names.end());
    }
    return gathered;
}

}  // namespace

bool EventFacts::IsEventUnlocked(std::string_view kind) const {
    if (kind == Kind::MysticStar) return false;
    for (const auto& [known, feature] : Features) {
        if (known != kind) continue;
        const std::int32_t stage = FeatureFlags.GetEnabledStageId(feature);
        // The stage has to be passed, not just reached: a feature of stage 5 opens its event from
        // StageId 6 on. A negative stage keeps it closed.
        return stage >= 0 && stage < StageId;
    }
    if (kind != Kind::QuestExploration && kind != Kind::KingsRoad && kind != Kind::SeasonHeroExpPass) {
        engine::LogWarning("Unhandled event unlock kind: '{}'", kind);
    }
    return true;
}

std::vector<std::string> EventFacts::GetDroppingCurrencies(const std::vector<PlayerEvent>& events,
                                                           std::int64_t now) const {
    return Gather(*this, events, now, &MetagameEventsConfig::Event::EventCurrencies);
}

std::vector<std::string> EventFacts::GetActiveFlags(const std::vector<PlayerEvent>& events, std::int64_t now) const {
    return Gather(*this, events, now, &MetagameEventsConfig::Event::EventFlags);
}

}  // namespace metagame
