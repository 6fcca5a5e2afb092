#pragma once

#include "engine/device/background_timers.h"
#include "engine/device/platform.h"

namespace engine {

// A desktop with a window: links open in the browser, and the clipboard is everybody's. What only phones have is
// logged.
class DesktopPlatform final : public Platform {
public:
    void OpenLink(std::string_view link) override;
    void SetClipboard(std::string_view text) override;
    std::string Clipboard() override;
    void KeepAwake(bool awake) override;

    int StartBackgroundTimer(int milliseconds, TimerCallback tick, TimerCallback expired) override;
    void StopBackgroundTimer(int id) override { timers_.Stop(id); }

private:
    Task<> OpenPage(std::string link);

    BackgroundTimers timers_;
    CancellationSource life_;
};

}  // namespace engine
