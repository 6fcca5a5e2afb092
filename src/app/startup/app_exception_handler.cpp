/*
 * Gathers errors from three sources: the log, the engine's fault handler and std::terminate. A
 * fault goes to the crash reports and is then written to the log as an Exception, and the log
 * subscription is what closes the game. Faults from other threads move to the main thread first,
 * while a terminate ends the process on the spot.
 */
#include "app/startup/app_exception_handler.h"

#include <fmt/format.h>

#include <cstdlib>
#include <utility>

#include "analytics/services/observability_wrapper.h"
#include "engine/core/faults.h"
#include "engine/core/main_thread.h"
#include "session/dispatch/thread_dispatcher.h"

namespace app {

using analytics::ObservabilityWrapper;
using engine::LogLevel;

AppExceptionHandler::AppExceptionHandler(std::function<void()> closeApp)
    : closeApp_(std::move(closeApp)),
      logged_(engine::Logged().Subscribe([this](LogLevel level, std::string_view text) { HandleLog(level, text); })),
      outerTerminate_(std::set_terminate(HandleException)) {
    engine::SetFaultHandler(HandleAsyncTaskException);
}

AppExceptionHandler::~AppExceptionHandler() {
    engine::SetFaultHandler({});
    std::set_terminate(outerTerminate_);
}

void AppExceptionHandler::HandleLog(LogLevel level, std::string_view message) {
    if (level != LogLevel::Error && level != LogLevel::Exception) return;
    ObservabilityWrapper::Log(fmt::format("{}: {}", level == LogLevel::Error ? "Error" : "Exception", message));
    if (level != LogLevel::Exception) return;
    // Written as an Error on purpose: when it comes round to this method again, it stops at the
    // check above instead of looping.
    engine::LogError("Log Exception::\n{} stacktrace:\n", message);
    if (forceCloseOnException_) closeApp_();
}

void AppExceptionHandler::HandleAsyncTaskException(std::exception_ptr exception, const char* where) {
    if (!engine::IsMainThread()) {
        // The log has it at once. The crash reports and the game's end belong to the main thread.
        engine::LogError("A thread has failed: {}: {}", where, engine::FaultText(exception));
        // The lambda keeps only the pointer `where`, so its text must last until the main thread
        // gets to it, as a string literal does.
        return session::ThreadDispatcher::Default()->Dispatch(
            [exception, where] { HandleAsyncTaskException(exception, where); });
    }
    ObservabilityWrapper::LogUnhandledException(exception);
    engine::WriteLog(LogLevel::Exception, fmt::format("{}: {}", where, engine::FaultText(exception)));
}

void AppExceptionHandler::HandleException() {
    // Terminate can also be called with no exception in flight; then there is nothing to report
    // and only the abort remains.
    if (const std::exception_ptr exception = std::current_exception()) {
        if (engine::IsMainThread()) ObservabilityWrapper::LogUnhandledException(exception);
        engine::LogError("Domain Exception::\n{} stacktrace:\n", engine::FaultText(exception));
    }
    std::abort();
}

}  // namespace app
