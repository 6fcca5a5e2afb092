#pragma once

#include <string>
#include <string_view>

namespace google::protobuf {
class Message;
}

namespace session {

// Plain data is what has no message type of its own: a google.protobuf.Struct, Value or ListValue. It travels as
// ordinary JSON whatever the session's form, its members named in snake case; the answer to it is read as JSON too.
bool IsPlainData(const google::protobuf::Message& message);
std::string EncodePlainData(const google::protobuf::Message& data);

// HeroLevel becomes hero_level, ID becomes i_d.
std::string ToSnakeCase(std::string_view name);

}  // namespace session
