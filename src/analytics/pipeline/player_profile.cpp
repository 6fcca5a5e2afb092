/*
 * Keeps the player id in the device's settings and tells subscribers when it changes.
 */
#include "analytics/pipeline/player_profile.h"

#include "engine/device/device.h"

namespace analytics {
namespace {
constexpr const char* PlayerIdKey = "player_id";
}

std::string PlayerProfile::PlayerId() {
    return engine::Device::Current().Settings().Text(PlayerIdKey);
}

void PlayerProfile::SetPlayerId(const std::string& id) {
    // An id that is already stored raises nothing.
    if (id.empty() || id == PlayerId()) return;
    engine::Settings& settings = engine::Device::Current().Settings();
    settings.SetText(PlayerIdKey, id);
    settings.Save();
    // Raised after the id is stored, so subscribers that call PlayerId() get the new one.
    PlayerIdChanged().Raise();
}

engine::Event<>& PlayerProfile::PlayerIdChanged() {
    static engine::Event<> changed;
    return changed;
}

}  // namespace analytics
