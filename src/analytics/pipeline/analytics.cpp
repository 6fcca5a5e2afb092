/*
 * Decides for each event where it goes: to the pipeline at once, into held_ until the consent is
 * known, or, if that is refused, to the loggers alone. Loggers get it in every case, even before
 * Initialize, which opens the way to the pipeline. Once the consent is resolved, SendHeld empties
 * held_ and then tells the waiting listeners. The player id and the report of a new build wait for
 * the first frame after Initialize.
 */
#include "analytics/pipeline/analytics.h"

#include <algorithm>
#include <stdexcept>
#include <typeinfo>

#include "analytics/pipeline/player_profile.h"
#include "analytics/pipeline/protobuf_event.h"
#include "analytics/services/gdpr_helper.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"

namespace analytics {
namespace {

constexpr const char* InstallVersionKey = "AnalyticsInstallVersion";
constexpr const char* LastSessionKey = "analytics-lastsessiontime";
// More than this many events are never kept for a consent that doesn't come.
constexpr std::size_t MostHeldEvents = 1000;

Analytics* current = nullptr;

// Whoever takes events and fails stops neither the others nor the game.
template <class Send>
void Guarded(Send send) {
    try {
        send();
    } catch (...) {
        engine::ReportCurrentFault("analytics logger");
    }
}

}  // namespace

Analytics& Analytics::Current() {
    if (!current) throw std::logic_error("Analytics has not been started.");
    return *current;
}

bool Analytics::Exists() {
    return current != nullptr;
}

Analytics::Analytics(std::unique_ptr<IGravoBinding> gravo, AnalyticsData data)
    : gravo_(std::move(gravo)), data_(std::move(data)), outer_(current) {
    // outer_ has taken the former value already, so the older instance comes back when this one
    // goes. That needs them destroyed in the reverse order of their making.
    current = this;
}

Analytics::~Analytics() {
    current = outer_;
}

void Analytics::Initialize() {
    if (initialized_) return;
    // The player is asked before anything is sent.
    GDPRHelper::Initialize();
    if (data_.LogToConsole) AddLogger(std::make_unique<ConsoleAnalyticsLogger>());
    gravo_->Initialize(data_.Gravo, false);
    // Set only after the pipeline has been initialized: SendEvent and SetHeaderModifier use gravo_
    // as soon as this is true.
    initialized_ = true;

    subscriptions_.push_back(
        GDPRHelper::OnConsentResolvedAction().Subscribe([this](GDPRConsentStatus) { SendHeld(); }));
    subscriptions_.push_back(engine::Device::Current().Platform().Paused.Subscribe([](bool paused) {
        engine::Settings& settings = engine::Device::Current().Settings();
        // The time is stored when the game pauses, not when it comes back; the save happens on
        // both.
        if (paused) settings.SetInt64(LastSessionKey, engine::FrameLoop::Current().UtcSeconds());
        settings.Save();
    }));
    firstFrame_ = engine::FrameLoop::Current().On(engine::Phase::EarlyUpdate).Subscribe([this] {
        // One frame is enough: without this, the work below would be repeated and PlayerIdChanged
        // subscribed to again in each frame.
        firstFrame_.Reset();
        UpdatePlayerId();
        subscriptions_.push_back(PlayerProfile::PlayerIdChanged().Subscribe([this] { UpdatePlayerId(); }));
        ReportUpdate();
    });
}

std::optional<bool> Analytics::MayLeave() const {
    switch (GDPRHelper::GetCurrentConsentStatus()) {
        case GDPRConsentStatus::ConsentUnknown:
            return std::nullopt;
        case GDPRConsentStatus::ConsentNotGranted:
            return false;
        case GDPRConsentStatus::ConsentNotApplicable:
        case GDPRConsentStatus::ConsentGranted:
            return true;
    }
    return false;
}

void Analytics::SendEvent(std::string_view eventId, const Parameters& parameters, bool oneTime) {
    if (initialized_) {
        const std::optional<bool> allowed = gravo_->StaysOnDevice() ? true : MayLeave();
        // An empty optional isn't equal to true either; `!allowed` then tells unknown from
        // refused. With 1000 events held, the 1001st is dropped here but still reaches the loggers
        // below.
        if (allowed == true)
            Guarded([&] { gravo_->LogEvent(eventId, parameters, oneTime); });
        else if (!allowed && held_.size() < MostHeldEvents)
            held_.push_back({std::string(eventId), parameters, oneTime});
    }
    for (const auto& logger : loggers_) Guarded([&] { logger->LogEvent(eventId, parameters, oneTime); });
}

void Analytics::SendEvent(const google::protobuf::Message& message, bool oneTime) {
    SendEvent(GetProtoName(message), ToStringMap(message), oneTime);
}

void Analytics::SendHeld() {
    const std::optional<bool> allowed = MayLeave();
    if (!allowed) return;
    // The list is emptied before the loop, so an event held meanwhile can't disturb it. On a
    // refusal the loop sends nothing and the events are gone. Loggers are left out, as SendEvent
    // gave them each event when it came.
    for (const Held& event : std::exchange(held_, {})) {
        if (*allowed) Guarded([&] { gravo_->LogEvent(event.eventId, event.parameters, event.oneTime); });
    }
    for (const auto& listener : std::exchange(consentListeners_, {})) listener(*allowed);
}

void Analytics::AddLogger(std::unique_ptr<IAnalyticsLogger> logger) {
    const auto sameType = [&](const auto& other) {
        // Through references to the objects, typeid gives the type behind the interface; logger
        // must not be null. A second logger of a type is destroyed on return.
        const IAnalyticsLogger &a = *logger, &b = *other;
        return typeid(a) == typeid(b);
    };
    if (std::any_of(loggers_.begin(), loggers_.end(), sameType)) return;
    loggers_.push_back(std::move(logger));
}

void Analytics::RemoveLogger(const IAnalyticsLogger& logger) {
    // Compared by address. The logger is destroyed with its entry, so the caller's reference is
    // dead afterwards.
    std::erase_if(loggers_, [&](const auto& each) { return each.get() == &logger; });
}

void Analytics::AddTrackingConsentListener(std::function<void(bool)> listener) {
    if (const std::optional<bool> allowed = MayLeave())
        listener(*allowed);
    else
        consentListeners_.push_back(std::move(listener));
}

void Analytics::UpdatePlayerId() {
    const std::string id = PlayerProfile::PlayerId();
    if (!id.empty()) SetHeaderModifier("QelPlayerId", id);
}

// Tells once that another build runs here than the last time.
void Analytics::ReportUpdate() {
    engine::Settings& settings = engine::Device::Current().Settings();
    const std::string& build = engine::Device::Current().Info().buildNumber;
    const std::string old = settings.Text(InstallVersionKey);
    // The report may be held for the consent, yet the build is stored at once, so its next launch
    // reports nothing.
    if (old != build) SendEvent("AppUpdate", {{"OldVersion", old}});
    settings.SetText(InstallVersionKey, build);
    settings.Save();
}

std::int64_t Analytics::LastSession() const {
    return engine::Device::Current().Settings().Int64(LastSessionKey, engine::FrameLoop::Current().UtcSeconds());
}

void ConsoleAnalyticsLogger::LogEvent(std::string_view eventId, const Parameters& parameters, bool timed) {
    std::string text;
    // Each pair brings its own line break, so the list starts below "parameters:".
    for (const auto& [key, value] : parameters) text += "\n" + key + ": " + value;
    engine::LogInfo("LogEvent eventId:{} oneTime:{}\nparameters:{}", eventId, timed ? "True" : "False", text);
}

}  // namespace analytics
