/*
 * Keeps the player's live events and answers which of them run, what they drop and which flags
 * they set. Login and server answers both replace the whole list through UpdateCache, which also
 * plans the next request for the moment when something starts or ends. That request's answer comes
 * back to UpdateCache, so the cycle keeps itself going. Questions about unlocking, currencies and
 * flags are passed on to EventFacts, built anew for each call.
 */
#include "metagame/progression/events/metagame_player_events_cache.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "metagame/progression/events/metagame_player_event_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/collect_player_event_rewards.pb.h"

namespace metagame {

MetagamePlayerEventsCache::MetagamePlayerEventsCache(MetagameProvider& provider)
    : MetagameCache(provider), refreshWait_(provider.SafeClock(), RefreshWait::Fires::At) {}

void MetagamePlayerEventsCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.dataplayerevents());
}

void MetagamePlayerEventsCache::UpdateCache(
    const google::protobuf::RepeatedPtrField<protos::DataPlayerEvent>& playerEvents) {
    // The list is replaced as a whole, so pointers and references to events that were handed out
    // earlier become invalid.
    events_ = std::vector<PlayerEvent>(playerEvents.begin(), playerEvents.end());
    WaitForNextChange();
    NotifyObservers();
}

// The server opens events when it is asked for them.
void MetagamePlayerEventsCache::WaitForNextChange() {
    const std::int64_t now = Provider().SafeClock().Now();
    // The times collected for the former list are dropped before new ones are added.
    refreshWait_.Reset();
    // Locked events count here too, since their end also changes what the server should be asked
    // for.
    for (const PlayerEvent& event : GetAvailableEvents(now, true)) refreshWait_.Add(event.EventEnd);
    // One that has just been opened runs from the next second on, and with it its quest.
    for (const PlayerEvent& event : events_) {
        // IsAvailable is still false at the exact start second, so the loop above misses an event
        // with EventStart equal to now. Hence the comparison includes equality.
        if (event.EventStart >= now) refreshWait_.Add(event.EventStart);
    }
    for (const MetagameEventsConfig::Event& event : Provider().ConfigCache().EventsConfig().GetAllEvents()) {
        // The creation time of the player serves as the installation date. For a player created
        // ten days ago, "mindsi:3" yields now itself; adding that would cause one request after
        // another.
        const std::int64_t start = event.GetEventStart(Provider().PlayerCache().CreatedAt(), now);
        // One that starts now has been asked for already.
        if (start > now) refreshWait_.Add(start);
    }
    // The answer leads to UpdateCache and from there back to this method, which sets the following
    // wait.
    refreshWait_.Run([this] { Provider().PlayerEventClient().GetAndCreateEvents().Forget(); });
}

std::vector<PlayerEvent> MetagamePlayerEventsCache::GetAvailableEvents(std::int64_t now, bool returnLocked) const {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    CollectableContext collectable = CollectableContext::Of(Provider());
    // The hero check below has to judge by the caller's time, just like IsAvailable.
    collectable.Now = now;
    std::vector<PlayerEvent> available;
    for (const PlayerEvent& event : events_) {
        // An event whose key the config doesn't list is left out, even while it runs.
        if (!configs.EventsConfig().IsValid(event.Key) || !event.IsAvailable(now)) continue;
        if (!returnLocked && !IsEventUnlocked(event.Kind())) continue;
        std::vector<std::string> heroes;
        // The types of all rewards are passed on, whatever their category; IsCollectable decides
        // about the list as a whole, and a refusal hides the event.
        for (const Reward& reward : event.Rewards) heroes.push_back(reward.Type);
        if (configs.HeroConfig().IsCollectable(heroes, collectable)) available.push_back(event);
    }
    return available;
}

EventFacts MetagamePlayerEventsCache::GetFacts() const {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    // The values follow the member order of EventFacts. It holds references to the configs but a
    // copy of the stage, so it should be used at once and not kept.
    return {configs.EventsConfig(), configs.FeatureFlagConfig(),
            Provider().PlayerCache().CampaignStageIdConsideringPendingChapter()};
}

std::vector<std::string> MetagamePlayerEventsCache::GetDroppingCurrencies(std::int64_t now) const {
    // This works on the full list, not on GetAvailableEvents, so the hero check has no influence
    // on drops.
    return GetFacts().GetDroppingCurrencies(events_, now);
}

std::vector<std::string> MetagamePlayerEventsCache::GetActiveFlags(std::int64_t now) const {
    return GetFacts().GetActiveFlags(events_, now);
}

bool MetagamePlayerEventsCache::IsFlagActive(std::string_view flag, std::int64_t now) const {
    const std::vector<std::string> flags = GetActiveFlags(now);
    return std::ranges::find(flags, flag) != flags.end();
}

bool MetagamePlayerEventsCache::IsEventUnlocked(std::string_view kind) const {
    return GetFacts().IsEventUnlocked(kind);
}

const PlayerEvent& MetagamePlayerEventsCache::GetPlayerEventById(std::string_view eventId) const {
    if (const PlayerEvent* event = TryGetPlayerEventById(eventId)) return *event;
    throw std::out_of_range("There is no event with id " + std::string(eventId));
}

// The pointer leads into events_ and is valid only until the next UpdateCache.
const PlayerEvent* MetagamePlayerEventsCache::TryGetPlayerEventById(std::string_view eventId) const {
    const auto event = std::ranges::find(events_, eventId, &PlayerEvent::Id);
    return event == events_.end() ? nullptr : &*event;
}

const PlayerEvent* MetagamePlayerEventsCache::TryGetPlayerEventByKey(std::string_view eventKey) const {
    return TryGetEventByKey(events_, eventKey);
}

// The first event of the kind in list order is returned, whether or not it is running.
const PlayerEvent* MetagamePlayerEventsCache::TryGetPlayerEventByKind(std::string_view eventKind) const {
    const auto event = std::ranges::find(events_, eventKind, &PlayerEvent::Kind);
    return event == events_.end() ? nullptr : &*event;
}

std::pair<bool, std::vector<Reward>> MetagamePlayerEventsCache::OptCollectPlayerEventRewards(
    const protos::CollectPlayerEventRewardsArgs& args) {
    const auto event = std::ranges::find(events_, args.eventid(), &PlayerEvent::Id);
    // The time comes from the arguments, so the outcome doesn't depend on the clock moving on in
    // between.
    if (event == events_.end() || event->CollectedRewards || !event->IsAvailable(args.unixclientnow())) return {};
    event->CollectedRewards = true;
    // The mark is set and the rewards are copied before observers are told. They see the event as
    // collected, and the result survives even if one of them replaces the list.
    std::pair<bool, std::vector<Reward>> collected(true, event->Rewards);
    NotifyObservers();
    return collected;
}

}  // namespace metagame
