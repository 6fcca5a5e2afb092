#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace metagame {

// Holds back a text that is said again too soon: within 2 seconds at first, then within 4, 16, 256…
class RepeatGuard {
public:
    bool IsSpammingMessage(const std::string& message, std::int64_t now) {
        const bool repeats = message == lastMessage_;
        const bool isTooSoon = repeats && now - lastMessageTimestamp_ < waitSeconds_;
        if (!repeats) waitSeconds_ = InitialWaitSeconds;
        if (repeats && waitSeconds_ < LongestWaitSeconds) waitSeconds_ *= waitSeconds_;
        lastMessage_ = message;
        lastMessageTimestamp_ = now;
        return isTooSoon;
    }

private:
    static constexpr std::int64_t InitialWaitSeconds = 2;
    static constexpr std::int64_t LongestWaitSeconds = std::int64_t{1} << 32;

    std::optional<std::string> lastMessage_;
    std::int64_t lastMessageTimestamp_ = 0;
    std::int64_t waitSeconds_ = InitialWaitSeconds;
};

}  // namespace metagame
