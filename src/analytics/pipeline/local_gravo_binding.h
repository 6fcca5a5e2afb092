#pragma once

#include <string>

#include "analytics/pipeline/gravo_binding.h"

namespace analytics {

// The pipeline of a game without an analytics service: events go to a file, one line of JSON each. A full file is
// kept once more as "<file>.1" when the next begins.
class LocalGravoBinding final : public IGravoBinding {
public:
    static constexpr std::size_t LargestFile = 1 << 20;

    // Without a file: "events.log" in the device's folder.
    explicit LocalGravoBinding(std::string file = {});

    void Initialize(const GravoSettings& settings, bool isDebugBuild) override;
    void LogEvent(std::string_view eventId, const Parameters& parameters, bool oneTime) override;
    void SetHeaderModifier(std::string_view key, std::string_view value) override;
    void TriggerAllEventsUpload() override {}
    void GravoEventThreshold(std::int64_t) override {}
    void GravoPeriodicUploadInterval(std::int64_t) override {}
    bool StaysOnDevice() const override { return true; }

    std::string AdId() const override { return {}; }
    bool IsFirstSession() const override { return SessionCount() <= 1; }
    std::string ActivationDate() const override;
    bool IsReinstall() const override { return false; }
    std::int32_t SessionCount() const override;
    std::string FirstInstallId() const override;
    std::string FirstInstallAppVersion() const override;

private:
    std::string file_;
    std::size_t size_ = 0;
    Parameters headers_;
};

}  // namespace analytics
