#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "ui/framework/screen_ptr.h"
#include "ui/framework/ui_context.h"
#include "ui/framework/view_loader.h"

namespace ui {

// Makes the screens of the game: a new controller over a new view, which nobody has presented yet. That takes two
// frames, in which touches are blocked. Each family's screens.h lists its own.
class ViewControllerFactory {
public:
    ViewControllerFactory(IAppDelegate& appDelegate, SceneWireframe& wireframe, metagame::MetagameProvider& provider)
        : context_(appDelegate, wireframe, provider, *this) {}

    ui::UIContext& UIContext() { return context_; }
    void Dispose() { context_.Dispose(); }

    // The path that all of them take: Controller(view, context, args…), over the view file `key`.
    template <class Controller, class... Args>
    ScreenTask<Controller> Create(std::string_view key, CancellationToken token, Args... args) {
        return CreateViewController(
            [this, name = std::string(key), args...]() -> ScreenPtr<> {
                return context_.ViewLoader().Load<Controller>(name, context_, args...);
            },
            std::move(token));
    }

private:
    Task<ScreenPtr<>> CreateViewController(std::function<ScreenPtr<>()> build, CancellationToken token);

    ui::UIContext context_;
};

// Every screen, for tools that visit them. The macros below fill the list.
struct ScreenRow {
    using Maker = ScreenTask<> (*)(ViewControllerFactory&);

    ScreenRow(std::string_view method, std::string_view key, Maker create);
    static const std::vector<ScreenRow>& All();

    std::string_view Method, Key;
    // Null where the method needs arguments.
    Maker Create;
};

template <auto Method>
constexpr ScreenRow::Maker MakerOf() {
    if constexpr (std::is_invocable_v<decltype(Method), ViewControllerFactory&, CancellationToken>) {
        return [](ViewControllerFactory& factory) -> ScreenTask<> { return Method(factory, {}); };
    } else {
        return nullptr;
    }
}

// Defines a screen beside its controller, with the name of its view file:    SCREEN(GymViewController, "GymView")
#define SCREEN(Controller, key) SCREEN_AS(Create##Controller, Controller, key)
// For a method with another name, and for constants that the constructor takes after the view and the context.
#define SCREEN_AS(Method, Controller, key, ...)                                              \
    ScreenTask<Controller> Method(ViewControllerFactory& factory, CancellationToken token) { \
        return factory.Create<Controller>(key, std::move(token) __VA_OPT__(, ) __VA_ARGS__); \
    }                                                                                        \
    LIST_SCREEN(Method, key)
// Beside a method that is written out, since it does more.
#define LIST_SCREEN(Method, key) static const ScreenRow Method##Row(#Method, key, MakerOf<&Method>());

}  // namespace ui
