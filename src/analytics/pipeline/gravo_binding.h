#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "analytics/pipeline/parameters.h"

namespace analytics {

struct GravoSettings {
    std::string AppKey;
    std::int64_t EventThreshold = 30;  // events that wait for each other before they are uploaded
    std::int64_t UploadInterval = 30;
};

// The event pipeline: stores events, uploads them in its own time, and knows this installation.
class IGravoBinding {
public:
    virtual ~IGravoBinding() = default;

    virtual void Initialize(const GravoSettings& settings, bool isDebugBuild) = 0;
    virtual void LogEvent(std::string_view eventId, const Parameters& parameters, bool oneTime) = 0;
    // A value that goes with every upload.
    virtual void SetHeaderModifier(std::string_view key, std::string_view value) = 0;
    virtual void TriggerAllEventsUpload() = 0;
    virtual void GravoEventThreshold(std::int64_t threshold) = 0;
    virtual void GravoPeriodicUploadInterval(std::int64_t interval) = 0;
    // Whether events stay on this device: only those that leave it need the player's consent.
    virtual bool StaysOnDevice() const = 0;

    virtual std::string AdId() const = 0;
    virtual bool IsFirstSession() const = 0;
    virtual std::string ActivationDate() const = 0;
    virtual bool IsReinstall() const = 0;
    virtual std::int32_t SessionCount() const = 0;
    virtual std::string FirstInstallId() const = 0;
    virtual std::string FirstInstallAppVersion() const = 0;
};

}  // namespace analytics
