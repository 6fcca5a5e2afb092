#pragma once

#include <memory>
#include <string>

namespace app {

// The network clock, the remote configuration and its test groups, for one run of the app. They ask the game server's
// own pages, unless "web_services.json" in the device's folder names others:
//
//     {"Access": {"productionUrl": "https://…", "productionUserName": "…", "productionPassword": "…"},
//      "TimeUrl": "https://…", "NtpServers": ["…"]}
class WebServices {
public:
    // Analytics has to be running. Without an address nothing is asked.
    explicit WebServices(const std::string& serverAddress);
    ~WebServices();

private:
    struct Modules;
    std::unique_ptr<Modules> modules_;
};

}  // namespace app
