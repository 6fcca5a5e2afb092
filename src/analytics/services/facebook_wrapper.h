#pragma once

namespace analytics {

// The social network's library: told when the app is used, and whether its player may be tracked.
class FacebookWrapper {
public:
    static void Init();
    // The app returns from the background.
    static void Resume();
    static void CollectAdvertiserId();
    static void SetTrackingConsent(bool consentGranted);
};

}  // namespace analytics
