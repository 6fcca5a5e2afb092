#pragma once

#include <functional>
#include <string>

namespace foundation {

// Links that open the game.
class DeepLink {
public:
    // Opens the game where it is installed; what is shared adds its query.
    static constexpr const char* GameLink = "heroclub://open";

    using Handler = std::function<void(const std::string& url)>;

    // Starts listening, and remembers the link that the game was opened with.
    static void Initialize();
    // That link, once; empty afterwards and when there was none.
    static std::string ConsumeLaunchUrl();
    // Called for links followed while the game runs; setting one replaces the one before.
    static void SetDeepLinkActivated(Handler handler);
};

}  // namespace foundation
