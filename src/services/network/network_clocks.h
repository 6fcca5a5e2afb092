#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/task.h"
#include "foundation/time/date_time.h"

// Two ways to ask the network for the time. A query that fails gives nothing; none tries again.
namespace services {

using NetworkTime = std::optional<foundation::DateTime>;

// Asks one of its servers after the other, beginning with the second.
class NtpClock {
public:
    NtpClock(std::vector<std::string> servers, std::uint16_t port) : servers_(std::move(servers)), port_(port) {}

    engine::Task<NetworkTime> Sync(engine::CancellationToken token);
    // Nothing for a reply that no server sent, or one that doesn't know the time itself.
    static NetworkTime ReadReply(std::string_view reply);

private:
    std::vector<std::string> servers_;
    std::uint16_t port_;
    std::size_t lastServer_ = 0;
};

// Asks a page that answers with the seconds since 1970.
class HTTPClock {
public:
    explicit HTTPClock(std::string serverUrl) : serverUrl_(std::move(serverUrl)) {}

    engine::Task<NetworkTime> Sync(engine::CancellationToken token) const;
    static NetworkTime ReadReply(std::string_view body);

private:
    std::string serverUrl_;
};

}  // namespace services
