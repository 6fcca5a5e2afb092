#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace analytics {

// The outside services that the game reports to: crash reports, player statistics, the social network, attribution.
// Each is reached by calls with a name and texts. A phone's build forwards them to the services' own libraries; this
// base is the desktop's and keeps the latest calls to be looked at.
class ServiceCalls {
public:
    virtual ~ServiceCalls() = default;
    virtual void Call(std::string_view name, const std::vector<std::string>& arguments);
    // The advertising id that the attribution service reports.
    virtual std::string AdvertisingId() { return {}; }

    static ServiceCalls& Current();
    // Nothing: back to the desktop's.
    static void Use(std::unique_ptr<ServiceCalls> services);

    // As "Crashlytics.Log(text)", oldest first.
    const std::vector<std::string>& Made() const { return made_; }

private:
    std::vector<std::string> made_;
};

}  // namespace analytics
