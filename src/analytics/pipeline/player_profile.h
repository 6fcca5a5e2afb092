#pragma once

#include <string>

#include "engine/core/event.h"

namespace analytics {

// The player id as the libraries of the app share it: a device id until the first log-in, the public id afterwards.
class PlayerProfile {
public:
    static std::string PlayerId();
    // An empty id changes nothing.
    static void SetPlayerId(const std::string& id);
    static engine::Event<>& PlayerIdChanged();
};

}  // namespace analytics
