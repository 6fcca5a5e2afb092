#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/event.h"

namespace foundation {

// Flags that live while the app runs and are never written down. They survive a restart of the game within the app.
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
    HC_FLAG(WonLastMatch,                false)
    HC_FLAG(LostLastMatch,               false)
    HC_FLAG(MatchDrawOneTime,            false)
    HC_FLAG(MatchDefeatOnboardingShowed, false)
    HC_FLAG(MatchDefeatCollectRewards,   false)
    HC_FLAG(MatchDefeatLevelUp,          false)
    HC_FLAG(GotoNextMatch,               false)
    HC_FLAG(ShowTrialHero,               true)
    HC_FLAG(HasToggledAutoRetire,        true)
    HC_FLAG(HasCompletedGearEnhance,     true)
#undef HC_FLAG
    // clang-format on

    // The player is away in a shop, a video or a sign-in page and will be back: the session stays up.
    static bool PreventBackgroundDisconnect() {
        return WaitingForPurchase() || WaitingForVideo() || WaitingForAccountSync();
    }

    static std::string GetContextualDealSelection(std::string_view id);
    static void SetContextualDealSelection(std::string_view id, std::string value);

    // As if the app had been started anew, for tests.
    static void Clear();
};

}  // namespace foundation
