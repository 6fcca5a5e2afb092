#pragma once

#include <string>

#include "engine/core/event.h"
#include "foundation/app/singleton.h"

namespace foundation {

// Where the device thinks it is. The player may change that in the system's settings, so it is read again whenever the
// game comes back from the background. Empty while the app is not running.
class Region : public Singleton<Region> {
public:
    Region();

    static std::string Id() { return Instance() ? Instance()->id_ : ""; }
    static std::string Locale() { return Instance() ? Instance()->locale_ : ""; }
    static std::string TimeZone() { return Instance() ? Instance()->timeZone_ : ""; }

private:
    void Refresh();

    std::string id_, locale_, timeZone_;
    engine::Subscription paused_;
};

}  // namespace foundation
