#pragma once

#include <memory>
#include <string>

#include "analytics/pipeline/analytics.h"

namespace app {

// Has the game's events written to a file on this device, for as long as the result is kept. Without a name, the
// device's own.
std::unique_ptr<analytics::Analytics> StartReports(const std::string& file);

}  // namespace app
