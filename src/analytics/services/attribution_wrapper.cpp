/*
 * Passes attribution requests on as named calls with text arguments to the current ServiceCalls.
 * StartSDK hands over the install id, starts the service and clears the custom user id, so
 * SetPlayerId belongs after it. In the editor StartSDK does nothing, while the other methods make
 * their calls there too.
 */
#include "analytics/services/attribution_wrapper.h"

#include <fmt/format.h>

#include "analytics/pipeline/analytics.h"
#include "analytics/services/service_calls.h"
#include "base/letters.h"
#include "engine/core/log.h"
#include "engine/device/device.h"

namespace analytics {

void AttributionWrapper::StartSDK() {
    if (engine::Device::Current().Info().isEditor) return;
    const std::string fiu = base::ToLower(Analytics::Current().FirstInstallId());
    ServiceCalls& services = ServiceCalls::Current();
    // Set before the service is initialized, so that the install id is there from its start.
    services.Call("SingularSDK.SetGlobalProperty", {"fiu", fiu, "True"});
    services.Call("SingularSDK.InitializeSingularSDK", {});
    services.Call("SingularSDK.UnsetCustomUserId", {});
}

void AttributionWrapper::SetPlayerId(const std::string& playerId) {
    ServiceCalls::Current().Call("SingularSDK.UnsetCustomUserId", {});
    // A shorter id goes through whole: "a1b2c3d4e5" becomes "a1b2c3d4", "abc" stays "abc".
    ServiceCalls::Current().Call("SingularSDK.SetCustomUserId", {playerId.substr(0, 8)});
}

void AttributionWrapper::LogEvent(const std::string& singularEventId) {
    ServiceCalls::Current().Call("SingularSDK.Event", {singularEventId});
}

void AttributionWrapper::LogCustomRevenueEvent(const std::string& eventName, const std::string& currency,
                                               double amount) {
    engine::LogInfo("${}: ${} {}", eventName, amount, currency);
    ServiceCalls::Current().Call("SingularSDK.CustomRevenue", {eventName, currency, fmt::format("{}", amount)});
}

Parameters AttributionWrapper::AttributionParams() {
    return {{"Singular_adid", ServiceCalls::Current().AdvertisingId()}};
}

}  // namespace analytics
