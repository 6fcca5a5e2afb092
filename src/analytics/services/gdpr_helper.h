#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/core/event.h"

namespace analytics {

enum class GDPRConsentStatus : std::int32_t {
    ConsentUnknown = 0,
    ConsentNotApplicable = 1,
    ConsentGranted = 2,
    ConsentNotGranted = 3,
};

// Asks the player for consent where the law wants it, and remembers the answer.
class IConsentPlugin {
public:
    virtual ~IConsentPlugin() = default;
    virtual void Init() = 0;
    virtual bool ShouldAskForConsent() = 0;
    virtual void GrantConsent() = 0;
    virtual bool UserIsInGDPRCountry() = 0;
    virtual GDPRConsentStatus GetCurrentConsentStatus() = 0;
};

// The consent plugin as the game sees it. Without Initialize nothing is known.
class GDPRHelper {
public:
    // Replaces the plugin; before Initialize. Without one, the device's region and its stored answer decide.
    static void UsePlugin(std::unique_ptr<IConsentPlugin> plugin);
    static void Initialize();
    static bool Initialized();

    static bool ShouldAskForConsent();
    static void GrantConsent();
    static bool UserIsInGDPRCountry();
    static GDPRConsentStatus GetCurrentConsentStatus();

    // What the plugin tells, at any time: the status as a number, and whether to ask as "true" or "false". Anything
    // else is ignored.
    static void OnConsentResolved(std::string_view status);
    static void OnShouldAskForConsentUpdated(std::string_view shouldAsk);
    static engine::Event<GDPRConsentStatus>& OnConsentResolvedAction();
    static engine::Event<bool>& OnShouldAskForConsentUpdatedAction();
};

}  // namespace analytics
