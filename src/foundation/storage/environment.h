#pragma once

#include <cstdint>
#include <string>

namespace foundation {

// The game server that this installation plays on.
struct EnvironmentData {
    std::string MetagameUrl = "localhost";  // host name; also the prefix of every stored setting of the device
    std::int32_t MetagamePort = 3250;
    std::string MetagameStack;
};

namespace Addresses {
const EnvironmentData& Environment();
// Only at start-up: settings made against one server don't show on another.
void SetEnvironment(EnvironmentData environment);
}  // namespace Addresses

}  // namespace foundation
