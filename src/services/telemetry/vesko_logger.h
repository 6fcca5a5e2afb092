#pragma once

#include <functional>
#include <memory>
#include <string_view>

namespace services {

class IVeskoStats;

// One thing that is read in every frame.
struct VeskoLogger {
    std::string_view Name;  // a part of the keys that analytics gets
    std::function<float()> LogFrame;
    std::function<std::unique_ptr<IVeskoStats>()> CreateVeskoStatsObject;
};

// Gets every reading as it is taken: for developers. One that is destroyed leaves by itself.
class IVeskoStreamer {
public:
    virtual ~IVeskoStreamer();

    virtual void AddFloat(const VeskoLogger& logger, float value) = 0;
    virtual void StartMarker(std::string_view marker) = 0;
    virtual void StopMarker(std::string_view marker) = 0;
    virtual void PreVeskoTick() {}
    virtual void PostVeskoTick() {}
};

}  // namespace services
