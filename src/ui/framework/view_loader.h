#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/scene/node.h"
#include "ui/framework/lifetime.h"
#include "ui/framework/screen_ptr.h"

namespace ui {

// Makes the views of screens from their files. Those that are still there when it goes, go with it.
class ViewLoader : public Lifetime {
public:
    explicit ViewLoader(Node& root) : root_(&root) {}
    ~ViewLoader() override;

    // The view of the file with that name: hidden, and filling its parent. Throws ViewError.
    View& LoadView(std::string_view key, Node* root = nullptr);
    void Unload(View& view);

    // A controller over a new view, which it owns: Controller(view, args…).
    template <class Controller, class... Args>
    ScreenPtr<Controller> Load(std::string_view key, Args&&... args) {
        using ViewType = typename Controller::ViewType;
        auto& view = LoadView(key);
        try {
            auto* typed = dynamic_cast<ViewType*>(&view);
            if (!typed) ThrowWrongView(key, typeid(ViewType));
            auto controller = std::make_shared<Controller>(*typed, std::forward<Args>(args)...);
            controller->OwnView();
            controller->EndWith(LifeToken());
            return ScreenPtr<Controller>(std::move(controller));
        } catch (...) {
            Unload(view);
            throw;
        }
    }

    // Keeps views of that key ready. One that is handed out is replaced by a new one a little later: no screen finds
    // what another has left in its view.
    void CacheView(std::string_view key, int instances);
    // The same for one view, when its turn comes: they are made one in a frame, and none while a screen comes in.
    void CacheLater(std::string key);
    void ClearCache();

private:
    [[noreturn]] static void ThrowWrongView(std::string_view key, const std::type_info& wanted);
    View& InstantiateView(std::string_view key, Node* root);
    Task<> MakeNext();

    Ref<Node> root_;
    std::vector<Ref<View>> viewPool_;
    std::deque<std::string> wanted_;  // in the pool, and not made yet
    double restsUntil_ = 0;
    std::vector<Ref<Node>> made_;
};

}  // namespace ui
