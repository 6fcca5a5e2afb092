#pragma once

#include "engine/device/device.h"
#include "foundation/storage/local_persistence_device.h"

namespace services::DeviceHaptic {

// Lets the device vibrate, unless the player has switched that off.
inline void PlayHaptic(engine::Vibration pattern) {
    if (foundation::LocalPersistenceDevice::Vibration()) engine::Device::Current().Platform().Vibrate(pattern);
}

}  // namespace services::DeviceHaptic
