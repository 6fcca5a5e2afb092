/*
 * Hands event messages to the analytics, at once or by way of the dispatcher. Without an analytics
 * instance the event is dropped.
 */
#include "modules/events.h"

#include <google/protobuf/message.h>

#include "analytics/pipeline/analytics.h"
#include "session/dispatch/thread_dispatcher.h"

namespace modules {

void SendEvent(const google::protobuf::Message& event) {
    if (analytics::Analytics::Exists()) analytics::Analytics::Current().SendEvent(event);
}

void SendEventLater(const google::protobuf::Message& event) {
    // The caller's message may be gone when the dispatcher runs. New() creates the same concrete
    // type, which CopyFrom requires.
    const std::shared_ptr<google::protobuf::Message> copy(event.New());
    copy->CopyFrom(event);
    session::ThreadDispatcher::Default()->Dispatch([copy] { SendEvent(*copy); });
}

}  // namespace modules
