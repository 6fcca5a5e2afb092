#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace services {

// What shows notices while the game is closed, and registers the device for pushes.
class INotificationPlugin {
public:
    struct Notice {
        std::string Id, Title, Message;  // several may carry the same id
        std::int32_t DelaySeconds;
    };
    struct Picture {
        std::string Source, Title, Text;
    };

    virtual ~INotificationPlugin() = default;

    virtual void Init(const std::string& projectId, const std::string& appId) = 0;
    virtual void EnablePush(const std::string& userId, const std::vector<std::string>& optOuts) = 0;
    virtual bool HasPermission() = 0;
    virtual void RequestPermission() = 0;
    // Cancels all that is scheduled.
    virtual void Clear() = 0;
    virtual void DisplayLater(const Notice& notice) = 0;
    virtual void DisplayLaterWithUrlPicture(const Notice& notice, const Picture& picture) = 0;
    virtual void DisplayLaterWithLocalPicture(const Notice& notice, const Picture& picture) = 0;
    virtual void DisplayLaterWithCustomNotification(const std::string& json) = 0;
    virtual void SendPush(const std::string& receiverId, const std::string& message,
                          const std::map<std::string, std::string>& data) = 0;
};

// Hands notices to the device layer. There is no push service behind it: the registration is kept in the device's file
// "push.json", and a push arrives only when it is meant for the user who is registered there.
std::unique_ptr<INotificationPlugin> MakeDeviceNotificationPlugin();

}  // namespace services
