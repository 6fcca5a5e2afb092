#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "analytics/pipeline/analytics_logger.h"
#include "analytics/pipeline/gravo_binding.h"
#include "engine/core/event.h"

namespace google::protobuf {
class Message;
}

namespace analytics {

class GDPRHelper;

struct AnalyticsData {
    GravoSettings Gravo;
    bool LogToConsole = false;
};

// Takes the game's events and hands each, within the call, to the pipeline and then to every logger that was added.
// Events that would leave the device wait until the player's consent is known, and are dropped if it is refused.
class Analytics {
public:
    // The module made last. There has to be one before anything is reported.
    static Analytics& Current();
    static bool Exists();

    explicit Analytics(std::unique_ptr<IGravoBinding> gravo, AnalyticsData data = {});
    ~Analytics();
    Analytics(const Analytics&) = delete;
    Analytics& operator=(const Analytics&) = delete;

    bool Initialized() const { return initialized_; }
    // Later calls change nothing.
    void Initialize();

    void SendEvent(std::string_view eventId, const Parameters& parameters = {}, bool oneTime = false);
    // A message's full name is its event, its set fields are the parameters.
    void SendEvent(const google::protobuf::Message& message, bool oneTime = false);

    // One logger of each type.
    void AddLogger(std::unique_ptr<IAnalyticsLogger> logger);
    void RemoveLogger(const IAnalyticsLogger& logger);

    // Tells whether the player may be tracked: at once if that is known, else as soon as it is.
    void AddTrackingConsentListener(std::function<void(bool)> listener);

    std::string AdId() const { return initialized_ ? gravo_->AdId() : std::string(); }
    std::string ActivationDate() const { return initialized_ ? gravo_->ActivationDate() : std::string(); }
    bool IsFirstSession() const { return initialized_ && gravo_->IsFirstSession(); }
    bool IsReinstall() const { return initialized_ && gravo_->IsReinstall(); }
    std::int32_t SessionCount() const { return initialized_ ? gravo_->SessionCount() : 0; }
    std::string FirstInstallId() const { return initialized_ ? gravo_->FirstInstallId() : std::string(); }
    std::string FirstInstallAppVersion() const {
        return initialized_ ? gravo_->FirstInstallAppVersion() : std::string();
    }
    // The pipeline's own settings, and a value that goes with every upload.
    void TriggerAllEventsUpload() { gravo_->TriggerAllEventsUpload(); }
    void GravoEventThreshold(std::int64_t threshold) { gravo_->GravoEventThreshold(threshold); }
    void GravoPeriodicUploadInterval(std::int64_t interval) { gravo_->GravoPeriodicUploadInterval(interval); }
    void SetHeaderModifier(std::string_view key, std::string_view value) {
        if (initialized_) gravo_->SetHeaderModifier(key, value);
    }

    // When the game last went to the background, in seconds since 1970; now, if it never did.
    std::int64_t LastSession() const;

private:
    struct Held {
        std::string eventId;
        Parameters parameters;
        bool oneTime;
    };

    // Whether events may leave the device; nothing while that isn't known.
    std::optional<bool> MayLeave() const;
    void SendHeld();
    void UpdatePlayerId();
    void ReportUpdate();

    std::unique_ptr<IGravoBinding> gravo_;
    AnalyticsData data_;
    std::vector<std::unique_ptr<IAnalyticsLogger>> loggers_;
    std::vector<Held> held_;
    std::vector<std::function<void(bool)>> consentListeners_;
    std::vector<engine::Subscription> subscriptions_;
    engine::Subscription firstFrame_;
    bool initialized_ = false;
    Analytics* outer_;
};

}  // namespace analytics
