/*
 * Reads the event definitions from JSON, finds them by key or kind, and turns their date rules
 * into seconds. FillValue has to run first, as the lookups scan the list that it builds.
 */
#include "metagame/progression/events/metagame_events_config.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "base/ordered_map.h"
#include "base/parse_number.h"
#include "foundation/time/date_time.h"
#include "foundation/util/text_case.h"
#include "metagame/framework/config/configuration.h"
#include "metagame/framework/constants/dates.h"

namespace metagame {

using Event = MetagameEventsConfig::Event;

// With installDate 1000, "dsi:3" gives 1000 + 259200 = 260200. "mindsi:3" gives the same until now
// passes 260200, and now from then on. A rule that can't be parsed throws.
std::int64_t Event::GetDate(std::string_view rule, std::int64_t installDate, std::int64_t now) {
    const std::size_t colon = rule.find(':');
    const std::string unit = foundation::ToLower(rule.substr(0, colon));
    // A colon alone proves nothing, since the time of a date has colons too; the unit must match
    // as well.
    if (colon != std::string_view::npos && (unit == "dsi" || unit == "mindsi")) {
        const auto days = base::ParseNumber<std::int64_t>(rule.substr(colon + 1));
        if (!days) throw std::invalid_argument("Not a number of days: " + std::string(rule));
        const bool isOver = unit == "mindsi" && *days * foundation::SecondsPerDay < now - installDate;
        return isOver ? now : installDate + *days * foundation::SecondsPerDay;
    }
    const auto date = ParseIso8601(rule);
    if (!date) throw std::invalid_argument("Not a date: " + std::string(rule));
    return *date;
}

// The pointers lead into Events and hold only until that vector changes.
std::vector<const Event*> MetagameEventsConfig::GetAllByKind(std::string_view eventKind) const {
    std::vector<const Event*> events;
    for (const Event& event : Events) {
        if (event.EventKind == eventKind) events.push_back(&event);
    }
    return events;
}

const Event* MetagameEventsConfig::GetEvent(std::string_view key) const {
    const auto event = std::ranges::find(Events, key, &Event::EventKey);
    return event == Events.end() ? nullptr : &*event;
}

void FillValue(base::JsonValue json, MetagameEventsConfig& config) {
    struct {
        base::OrderedMap<std::string, Event> Events;
        FIELDS(Events)
    } read;
    base::FillValue(json, read);
    // Without this, filling the same config again would append to the old events.
    config.Events.clear();
    for (auto& [key, event] : read.Events) {
        event.EventKey = key;
        config.Events.push_back(std::move(event));
    }
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameEventsConfig>;
