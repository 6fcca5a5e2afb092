/*
 * Starts player statistics and crash reports together and gives both the player's id. Status moves
 * from Waiting through Initializing to Ready, and falls back to Waiting when a call throws.
 * SetPlayerId keeps the id at any time but sends it only when Ready.
 */
#include "analytics/services/firebase_wrapper.h"

#include "analytics/services/crashlytics_wrapper.h"
#include "analytics/services/service_calls.h"
#include "engine/core/faults.h"
#include "engine/device/device.h"

namespace analytics {
namespace {
auto status = FirebaseWrapper::Status::Waiting;
std::string playerId;
}  // namespace

FirebaseWrapper::Status FirebaseWrapper::GetStatus() {
    return status;
}

void FirebaseWrapper::Initialize() {
    if (status != Status::Waiting || engine::Device::Current().Info().isEditor) return;
    status = Status::Initializing;
    try {
        ServiceCalls& services = ServiceCalls::Current();
        services.Call("FirebaseAnalytics.SetAnalyticsCollectionEnabled", {"True"});
        services.Call("Crashlytics.IsCrashlyticsCollectionEnabled", {"True"});
        // Ready has to come before SetPlayerId below, which would otherwise only store the id
        // again and send nothing.
        status = Status::Ready;
        CrashlyticsWrapper::Initialize();
        if (!playerId.empty()) SetPlayerId(playerId);
    } catch (...) {
        // A later call may try again.
        status = Status::Waiting;
        engine::ReportCurrentFault("player statistics");
    }
}

void FirebaseWrapper::SetPlayerId(const std::string& id) {
    playerId = id;
    if (status != Status::Ready) return;
    ServiceCalls::Current().Call("FirebaseAnalytics.SetUserId", {id});
    ServiceCalls::Current().Call("Crashlytics.SetUserId", {id});
}

}  // namespace analytics
