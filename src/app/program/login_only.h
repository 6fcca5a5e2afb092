#pragma once

#include <string>

namespace app {

struct LoginOptions {
    // Without a host, a game server of this program's own.
    std::string Host;
    int Port = 3250;
    std::string CertificateFile;  // what the host is known by; without one there is no TLS
    std::string AnalyticsLog;     // without one, the device's own
    double Seconds = 30;          // the longest to wait for
};

// Logs this device's player in without a screen, and prints what that brought: the player, and how much each cache
// holds. Throws when there is no log-in.
void LogInOnly(const LoginOptions& options);

}  // namespace app
