#pragma once

#include <string>

namespace analytics {

// Player statistics and crash reports of one service, set up together.
class FirebaseWrapper {
public:
    enum class Status { Waiting = 0, Initializing = 1, Ready = 2 };

    static Status GetStatus();
    static void Initialize();
    // An id that comes before the service is ready is passed on as soon as it is.
    static void SetPlayerId(const std::string& id);
};

}  // namespace analytics
