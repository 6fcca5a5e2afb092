#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/event.h"

namespace foundation {

// The app's own flags, which live while it runs and are never written down. What belongs to a player stands in
// PlayerRun.
class LocalPersistenceVolatile {
public:
    static std::int32_t GetInt(std::string_view key, std::int32_t fallback = 0);
    static void SetInt(std::string_view key, std::int32_t value);
    static bool GetBool(std::string_view key, bool fallback = false);
    static void SetBool(std::string_view key, bool value);
    // Raised after every write.
    static engine::Event<>& PropertyChanged();

    static std::int32_t MainThreadId() { return GetInt("MainThreadId"); }
    static void SetMainThreadId(std::int32_t id) { SetInt("MainThreadId", id); }

// clang-format off
#define HC_FLAG(Name, fallback)                                            \
    static bool Name() { return GetBool(#Name, fallback); }                \
    static void Set##Name(bool value) { SetBool(#Name, value); }

    HC_FLAG(WaitingForPurchase,          false)
    HC_FLAG(WaitingForVideo,             false)
    HC_FLAG(WaitingForAccountSync,       false)
    HC_FLAG(BackRequested,               false)
    HC_FLAG(InGameplay,                  false)
#undef HC_FLAG
    // clang-format on

    // The player is away in a shop, a video or a sign-in page and will be back: the session stays up. Nothing sets these
    // yet, since what there is of them opens in the game itself.
    static bool PreventBackgroundDisconnect() {
        return WaitingForPurchase() || WaitingForVideo() || WaitingForAccountSync();
    }

    // As if the app had been started anew, for tests.
    static void Clear();
};

}  // namespace foundation
