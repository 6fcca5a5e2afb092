#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/task.h"

namespace engine {

enum class Vibration { Light, Medium, Heavy };
enum class ShareResult { Shared, Copied, NotShared, Undetermined };
constexpr bool HasShared(ShareResult result) {
    return result == ShareResult::Shared || result == ShareResult::Copied;
}

struct ShareContent {
    std::string subject = {};
    std::string text = {};
    std::string link = {};
    std::string file = {};  // path of an image to send along
};

struct LocalNotification {
    std::string id = {};  // several notifications may carry the same
    std::string title = {};
    std::string message = {};
    std::int64_t delaySeconds = 0;
    std::string style = {};  // JSON with pictures and colours, for systems that can show them
};

// What the device's own system does for the game, and what it tells the game. Builds for a system derive from it; this
// base, for tests and for programs without a window, logs and records each call and keeps the clipboard to itself.
class Platform {
public:
    Platform() = default;
    Platform(const Platform&) = delete;
    Platform& operator=(const Platform&) = delete;
    virtual ~Platform() = default;

    virtual void Vibrate(Vibration strength);
    virtual bool HasNotificationPermission();
    virtual void RequestNotificationPermission();
    virtual void Schedule(const LocalNotification& notification);
    virtual void CancelNotifications();
    // Opens the share sheet. Where there is none, as here, text and link are copied instead. The result arrives in a
    // later frame.
    virtual Task<ShareResult> Share(ShareContent content);
    virtual void OpenLink(std::string_view link);
    // Whether the system has a store for games, to which OpenLink leads: to update this one, and to rate it.
    bool HasStore() const { return hasStore_; }
    virtual void SetClipboard(std::string_view text);
    virtual std::string Clipboard();
    // Whether the screen stays bright while nobody touches it.
    virtual void KeepAwake(bool awake);
    // Ends the game after the current frame.
    virtual void Quit();

    // A timer that goes on while the game is in the background and runs no frames. It calls back from a thread of its
    // own, with its id; `expired` tells that the system allows no more. Callbacks must not touch game objects. After
    // Stop has returned there are no more of them; stopping a timer that is over is harmless. This base waits for
    // PassBackgroundTime instead of the clock.
    using TimerCallback = std::function<void(int id)>;
    virtual int StartBackgroundTimer(int milliseconds, TimerCallback tick, TimerCallback expired);
    virtual void StopBackgroundTimer(int id);
    void PassBackgroundTime(double seconds);

    // Raised on the main thread.
    Event<bool> Paused;                        // true: the game goes to the background; false: it is back
    Event<bool> FocusChanged;                  // whether the game's window takes input
    Event<> QuitAsked;                         // by Quit: whoever runs the frames comes to an end
    Event<> Quitting;                          // the last chance to save
    Event<> LowMemory;                         // the system is about to close apps
    Event<> LinkCopied;                        // OpenLink found nothing to open it with: it is in the clipboard
    Event<const std::string&> DeepLinkOpened;  // a link into the game was followed while it runs
    std::string launchLink;                    // the link that started the game, if any

    // The calls of this run, oldest first, in the words of the log: "vibrate medium". The last 1000 are kept.
    const std::deque<std::string>& Calls() const { return calls_; }
    void ForgetCalls() { calls_.clear(); }
    // As if there were a share sheet, which answers this.
    void SetShareResult(ShareResult result) { shareResult_ = result; }
    void SetHasStore(bool hasStore) { hasStore_ = hasStore; }

protected:
    void Record(std::string call);

private:
    struct Timer {
        int id;
        double interval, due;  // seconds
        TimerCallback tick;
    };

    std::deque<std::string> calls_;
    std::vector<Timer> timers_;
    double backgroundTime_ = 0;
    int lastTimer_ = 0;
    std::string clipboard_;
    ShareResult shareResult_ = ShareResult::Copied;
    bool hasStore_ = false;
};

}  // namespace engine
