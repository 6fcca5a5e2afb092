#pragma once

#include <optional>
#include <string>

#include "foundation/storage/preferences_wrapper.h"

namespace foundation {

// What belongs to this installation: switches of the settings screen, the language, where files lie.
// Its keys begin with the game server's host name.
class LocalPersistenceDevice {
public:
    static PreferencesWrapper& Raw();
    static engine::Event<>& PropertyChanged() { return Raw().PropertyChanged(); }

// clang-format off
#define HC_SETTING(Type, Kind, Name, key, fallback)                        \
    static Type Name() { return Raw().Get##Kind(key, fallback); }          \
    static void Set##Name(const Type& value) { Raw().Set##Kind(key, value); }

    HC_SETTING(std::string,  String, CachedPlayerId,       "cached_player_id",     "")
    HC_SETTING(std::string,  String, Language,             "lang",                 "")
    HC_SETTING(std::string,  String, ActivationDate,       "activation_date",      "")
    HC_SETTING(bool,         Bool,   Music,                "enable_music",         true)
    HC_SETTING(bool,         Bool,   Sound,                "enable_sound",         true)
    HC_SETTING(bool,         Bool,   Vibration,            "enable_vibration",     true)
    HC_SETTING(std::int32_t, Int,    Quality,              "quality",              -1)  // -1: not chosen
    HC_SETTING(std::int32_t, Int,    ConfigDefinedQuality, "originalQuality",      -1)  // -1: not set
    HC_SETTING(bool,         Bool,   HasShownRatingPopup,  "has_shown_rate_popup", false)
#undef HC_SETTING
    // clang-format on

    // For support: the first 8 characters of the player's id, "-" before there is one.
    static std::string CachedShortPlayerId();
    // Absent: whatever the device suggests.
    static std::optional<std::int32_t> Fps();
    static void SetFps(std::optional<std::int32_t> fps) {
        Raw().SetInt("framerate", fps.value_or(-1));
    }

    static std::string GetAuthenticationFile();
    static std::string GetConfigsPath();
    // The key that protects this device's secrets (engine::Cipher).
    static std::string GetKeyFile();
};

}  // namespace foundation
