#pragma once

#include <exception>
#include <functional>
#include <string_view>

#include "engine/core/event.h"
#include "engine/core/log.h"

namespace app {

// Errors that nobody handles. While this lives they are logged and go into the crash reports, and an exception ends the
// game, so that a broken state never keeps running. Cancellations are no errors and never come here.
class AppExceptionHandler {
public:
    // `closeApp` is called on the main thread, in the middle of whatever has failed.
    explicit AppExceptionHandler(std::function<void()> closeApp);
    ~AppExceptionHandler();
    AppExceptionHandler(const AppExceptionHandler&) = delete;
    AppExceptionHandler& operator=(const AppExceptionHandler&) = delete;

    void ForceCloseOnException(bool active) { forceCloseOnException_ = active; }

private:
    void HandleLog(engine::LogLevel level, std::string_view message);
    static void HandleAsyncTaskException(std::exception_ptr exception, const char* where);
    // An exception has left its thread: the process can't go on.
    [[noreturn]] static void HandleException();

    std::function<void()> closeApp_;
    bool forceCloseOnException_ = true;
    engine::Subscription logged_;
    std::terminate_handler outerTerminate_;
};

}  // namespace app
