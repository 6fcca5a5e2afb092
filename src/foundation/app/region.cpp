/*
 * Copies region, language and time zone from the device's facts when it is made, and again
 * whenever the Paused event brings false.
 */
#include "foundation/app/region.h"

#include "engine/device/device.h"

namespace foundation {

Region::Region() {
    Refresh();
    paused_ = engine::Device::Current().Platform().Paused.Subscribe([this](bool paused) {
        if (!paused) Refresh();
    });
}

void Region::Refresh() {
    const engine::DeviceInfo& device = engine::Device::Current().Info();
    id_ = device.region;
    locale_ = device.language;
    timeZone_ = device.timeZone;
}

}  // namespace foundation
