/*
 * Opens live events for each player when they are due, retires them when they end, and pays their
 * rewards. OpenDueEvents does the upkeep: it clears the player's list of what is over or lies too
 * far ahead, then opens what the configuration and the calendar call for. Ended events move to a
 * second list, so that a late request can still find them. ProgressMemory holds the keys that were
 * opened and a mark for events the game hasn't been told of.
 */
#include "server/handlers/player_events/player_events.h"

#include <algorithm>
#include <optional>

#include "engine/device/guid.h"
#include "foundation/time/date_time.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/progression/events/event_facts.h"
#include "metagame/progression/events/metagame_events_config.h"
#include "metagame/progression/quests/metagame_quest_config.h"
#include "protocol/collect_player_event_rewards.pb.h"
#include "protocol/get_and_create_events.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/routes/player_events.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/own_config.h"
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

// content/server/calendar.json.
struct Calendar {
    base::OrderedMap<std::string, std::int64_t> RepeatDays;  // from start to start; other events come once
    FIELDS(RepeatDays)
};

// By how many seconds the round that is due for the player comes after the dates of the configuration. Nothing when an
// event that comes once has come.
std::optional<std::int64_t> GetDelay(RouteContext& context, const MetagameEventsConfig::Event& event) {
    const std::int64_t installed = context.State().createdat();
    // Both arguments are the time the account was made, which gives the first round as a fixed
    // point to measure the delay from.
    const std::int64_t first = event.GetEventStart(installed, installed);
    const std::int64_t* days = OwnConfig<Calendar>(context, "calendar").RepeatDays.Find(event.EventKey);
    if (days && *days > 0) {
        const std::int64_t period = *days * foundation::SecondsPerDay;
        // The division drops the unfinished round. With a period of 7 days and 10 days gone since
        // the first start, the result is 7 days; before the first start it is 0.
        return std::max<std::int64_t>(0, context.Now() - first) / period * period;
    }
    // Reached only by events that don't repeat, so a remembered key doesn't stop the next round of
    // one that does.
    const auto& opened = context.Own<records::ProgressMemory>().opened_events();
    if (std::ranges::find(opened, event.EventKey) != opened.end()) return std::nullopt;
    // Players who came before an event was planned get it later, but for just as long.
    return event.GetEventStart(installed, context.Now()) - first;
}

// Adds an event unless one of the same key still runs. Called again within a round, it therefore
// changes nothing.
void OpenIfDue(RouteContext& context, const MetagameEventsConfig::Event& event) {
    if (FindPlayerEvent(context, event.EventKey)) return;
    const std::optional<std::int64_t> delay = GetDelay(context, event);
    if (!delay) return;
    const std::int64_t installed = context.State().createdat();
    // Start, end of drops and end all move by the same delay, so a later round is as long as the
    // first.
    const auto date = [&](const std::string& rule) {
        return MetagameEventsConfig::Event::GetDate(rule, installed, installed) + *delay;
    };
    // The start belongs to the event and the end doesn't, which agrees with how FindPlayerEvent
    // and OpenDueEvents judge the end.
    if (context.Now() < date(event.eventStartDate) || context.Now() >= date(event.eventEndDate)) return;

    auto& memory = context.Own<records::ProgressMemory>();
    // A mark rather than a return value, because any caller of OpenDueEvents may open an event,
    // and tellOfNewEvents reports it afterwards.
    memory.set_has_untold_events(true);
    // A repeating event comes by here each round, but its key is kept once.
    if (std::ranges::count(memory.opened_events(), event.EventKey) == 0) memory.add_opened_events(event.EventKey);
    protos::DataPlayerEvent& data = *context.State().add_dataplayerevents();
    // Each round gets its own id, by which rewards are collected, while the key stays the same.
    data.set_id(engine::RandomGuid());
    data.set_eventkind(event.EventKey);
    data.set_eventstart(date(event.eventStartDate));
    data.set_dropend(date(event.dropEndDate));
    data.set_eventend(date(event.eventEndDate));
    if (const auto* promised = GetEventRewards(context).GetEvent(event.EventKey)) {
        // The rewards are written into the event as it opens, so a later change of the
        // configuration doesn't alter what this round pays.
        for (const metagame::Reward& reward : promised->Rewards) *data.add_rewards() = reward.ToProto();
    }
}

// Events that have ended within the last hour.
google::protobuf::RepeatedPtrField<protos::DataPlayerEvent>& GetEndedEvents(RouteContext& context) {
    return *context.Own<records::EndedEvents>().mutable_events();
}

// The rewards of an event with a quest are the last prize of its board.
bool IsEarned(RouteContext& context, const PlayerEvent& event, std::int64_t at) {
    const auto* board = Config<metagame::MetagameQuestConfig>(context).TryGetEventQuestInfo(event.Kind());
    // An event without a board has nothing to finish.
    if (!board) return true;
    const metagame::QuestPtr quest = Quests(context, at).Book().Find(event.Key);
    // The creation time ties the quest to this round: a board that was begun at another start
    // doesn't count. With five groups of missions, five must have been collected.
    return quest && quest->UnixCreatedAt == event.EventStart &&
           quest->CollectedGroupMissionIds.size() >= board->GroupMissions.size();
}

}  // namespace

void OpenDueEvents(RouteContext& context) {
    auto& events = *context.State().mutable_dataplayerevents();
    auto& opened = *context.Own<records::ProgressMemory>().mutable_opened_events();
    // Later than tomorrow only begins what was opened while the clock ran ahead. It will come in its time.
    const auto isAhead = [tomorrow = context.Now() + foundation::SecondsPerDay](const auto& event) {
        return event.eventstart() > tomorrow;
    };
    // Has to run before these events are erased below, because their keys are taken from the list.
    // A key left in the memory would keep an event that comes once from opening at its proper
    // time.
    for (const protos::DataPlayerEvent& event : events) {
        if (isAhead(event)) opened.erase(std::remove(opened.begin(), opened.end(), event.eventkind()), opened.end());
    }
    const auto isOver = [now = context.Now()](const auto& event) { return event.eventend() <= now; };
    auto& ended = GetEndedEvents(context);
    const auto isLongOver = [now = context.Now()](const auto& event) { return event.eventend() <= now - Grace; };
    ended.erase(std::remove_if(ended.begin(), ended.end(), isLongOver), ended.end());
    // Copies before the erasing, with the id and the mark for collected rewards, so a move to the
    // other list doesn't allow a second payout.
    std::copy_if(events.begin(), events.end(), google::protobuf::RepeatedFieldBackInserter(&ended), isOver);
    // Events that lie ahead go without a copy. If they stayed, FindPlayerEvent, which looks at the
    // end alone, would take them for running and block their key.
    events.erase(std::remove_if(events.begin(), events.end(),
                                [&](const auto& event) { return isOver(event) || isAhead(event); }),
                 events.end());
    // Comes last, so that a round that has just ended makes room for the next one in the same
    // call.
    for (const auto& event : Config<MetagameEventsConfig>(context).GetAllEvents()) OpenIfDue(context, event);
}

const protos::DataPlayerEvent* FindPlayerEvent(RouteContext& context, std::string_view key) {
    for (const protos::DataPlayerEvent& event : context.State().dataplayerevents()) {
        if (event.eventkind() == key && context.Now() < event.eventend()) return &event;
    }
    return nullptr;
}

std::vector<PlayerEvent> GetPlayerEvents(RouteContext& context) {
    const auto& events = context.State().dataplayerevents();
    return std::vector<PlayerEvent>(events.begin(), events.end());
}

std::vector<PlayerEvent> GetPlayerEvents(RouteContext& context, std::int64_t at) {
    std::vector<PlayerEvent> events = GetPlayerEvents(context);
    for (const protos::DataPlayerEvent& event : GetEndedEvents(context)) {
        // An event that ended at 1000 is included for a moment of 990 and not for 1000. Events
        // still in the player's list are added whatever the moment, so callers check the start
        // themselves.
        if (at < event.eventend()) events.emplace_back(event);
    }
    return events;
}

bool IsEventFlagActive(RouteContext& context, std::string_view flag, std::int64_t moment) {
    const metagame::EventFacts facts{Config<MetagameEventsConfig>(context),
                                     Config<metagame::MetagameFeatureFlagConfig>(context), GetReachedStageId(context)};
    const std::vector<std::string> flags = facts.GetActiveFlags(GetPlayerEvents(context), moment);
    return std::ranges::find(flags, flag) != flags.end();
}

const AtLogin openEvents([](RouteContext& context) {
    OpenDueEvents(context);
    // Events opened during log-in need no push, so their mark is cleared before tellOfNewEvents
    // can see it.
    context.Own<records::ProgressMemory>().set_has_untold_events(false);
});

// The game knows only when an event comes for the first time. With an event come its season and its offers.
const WhilePlaying tellOfNewEvents([](RouteContext& context) {
    OpenDueEvents(context);
    auto& memory = context.Own<records::ProgressMemory>();
    if (!memory.has_untold_events()) return;
    // Cleared along with the pushes, so that the same event isn't announced again on the next run.
    memory.set_has_untold_events(false);
    context.Push<routes::RefreshEvents>(context.PlayerId(), {});
    context.Push<routes::RefreshSeasonPush>(context.PlayerId(), {});
    context.Push<routes::RefreshStorePush>(context.PlayerId(), {});
});

const Serve<routes::GetAndCreateEvents> getAndCreateEvents([](RouteContext& context, const protos::DefaultArgs&) {
    // Brings the list up to date first, so the answer has no event that is over and includes those
    // due now.
    OpenDueEvents(context);
    protos::GetAndCreateEventsResponse answer;
    *answer.mutable_dataplayerevents() = context.State().dataplayerevents();
    return answer;
});

const Serve<routes::CollectPlayerEventRewards> collectPlayerEventRewards(
    [](RouteContext& context, const protos::CollectPlayerEventRewardsArgs& args) {
        // Works on either list and returns a pointer to the stored event itself, so the mark set
        // below is kept wherever the event was found.
        const auto find = [&](auto& events) {
            const auto event = std::ranges::find(events, args.eventid(), &protos::DataPlayerEvent::id);
            return event == events.end() ? nullptr : &*event;
        };
        protos::DataPlayerEvent* event = find(*context.State().mutable_dataplayerevents());
        // The event may have ended between the player's tap and this request.
        if (!event) event = find(GetEndedEvents(context));
        Require(event, "No such event");
        Require(!event->collectedrewards(), "Rewards that were collected already");
        const PlayerEvent model(*event);
        // One moment serves for both the check of the dates and that of the board, so an event
        // that has ended since is judged as it stood then.
        const std::int64_t collectedAt = GetCollectTime(context, args.unixclientnow());
        Require(model.IsAvailable(collectedAt), "An event that doesn't run");
        Require(model.Kind() != metagame::PlayerEvents::Kind::HeroGrowthBundles, "A hero that is only featured");
        Require(IsEarned(context, model, collectedAt), "The last prize of a board that isn't finished");
        // Set after all the checks, so a refusal leaves the rewards to be collected later.
        event->set_collectedrewards(true);
        protos::RewardsResponse answer;
        *answer.mutable_rewards() = GrantRewards(context, model.Rewards);
        return answer;
    });

}  // namespace server
