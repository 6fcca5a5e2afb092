#pragma once

#include <string>

#include "analytics/pipeline/parameters.h"

namespace google::protobuf {
class Message;
}

namespace analytics {

// A protocol message as an event: its full name, and its set fields as texts. Lists, maps and nested messages become
// JSON.
std::string GetProtoName(const google::protobuf::Message& message);
Parameters ToStringMap(const google::protobuf::Message& message);

}  // namespace analytics
