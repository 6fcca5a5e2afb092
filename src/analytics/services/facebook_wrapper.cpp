/*
 * Makes the social library's calls through ServiceCalls once Init has started it. Until then, and
 * in the editor where Init returns early, the other methods do nothing, and a consent given too
 * soon is not kept.
 */
#include "analytics/services/facebook_wrapper.h"

#include "analytics/services/service_calls.h"
#include "engine/device/device.h"

namespace analytics {
namespace {
bool socialStarted = false;
}

void FacebookWrapper::Init() {
    if (engine::Device::Current().Info().isEditor || socialStarted) return;
    ServiceCalls& services = ServiceCalls::Current();
    services.Call("FB.Init", {});
    // Set right after FB.Init, so a failure further down doesn't lead to a second FB.Init.
    socialStarted = true;
    services.Call("FB.ActivateApp", {});
    services.Call("FB.Mobile.SetDataProcessingOptions", {});
}

void FacebookWrapper::Resume() {
    if (socialStarted) ServiceCalls::Current().Call("FB.ActivateApp", {});
}

void FacebookWrapper::CollectAdvertiserId() {
    if (socialStarted) ServiceCalls::Current().Call("FB.Mobile.SetAdvertiserIDCollectionEnabled", {"True"});
}

void FacebookWrapper::SetTrackingConsent(bool consentGranted) {
    if (socialStarted) {
        ServiceCalls::Current().Call("FB.Mobile.SetAdvertiserTrackingEnabled", {consentGranted ? "True" : "False"});
    }
}

}  // namespace analytics
