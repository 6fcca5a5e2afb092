#pragma once

#include <concepts>
#include <span>
#include <string_view>

// Routes as types, so that a route can only be sent with its own argument and read as its own answer:
//     template <protocol::RequestRoute Route> void Send(const typename Route::Args& args);
//     Send<routes::HeroLevelUp>(args);
// The routes of each of the server's handlers stand in a header of their own, such as routes/hero.h, and are all there
// is to add for a new one:
//   HC_REQUEST(name, route, argument, answer)
//   HC_REQUEST_OF_NOTHING(name, route, answer)   the argument is google.protobuf.Empty
//   HC_PUSH(name, route, message)                sent by the server on its own
//   HC_STATE(name)                               below a request: it asks for state that the player changes, too
// Messages are only declared there; include the schema of those you fill or read.
#define HC_REQUEST(name, route, ArgsType, AnswerType)    \
    namespace protos {                                   \
    class ArgsType;                                      \
    class AnswerType;                                    \
    }                                                    \
    namespace routes {                                   \
    struct name {                                        \
        static constexpr std::string_view Route = route; \
        using Args = protos::ArgsType;                   \
        using Answer = protos::AnswerType;               \
    };                                                   \
    }
#define HC_REQUEST_OF_NOTHING(name, route, AnswerType)   \
    namespace protos {                                   \
    class AnswerType;                                    \
    }                                                    \
    namespace routes {                                   \
    struct name {                                        \
        static constexpr std::string_view Route = route; \
        using Args = google::protobuf::Empty;            \
        using Answer = protos::AnswerType;               \
    };                                                   \
    }
#define HC_PUSH(name, route, MessageType)                \
    namespace protos {                                   \
    class MessageType;                                   \
    }                                                    \
    namespace routes {                                   \
    struct name {                                        \
        static constexpr std::string_view Route = route; \
        using Message = protos::MessageType;             \
    };                                                   \
    }

#define HC_STATE(name) \
    template <>        \
    inline constexpr bool protocol::AsksForState<routes::name> = true;

namespace google::protobuf {
class Descriptor;
class Empty;
}  // namespace google::protobuf

namespace protocol {

template <class T>
concept RequestRoute = requires {
    typename T::Args;
    typename T::Answer;
};

// The game shows changes before the server knows them. An answer that would replace them with what was before needs the
// line's care, so such requests can only be made as a refresh, and no others can.
template <class Route>
inline constexpr bool AsksForState = false;

template <class T>
concept ActionRoute = RequestRoute<T> && !AsksForState<T>;
template <class T>
concept StateRoute = RequestRoute<T> && AsksForState<T>;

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
