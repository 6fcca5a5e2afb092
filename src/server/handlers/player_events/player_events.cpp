#include "server/handlers/player_events/player_events.h"

#include <algorithm>

#include "engine/device/guid.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/progression/events/event_facts.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "protocol/collect_player_event_rewards.pb.h"
#include "protocol/get_and_create_events.pb.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/player/progress.h"
#include "server/records/progression.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::MetagameEventsConfig;
using metagame::PlayerEvent;

namespace {

// content/server/event_rewards.json, in the form of the events' own configuration.
const MetagameEventsConfig& GetEventRewards(const RouteContext& context) {
    return context.OwnConfigs().As<MetagameEventsConfig>("event_rewards", [](const std::string& json) {
        auto rewards = std::make_shared<MetagameEventsConfig>();
        metagame::Configuration<MetagameEventsConfig>::Fill(*rewards, json);
        return rewards;
    });
}

}  // namespace

void OpenDueEvents(RouteContext& context) {
    const std::int64_t now = context.Now();
    const std::int64_t installed = context.State().createdat();
    auto& opened = *context.Own<records::ProgressMemory>().mutable_opened_events();
    for (const MetagameEventsConfig::Event& event : Config<MetagameEventsConfig>(context).GetAllEvents()) {
        if (std::ranges::find(opened, event.EventKey) != opened.end()) continue;
        const std::int64_t start = event.GetEventStart(installed, now);
        // Players who came before an event was planned get it later, but for just as long.
        const std::int64_t delay = start - event.GetEventStart(installed, installed);
        const auto end = [&](const std::string& rule) {
            return MetagameEventsConfig::Event::GetDate(rule, installed, installed) + delay;
        };
        if (now < start || now >= end(event.eventEndDate)) continue;
        *opened.Add() = event.EventKey;
        protos::DataPlayerEvent& data = *context.State().add_dataplayerevents();
        data.set_id(engine::RandomGuid());
        data.set_eventkind(event.EventKey);
        data.set_eventstart(start);
        data.set_dropend(end(event.dropEndDate));
        data.set_eventend(end(event.eventEndDate));
        if (const auto* promised = GetEventRewards(context).GetEvent(event.EventKey)) {
            for (const metagame::Reward& reward : promised->Rewards) *data.add_rewards() = reward.ToProto();
        }
    }
    auto& events = *context.State().mutable_dataplayerevents();
    events.erase(
        std::remove_if(events.begin(), events.end(), [now](const auto& event) { return event.eventend() <= now; }),
        events.end());
}

std::vector<PlayerEvent> GetPlayerEvents(RouteContext& context) {
    const auto& events = context.State().dataplayerevents();
    return std::vector<PlayerEvent>(events.begin(), events.end());
}

bool IsEventFlagActive(RouteContext& context, std::string_view flag) {
    const metagame::EventFacts facts{Config<MetagameEventsConfig>(context),
                                     Config<metagame::MetagameFeatureFlagConfig>(context), GetReachedStageId(context)};
    const std::vector<std::string> flags = facts.GetActiveFlags(GetPlayerEvents(context), context.Now());
    return std::ranges::find(flags, flag) != flags.end();
}

const AtLogin openEvents(OpenDueEvents);

const Serve<routes::GetAndCreateEvents> getAndCreateEvents([](RouteContext& context, const protos::DefaultArgs&) {
    OpenDueEvents(context);
    protos::GetAndCreateEventsResponse answer;
    *answer.mutable_dataplayerevents() = context.State().dataplayerevents();
    return answer;
});

const Serve<routes::CollectPlayerEventRewards> collectPlayerEventRewards(
    [](RouteContext& context, const protos::CollectPlayerEventRewardsArgs& args) {
        auto& events = *context.State().mutable_dataplayerevents();
        const auto event = std::ranges::find(events, args.eventid(), &protos::DataPlayerEvent::id);
        Require(event != events.end(), "No such event");
        Require(!event->collectedrewards(), "Rewards that were collected already");
        const PlayerEvent model(*event);
        Require(model.IsAvailable(CheckClientTime(context, args.unixclientnow())), "An event that doesn't run");
        event->set_collectedrewards(true);
        protos::RewardsResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, model.Rewards);
        return answer;
    });

}  // namespace server
