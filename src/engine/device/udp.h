#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

#include "engine/core/task.h"

namespace engine {

struct UdpAnswer {
    bool resolved = false;  // whether the host's name has an address
    std::string error;      // why there is no answer, for the log; empty after success
    std::string bytes;

    bool Succeeded() const { return error.empty(); }
};

// Looks up a host, sends it one packet and waits for one in return. The answer arrives on the main thread, never within
// the call; a failure is an answer like any other.
Task<UdpAnswer> AskByUdp(std::string host, std::uint16_t port, std::string packet, double timeout = 5,
                         CancellationToken token = {});

}  // namespace engine
