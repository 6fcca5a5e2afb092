#include "engine/driver/desktop_platform.h"

#include <SDL.h>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"

namespace engine {
namespace {

// Hands a page to the desktop and gives the process that shows it, or 0. The browser may outlive the game, so it gets
// none of its connections.
pid_t StartBrowser(const std::string& link) {
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_adddup2(&files, STDOUT_FILENO, STDERR_FILENO);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    const char* const words[] = {"xdg-open", link.c_str(), nullptr};
    pid_t process = 0;
    const int error = posix_spawnp(&process, words[0], &files, nullptr, const_cast<char* const*>(words), environ);
    posix_spawn_file_actions_destroy(&files);
    return error == 0 ? process : 0;
}

// Ends when the process does. False: there was nothing to show the page with.
Task<bool> HasShownPage(pid_t process, CancellationToken token) {
    // A failure comes soon. Later it is the browser that has ended.
    constexpr double LongestSearch = 10;
    const FrameLoop& loop = FrameLoop::Current();
    const double start = loop.RealTime();
    const auto status = std::make_shared<int>();
    const Task<> ended =
        Until([process, status] { return waitpid(process, status.get(), WNOHANG) != 0; }, std::move(token));
    co_await ended;
    co_return *status == 0 || loop.RealTime() > start + LongestSearch;
}

}  // namespace

void DesktopPlatform::OpenLink(std::string_view link) {
    // Links come from messages too: nothing but pages, no files and no programs.
    const bool page = link.starts_with("https://") || link.starts_with("http://") || link.starts_with("mailto:");
    if (!page) return Platform::OpenLink(link);
    OpenPage(std::string(link)).Forget();
}

Task<> DesktopPlatform::OpenPage(std::string link) {
    if (const pid_t browser = StartBrowser(link)) {
        const Task<bool> showing = HasShownPage(browser, life_.Token());
        const bool isShown = co_await showing;
        if (isShown) co_return;
    }
    LogWarning("There is no browser for {}", link);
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
