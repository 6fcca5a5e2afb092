/*
 * Carries out the plugin interface on the engine's platform layer. Every way of showing a notice
 * ends in Schedule, which passes on id, texts and delay together with a style: empty for a plain
 * notice, JSON for one with a picture or a look of its own. The push registration is gathered in
 * memory by Init and EnablePush, in that order, and written to a file by the latter.
 */
#include "services/notifications/notification_plugin.h"

#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace services {
namespace {

class DeviceNotificationPlugin final : public INotificationPlugin {
public:
    void Init(const std::string& projectId, const std::string& appId) override {
        // Replaces the whole registration, so a call after EnablePush would drop the user and the
        // opt-outs from it.
        registration_ = {{"projectId", projectId}, {"appId", appId}};
    }

    void EnablePush(const std::string& userId, const std::vector<std::string>& optOuts) override {
        // The id is also kept apart for SendPush to compare with, and it is set before the write,
        // so it holds even if the file can't be written.
        registration_["userId"] = userId_ = userId;
        registration_["optOuts"] = optOuts;
        try {
            engine::WriteFile(device_.Folders().persistent + "/push.json", registration_.dump(2));
        } catch (const engine::FileError& error) {
            engine::LogWarning("The registration for pushes is not kept: {}", error.what());
        }
    }

    bool HasPermission() override { return device_.Platform().HasNotificationPermission(); }
    void RequestPermission() override { device_.Platform().RequestNotificationPermission(); }
    void Clear() override { device_.Platform().CancelNotifications(); }
    void DisplayLater(const Notice& notice) override { Schedule(notice, {}); }
    void DisplayLaterWithUrlPicture(const Notice& notice, const Picture& picture) override {
        Schedule(notice, StyleOf("pictureUrl", picture));
    }
    void DisplayLaterWithLocalPicture(const Notice& notice, const Picture& picture) override {
        Schedule(notice, StyleOf("pictureName", picture));
    }

    void DisplayLaterWithCustomNotification(const std::string& json) override {
        // Malformed text makes parse throw, which the caller has to handle. Fields that are absent
        // become empty or 0. The full JSON goes along as the style, so that colours and images
        // reach the platform too.
        const Json custom = Json::parse(json);
        Schedule({custom.value("tag", ""), custom.value("title", ""), custom.value("description", ""),
                  custom.value("delayInSeconds", 0)},
                 json);
    }

    void SendPush(const std::string& receiverId, const std::string& message,
                  const std::map<std::string, std::string>&) override {
        // Only a push to the registered user goes on, as a notice without delay under the app's
        // name. The data map isn't used.
        if (receiverId != userId_) return engine::LogWarning("No push service leads to other devices");
        Schedule({"push", device_.Info().appName, message, 0}, {});
    }

private:
    using Json = nlohmann::ordered_json;

    static std::string StyleOf(const char* source, const Picture& picture) {
        // The source serves as the key, so the style itself tells a web picture from a packaged
        // one. A list made up of pairs that begin with a string becomes a JSON object, not an
        // array.
        return Json{{source, picture.Source}, {"pictureTitle", picture.Title}, {"pictureText", picture.Text}}.dump();
    }

    void Schedule(const Notice& notice, const std::string& style) {
        device_.Platform().Schedule({notice.Id, notice.Title, notice.Message, notice.DelaySeconds, style});
    }

    // Taken once at construction, so the device must outlive the plugin.
    engine::Device& device_ = engine::Device::Current();
    Json registration_;
    std::string userId_;
};

}  // namespace

std::unique_ptr<INotificationPlugin> MakeDeviceNotificationPlugin() {
    return std::make_unique<DeviceNotificationPlugin>();
}

}  // namespace services
