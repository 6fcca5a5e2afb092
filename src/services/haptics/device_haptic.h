#pragma once

#include <functional>

namespace services {

enum class HapticPattern { LightImpact, MediumImpact, HeavyImpact };

namespace DeviceHaptic {

// The test is asked at every call. Without one nothing vibrates.
void Initialize(std::function<bool()> isEnabledFunc);
void PlayHaptic(HapticPattern pattern);

}  // namespace DeviceHaptic

}  // namespace services
