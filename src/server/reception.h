#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/codec.h"
#include "server/recent_count.h"
#include "server/route_context.h"
#include "session/transport/frame.h"

namespace server {

struct Handler;

// Who is at the other end of a connection.
struct Visitor {
    std::string PlayerId;  // empty before the log-in
    std::string Address;
    protocol::Format Format = protocol::Format::Protobuf;
};

// Takes the requests of all connections, one at a time, has them answered and sees to it that the changes are saved
// first.
class Reception {
public:
    struct Reply {
        session::Frame Frame;
        std::string LoggedInAs;  // when the request was a log-in
        std::vector<RouteContext::PendingPush> Pushes;
    };

    explicit Reception(World& world) : world_(world) {}

    // A request that was answered under the same ticket before only gets again what it brought: its answer, and what
    // was pushed to the player.
    Reply Answer(const Visitor& visitor, const session::Frame& request);

private:
    Reply Serve(const Visitor& visitor, const session::Frame& request);
    // Refuses the request when `who` has made as many lately.
    void Count(RecentCount& requests, const std::string& who, int most);
    std::shared_ptr<google::protobuf::Message> RunSignIn(const Handler& handler, RouteContext& context,
                                                         const google::protobuf::Message& argument,
                                                         const std::string& address);

    World& world_;
    RecentCount newAccounts_{60};  // by address
    RecentCount wrongSignIns_;     // likewise
    RecentCount refused_;          // by player
    RecentCount begun_;            // battles, likewise
    RecentCount battles_;          // those that were reported
};

session::Frame ErrorFrame(const session::Frame& request, protocol::Format format, const Refusal& refusal);

}  // namespace server
