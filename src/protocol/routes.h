#pragma once

#include <concepts>
#include <span>
#include <string_view>

// The table of routes as types, so that a route can only be sent with its own argument and read as its own answer:
//     template <protocol::RequestRoute Route> void Send(const typename Route::Args& args);
//     Send<routes::HeroLevelUp>(args);
// Messages are only declared here; include the schema of those you fill or read.

namespace google::protobuf {
class Descriptor;
class Empty;
}  // namespace google::protobuf

namespace protos {
#define HC_REQUEST(name, route, ArgsType, AnswerType) \
    class ArgsType;                                   \
    class AnswerType;
#define HC_REQUEST_OF_NOTHING(name, route, AnswerType) class AnswerType;
#define HC_PUSH(name, route, MessageType) class MessageType;
#include "protocol/routes.inc"
}  // namespace protos

namespace routes {
#define HC_REQUEST(name, route, ArgsType, AnswerType)    \
    struct name {                                        \
        static constexpr std::string_view Route = route; \
        using Args = protos::ArgsType;                   \
        using Answer = protos::AnswerType;               \
    };
#define HC_REQUEST_OF_NOTHING(name, route, AnswerType)   \
    struct name {                                        \
        static constexpr std::string_view Route = route; \
        using Args = google::protobuf::Empty;            \
        using Answer = protos::AnswerType;               \
    };
#define HC_PUSH(name, route, MessageType)                \
    struct name {                                        \
        static constexpr std::string_view Route = route; \
        using Message = protos::MessageType;             \
    };
#include "protocol/routes.inc"
}  // namespace routes

namespace protocol {

template <class T>
concept RequestRoute = requires {
    typename T::Args;
    typename T::Answer;
};

template <class T>
concept PushRoute = requires {
    typename T::Message;
};

// A row of the table at run time.
struct RouteInfo {
    std::string_view Route;
    const google::protobuf::Descriptor* Args;    // null for a push
    const google::protobuf::Descriptor* Answer;  // of a push, its message

    bool IsPush() const { return Args == nullptr; }
};

std::span<const RouteInfo> AllRoutes();

// Null for a route that the table does not know.
const RouteInfo* FindRoute(std::string_view route);

}  // namespace protocol
