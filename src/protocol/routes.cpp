/*
 * Turns the handlers' macro lines into one run-time table of routes and looks routes up in it.
 */
#include "protocol/routes.h"

#include <algorithm>

#include "google/protobuf/empty.pb.h"
#include "protocol/all_messages.h"

namespace protocol {

std::span<const RouteInfo> AllRoutes() {
    static const RouteInfo table[] = {
// Here the handlers' headers give lines of this table instead of types.
#undef HC_REQUEST
#undef HC_REQUEST_OF_NOTHING
#undef HC_PUSH
#undef HC_STATE
#define HC_REQUEST(name, route, ArgsType, AnswerType) \
    {route, protos::ArgsType::descriptor(), protos::AnswerType::descriptor()},
#define HC_REQUEST_OF_NOTHING(name, route, AnswerType) \
    {route, google::protobuf::Empty::descriptor(), protos::AnswerType::descriptor()},
#define HC_PUSH(name, route, MessageType) {route, nullptr, protos::MessageType::descriptor()},
#define HC_STATE(name)
#include "protocol/all_routes.h"
    };
    return table;
}

const RouteInfo* FindRoute(std::string_view route) {
    // Exact, case-sensitive linear search; of duplicates the first row wins.
    const auto found = std::ranges::find(AllRoutes(), route, &RouteInfo::Route);
    // Points into the static table, so callers must not delete it.
    return found == AllRoutes().end() ? nullptr : &*found;
}

}  // namespace protocol
