/*
 * Gives tests the platform's call log by reference, so it keeps growing.
 */
#pragma once

#include "engine/device/device.h"

inline const std::deque<std::string>& DeviceCalls() {
    return engine::Device::Current().Platform().Calls();
}
