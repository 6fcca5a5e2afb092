#include "ui/framework/factory/view_controller_factory.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "ui/framework/task_feedback.h"

namespace ui {

Task<ScreenPtr<>> ViewControllerFactory::CreateViewController(std::function<ScreenPtr<>()> build,
                                                              CancellationToken token) {
    // Callers rely on the wait: they may ask for the next screen first and close themselves then.
    const CancellationToken running = context_.Token();
    const InputBlock block;
    co_await NextFrame(running);
    token.ThrowIfCancelled();
    const ScreenPtr<> screen = build();
    co_await NextFrame(running);
    co_return screen;
}

std::span<const ViewControllerFactory::Row> ViewControllerFactory::Rows() {
    static constexpr Row Table[] = {
#define HC_SCREEN(Method, Controller, key) \
    {#Method, key, [](ViewControllerFactory& factory) -> ScreenTask<> { return factory.Method(); }},
#define HC_SCREEN_WITH(Method, Controller, key, ...) {#Method, key, nullptr},
#include "ui/framework/factory/screens.inc"
    };
    return Table;
}

std::string_view ViewControllerFactory::KeyOf(std::string_view method) {
    return std::ranges::find(Rows(), method, &Row::Method)->Key;
}

}  // namespace ui
