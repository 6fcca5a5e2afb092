/*
 * Keeps one JSON document, first from the device's settings and then from downloads, and serves
 * its members as typed records. A member is parsed when it is first asked for and cached until
 * another document replaces the text. Static reads go to the instance made last.
 */
#include "services/remote/remote_config.h"

#include <utility>

#include "analytics/services/service_calls.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "services/network/app_date_time.h"
#include "services/network/monitor.h"

namespace services {
namespace {

constexpr char DocumentSetting[] = "RemoteConfig.CacheData";
constexpr double ExpireSeconds = 660;

// Each instance remembers its predecessor in outer_ and restores it when destroyed, so instances
// have to go in the reverse order of their making.
RemoteConfig* currentConfig = nullptr;

// Counts pauses in full.
double RealSeconds() {
    return engine::FrameLoop::Current().Clock().Monotonic();
}

void HandToPlugin(const std::string& document) {
    analytics::ServiceCalls::Current().Call("RemoteConfig.SetData", {document});
}

}  // namespace

RemoteConfig::RemoteConfig(Service service)
    : service_(std::move(service)),
      document_(engine::Device::Current().Settings().Text(DocumentSetting)),
      outer_(std::exchange(currentConfig, this)) {
    if (!document_.empty()) HandToPlugin(document_);
    pause_ = engine::Device::Current().Platform().Paused.Subscribe([this](bool paused) {
        // Measured from the start of the last download: a return after 700 seconds fetches again,
        // one after 600 doesn't.
        if (!paused && RealSeconds() - downloadTime_ > ExpireSeconds) Download();
    });
}

RemoteConfig::~RemoteConfig() {
    currentConfig = outer_;
}

const std::any* RemoteConfig::Section(std::string_view rootElement, const std::type_info& type,
                                      std::any (*read)(base::JsonValue)) {
    if (!currentConfig || currentConfig->document_.empty()) return nullptr;
    const auto [place, isNew] = currentConfig->sections_.try_emplace(std::string(rootElement));
    std::any& section = place->second;
    // An empty entry counts as an answer too, so a missing member isn't searched for again.
    // Another type than the cached one causes a new reading.
    if (!isNew && (!section.has_value() || section.type() == type)) return &section;
    section.reset();
    try {
        base::ParseJson(currentConfig->document_, [&](base::JsonValue document) {
            document.ForEachMember([&](std::string_view name, base::JsonValue member) {
                if (name == rootElement && !member.IsNull()) section = read(member);
            });
        });
    } catch (const base::JsonError&) {
        Monitor("RemoteConfig").LogEvent("failToDeserializeResponse", {{"response", currentConfig->document_}});
    }
    return &section;
}

void RemoteConfig::Download() {
    if (!downloading_ && !service_.Url.empty()) Fetch().Forget();
}

void RemoteConfig::ForceUpdate() {
    // While a download runs, the flag makes Fetch start another at its end, and the call below
    // does nothing. Otherwise the flag stays false and the call starts one directly.
    downloadAgain_ = downloading_;
    Download();
}

engine::Task<> RemoteConfig::Fetch() {
    // Set before the wait, so that calls to Download in the meantime return at once.
    downloading_ = true;
    downloadTime_ = RealSeconds();
    Query query = service_.DescribeDevice();
    for (const auto& [module, parameters] : custom_) query.insert(query.end(), parameters.begin(), parameters.end());
    const foundation::DateTime started = AppDateTime::UtcNow();
    DownloadStarted.Raise();

    const engine::CancellationToken token = life_.Token();
    auto asking = service_.Get(
        SecureNetworking::CreateRequest({service_.Url, "/config", service_.UserName, service_.Password, query}), token);
    const auto response = co_await asking;
    // A token cancelled during the wait ends the coroutine here, before any member is touched
    // again.
    token.ThrowIfCancelled();

    // Has to be cleared before the branches, or the repeated Download would see one still running.
    downloading_ = false;
    const bool success = response && response->IsSuccess();
    // The answer is dropped even if it succeeded, and neither DownloadFinished nor DownloadFailed
    // is raised for it.
    if (std::exchange(downloadAgain_, false)) {
        Download();
    } else if (success) {
        UpdateLocalConfig(response->Data);
        DownloadFinished.Raise();
    } else {
        DownloadFailed.Raise();
    }
    const analytics::Parameters facts{{"success", success ? "True" : "False"},
                                      {"response", response && !success ? response->Data : ""},
                                      {"duration", std::to_string(AppDateTime::MillisecondsSince(started))}};
    Monitor("RemoteConfig").LogEvent("download", facts);
}

void RemoteConfig::UpdateLocalConfig(const std::string& document) {
    if (document == document_) return ConfigUnchanged.Raise();
    document_ = document;
    // The cached records belong to the old text. They go before Changed is raised, so subscribers
    // that call Get read the new document.
    sections_.clear();
    engine::Settings& settings = engine::Device::Current().Settings();
    settings.SetText(DocumentSetting, document_);
    settings.Save();
    HandToPlugin(document_);
    Changed.Raise();
}

}  // namespace services
