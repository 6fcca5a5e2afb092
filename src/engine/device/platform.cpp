/*
 * Stands in for the device's services by recording each request as a line of text, without
 * performing it. Sharing gives a preset result and the clipboard is a plain string. Background
 * timers run on a clock of their own, which moves only in PassBackgroundTime; that call runs the
 * due callbacks itself.
 */
#include "engine/device/platform.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"

namespace engine {

void Platform::Record(std::string call) {
    LogInfo("[Device] {}", call);
    calls_.push_back(std::move(call));
    // Keeps the latest 1000 calls and drops the oldest.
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
    if (shareResult_ == ShareResult::Copied) {
        // Also true when there is no link to add. Text "Join" with link "L" is copied as "Join L";
        // "Join L" with the same link stays as it is.
        const bool hasLink = content.link.empty() || content.text.find(content.link) != std::string::npos;
        SetClipboard(hasLink ? content.text : content.text + " " + content.link);
    }
    Task<> nextFrame = NextFrame();
    co_await nextFrame;
    // Read after the frame has passed, so a result set in the meantime is the one returned.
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

void Platform::KeepAwake(bool awake) {
    Record(awake ? "keep the screen on" : "let the screen go dark");
}

void Platform::Quit() {
    Record("quit");
    QuitAsked.Raise();
}

int Platform::StartBackgroundTimer(int milliseconds, TimerCallback tick, TimerCallback) {
    // At least a millisecond: with an interval of 0 a timer would stay due and PassBackgroundTime
    // would never finish.
    const double interval = std::max(1, milliseconds) / 1000.0;
    timers_.push_back({++lastTimer_, interval, backgroundTime_ + interval, std::move(tick)});
    return lastTimer_;
}

void Platform::StopBackgroundTimer(int id) {
    std::erase_if(timers_, [id](const Timer& timer) { return timer.id == id; });
}

// Runs the ticks in the order of their due times, with the clock set to each in turn. With timers
// of 250 and 400 ms started at 0, passing 0.7 seconds ticks at 0.25, 0.4 and 0.5.
void Platform::PassBackgroundTime(double seconds) {
    const double end = backgroundTime_ + seconds;
    while (true) {
        const auto next = std::ranges::min_element(timers_, {}, [](const Timer& timer) { return timer.due; });
        if (next == timers_.end() || next->due > end) break;
        backgroundTime_ = next->due;
        // Moved on before the tick, because a callback that starts or stops timers can invalidate
        // the iterator.
        next->due += next->interval;
        const auto [tick, id] = std::pair(next->tick, next->id);  // it may stop its timer
        tick(id);
    }
    backgroundTime_ = end;
}

}  // namespace engine
