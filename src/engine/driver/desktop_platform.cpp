#include "engine/driver/desktop_platform.h"

#include <SDL.h>

#include "engine/core/log.h"

namespace engine {

void DesktopPlatform::OpenLink(std::string_view link) {
    // Links come from messages too: nothing but pages, no files and no programs.
    const bool page = link.starts_with("https://") || link.starts_with("http://") || link.starts_with("mailto:");
    if (!page) return Platform::OpenLink(link);
    if (SDL_OpenURL(std::string(link).c_str()) == 0) return;
    LogWarning("{} could not be opened: {}", link, SDL_GetError());
    SetClipboard(link);
    LinkCopied.Raise();
}

void DesktopPlatform::SetClipboard(std::string_view text) {
    SDL_SetClipboardText(std::string(text).c_str());
}

std::string DesktopPlatform::Clipboard() {
    char* const text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void DesktopPlatform::KeepAwake(bool awake) {
    awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

int DesktopPlatform::StartBackgroundTimer(int milliseconds, TimerCallback tick, TimerCallback) {
    return timers_.Start(milliseconds, std::move(tick));
}

}  // namespace engine
