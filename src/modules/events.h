#pragma once

#include <memory>

namespace google::protobuf {
class Message;
}

// The modules' analytics events are messages: their names and fields are those of the event.
namespace modules {

void SendEvent(const google::protobuf::Message& event);
// In the next frame, after all that was dispatched before.
void SendEventLater(const google::protobuf::Message& event);

}  // namespace modules
