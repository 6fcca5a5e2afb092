#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "ui/framework/screen_ptr.h"
#include "ui/framework/ui_context.h"
#include "ui/framework/view_loader.h"

namespace metagame {
struct MailboxEntry;
struct PlayerEvent;
}  // namespace metagame

namespace ui {

struct GameplaySetup;
#define HC_SCREEN(Method, Controller, key) class Controller;
#include "ui/framework/factory/screens.inc"

// Makes every screen of the game: a new controller over a new view, which nobody has presented yet. That takes two
// frames, in which touches are blocked. The methods stand in screens.inc.
class ViewControllerFactory {
public:
    ViewControllerFactory(IAppDelegate& appDelegate, SceneWireframe& wireframe, metagame::MetagameProvider& provider)
        : context_(appDelegate, wireframe, provider, *this) {}

    ui::UIContext& UIContext() { return context_; }
    void Dispose() { context_.Dispose(); }

#define HC_SCREEN(Method, Controller, key) ScreenTask<ui::Controller> Method(CancellationToken token = {});
#define HC_SCREEN_WITH(Method, Controller, key, ...) \
    ScreenTask<ui::Controller> Method(__VA_ARGS__, CancellationToken token = {});
#include "ui/framework/factory/screens.inc"

    // The path that all of them take: Controller(view, context, args…).
    template <class Controller, class... Args>
    ScreenTask<Controller> Create(std::string_view key, CancellationToken token, Args... args) {
        return CreateViewController(
            [this, name = std::string(key), args...]() -> ScreenPtr<> {
                return context_.ViewLoader().Load<Controller>(name, context_, args...);
            },
            std::move(token));
    }

    // The table, for tools that visit screens.
    struct Row {
        std::string_view Method, Key;
        // Null where the method needs arguments.
        ScreenTask<> (*Create)(ViewControllerFactory&);
    };
    static std::span<const Row> Rows();
    static std::string_view KeyOf(std::string_view method);

private:
    Task<ScreenPtr<>> CreateViewController(std::function<ScreenPtr<>()> build, CancellationToken token);

    ui::UIContext context_;
};

// Defines a row of the factory; it stands in the controller's .cpp file:    SCREEN(GymViewController)
#define SCREEN(Controller) SCREEN_AS(Create##Controller, Controller)
// For a method with another name, and for constants that the constructor takes after the view and the context.
#define SCREEN_AS(Method, Controller, ...)                                                          \
    ScreenTask<Controller> ViewControllerFactory::Method(CancellationToken token) {                 \
        return Create<ui::Controller>(KeyOf(#Method), std::move(token) __VA_OPT__(, ) __VA_ARGS__); \
    }

}  // namespace ui
