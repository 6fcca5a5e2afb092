#include "engine/device/platform.h"

#include <fmt/format.h>

#include <array>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"

namespace engine {

void Platform::Record(std::string call) {
    LogInfo("[Device] {}", call);
    calls_.push_back(std::move(call));
    if (calls_.size() > 1000) calls_.pop_front();
}

void Platform::Vibrate(Vibration strength) {
    constexpr std::array Names = {"light", "medium", "heavy"};
    Record(fmt::format("vibrate {}", Names.at(static_cast<size_t>(strength))));
}

bool Platform::HasNotificationPermission() {
    return true;
}

void Platform::RequestNotificationPermission() {
    Record("ask for notifications");
}

void Platform::Schedule(const LocalNotification& notification) {
    Record(fmt::format("notify {} in {} s: {} / {}{}", notification.id, notification.delaySeconds, notification.title,
                       notification.message, notification.style.empty() ? "" : " " + notification.style));
}

void Platform::CancelNotifications() {
    Record("cancel notifications");
}

Task<ShareResult> Platform::Share(ShareContent content) {
    Record(fmt::format("share {} / {} / {} / {}", content.subject, content.text, content.link, content.file));
    Task<> nextFrame = NextFrame();
    co_await nextFrame;
    co_return shareResult_;
}

void Platform::OpenLink(std::string_view link) {
    Record(fmt::format("open {}", link));
}

void Platform::SetClipboard(std::string_view text) {
    clipboard_ = text;
    Record(fmt::format("copy {}", text));
}

std::string Platform::Clipboard() {
    return clipboard_;
}

}  // namespace engine
