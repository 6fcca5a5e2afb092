#pragma once

#include <atomic>
#include <cstdint>
#include <string>

namespace server {

class GameServer;

// The system's clock, until it is set: then it stands there.
class SettableClock {
public:
    std::int64_t UtcMilliseconds() const;
    // 0 lets it run again.
    void Set(std::int64_t milliseconds) { standsAt_ = milliseconds; }

private:
    std::atomic<std::int64_t> standsAt_ = 0;
};

// What typed lines act on.
struct Console {
    GameServer& Server;
    SettableClock& Clock;
};

// Does what a typed line says, such as "delay * 500", and returns what there is to say about it.
std::string Obey(Console console, const std::string& line);

}  // namespace server
