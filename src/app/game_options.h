#pragma once

#include <string>

namespace app {

// Where the game is played.
struct GameOptions {
    std::string Host = "127.0.0.1";
    int Port = 3250;
    std::string CertificateFile = {};  // what the server is known by; without one there is no TLS
    std::string WebAddress = {};    // of the server's pages, as in "http://127.0.0.1:3251"; without one none is asked
    std::string AnalyticsLog = {};  // without one, the device's own
    // Whether an error that nobody handles ends the game. Tests that look for such errors themselves switch it off.
    bool CloseOnError = true;
};

}  // namespace app
