#pragma once

#include <string>

#include "ui/framework/forward.h"

namespace ui {

// What screens may ask of the program around them.
class IAppDelegate {
public:
    virtual ~IAppDelegate() = default;

    virtual void RestartGame() = 0;
    virtual void ExitGame() = 0;
    // Where others find the server on which this is played. Empty when they can't.
    virtual std::string ServerAddress() const { return {}; }

    // With the whole seconds that it was away.
    Event<float> ApplicationReturnedFromPause;
};

}  // namespace ui
