#include "ui/framework/factory/view_controller_factory.h"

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

namespace {

std::vector<ScreenRow>& Screens() {
    static std::vector<ScreenRow> screens;
    return screens;
}

}  // namespace

ScreenRow::ScreenRow(std::string_view method, std::string_view key, Maker create)
    : Method(method), Key(key), Create(create) {
    Screens().push_back(*this);
}

const std::vector<ScreenRow>& ScreenRow::All() {
    return Screens();
}

}  // namespace ui
