/*
 * Starts analytics on a log file in the current device's persistent folder and reads that file
 * anew for each query, so the device must exist before this object does.
 */
#pragma once

#include <sstream>
#include <string>
#include <vector>

#include "analytics/pipeline/analytics.h"
#include "analytics/pipeline/local_gravo_binding.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

// Analytics that writes to the current device's own log, and a look into it.
class ReportedEvents {
public:
    ReportedEvents() { analytics_.Initialize(); }

    std::vector<std::string> With(const std::string& text) const {
        std::vector<std::string> lines;
        std::istringstream log(engine::ReadFile(file_).value_or(""));
        for (std::string line; std::getline(log, line);)
            if (line.find(text) != std::string::npos) lines.push_back(line);
        return lines;
    }

private:
    // Must stay above analytics_: members are initialised in order, and the binding is built from
    // this path.
    std::string file_ = engine::Device::Current().Folders().persistent + "/events.log";
    analytics::Analytics analytics_{std::make_unique<analytics::LocalGravoBinding>(file_)};
};
