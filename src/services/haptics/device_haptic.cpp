#include "services/haptics/device_haptic.h"

#include <utility>

#include "engine/device/device.h"

namespace services::DeviceHaptic {
namespace {
std::function<bool()> isEnabled;
}

void Initialize(std::function<bool()> isEnabledFunc) {
    isEnabled = std::move(isEnabledFunc);
}

void PlayHaptic(HapticPattern pattern) {
    if (!isEnabled || !isEnabled()) return;
    engine::Platform& platform = engine::Device::Current().Platform();
    switch (pattern) {
        case HapticPattern::LightImpact:
            return platform.Vibrate(engine::Vibration::Light);
        case HapticPattern::MediumImpact:
            return platform.Vibrate(engine::Vibration::Medium);
        case HapticPattern::HeavyImpact:
            return platform.Vibrate(engine::Vibration::Heavy);
    }
}

}  // namespace services::DeviceHaptic
