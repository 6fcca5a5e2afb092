/*
 * Describes which reminders the player gets and how long before a moment they are due. Each kind
 * of live event has its own item, with a pair of switches for each of its four moments, and the
 * Notify methods combine each pair into one answer.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/record.h"

namespace metagame {

// When the device reminds the player.
struct MetagameNotificationConfig {
    struct OxiRewardsNearlyFullConfig {
        std::int64_t TimeBeforeFull = 0;  // seconds
        FIELDS(TimeBeforeFull)
    };
    // The reminders of one kind of live event. Those without title and message don't come.
    struct NotificationEventItemConfig {
        // One of the two texts is enough for the reminder to count as wanted; this holds for the
        // three methods below too.
        bool NotifyWillStart() const { return WillStartTitle || WillStartMessage; }
        bool NotifyHasStarted() const { return HasStartedTitle || HasStartedMessage; }
        bool NotifyDropWillFinish() const { return DropWillFinishTitle || DropWillFinishMessage; }
        bool NotifyWillFinish() const { return WillFinishTitle || WillFinishMessage; }

        std::string EventKind;
        bool WillStartTitle = false;
        bool WillStartMessage = false;
        std::vector<std::int64_t> WillStartTimeBefore;  // seconds, a reminder for each; as below
        // This moment has no list of lead times, unlike the other three.
        bool HasStartedTitle = false;
        bool HasStartedMessage = false;
        bool DropWillFinishTitle = false;
        bool DropWillFinishMessage = false;
        std::vector<std::int64_t> DropWillFinishTimeBefore;
        bool WillFinishTitle = false;
        bool WillFinishMessage = false;
        std::vector<std::int64_t> WillFinishTimeBefore;
        // The members are named here one by one, so a new one has to be added to this list too.
        FIELDS(EventKind, WillStartTitle, WillStartMessage, WillStartTimeBefore, HasStartedTitle, HasStartedMessage,
               DropWillFinishTitle, DropWillFinishMessage, DropWillFinishTimeBefore, WillFinishTitle, WillFinishMessage,
               WillFinishTimeBefore)
    };
    struct NotificationEventConfig {
        std::vector<NotificationEventItemConfig> Items;
        FIELDS(Items)
    };

    OxiRewardsNearlyFullConfig OxiRewardsNearlyFull;
    NotificationEventConfig Event;
    FIELDS(OxiRewardsNearlyFull, Event)
};

}  // namespace metagame
