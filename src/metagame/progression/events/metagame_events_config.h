#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/record.h"
#include "metagame/economy/rewards/reward.h"

namespace base {
class JsonValue;
}

namespace metagame {

// The live events and when they run.
struct MetagameEventsConfig {
    struct Event {
        // When the event begins for a player who has installed the game at that time.
        std::int64_t GetEventStart(std::int64_t installDate, std::int64_t now) const {
            return GetDate(eventStartDate, installDate, now);
        }
        // "dsi:3": three days after the installation. "mindsi:3": the same, or now once that is over. Or a date.
        static std::int64_t GetDate(std::string_view rule, std::int64_t installDate, std::int64_t now);

        std::string EventKey;
        std::string EventKind;
        std::vector<std::string> EventCurrencies;  // that drop while it runs
        std::vector<std::string> EventFlags;
        std::string eventStartDate;
        std::string dropEndDate;
        std::string eventEndDate;
        std::vector<Reward> Rewards;  // for the server to offer
        FIELDS(EventKey, EventKind, EventCurrencies, EventFlags, eventStartDate, dropEndDate, eventEndDate, Rewards)
    };

    const std::vector<Event>& GetAllEvents() const { return Events; }
    std::vector<const Event*> GetAllByKind(std::string_view eventKind) const;
    // Null when there is none.
    const Event* GetEvent(std::string_view key) const;
    bool IsValid(std::string_view key) const { return GetEvent(key) != nullptr; }

    std::vector<Event> Events;
};
void FillValue(base::JsonValue json, MetagameEventsConfig& config);

}  // namespace metagame
