#include "ui/framework/view_loader.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/views/views.h"
#include "ui/framework/view.h"

namespace ui {

ViewLoader::~ViewLoader() {
    EndLife();
    for (const auto& node : made_) {
        if (node) node->Destroy();
    }
}

View& ViewLoader::LoadView(std::string_view key, Node* root) {
    const auto ready =
        std::ranges::find_if(viewPool_, [&](const Ref<View>& view) { return view && view->Owner().Name() == key; });
    if (root || ready == viewPool_.end()) return InstantiateView(key, root);
    LogInfo("use from cache {}", key);
    View& view = **ready;
    viewPool_.erase(ready);
    Replace(std::string(key)).Forget();
    return view;
}

void ViewLoader::Unload(View& view) {
    view.Owner().Destroy();
}

void ViewLoader::CacheView(std::string_view key, int instances) {
    for (int i = 0; i < instances; ++i) viewPool_.emplace_back(&InstantiateView(key, nullptr));
}

void ViewLoader::ClearCache() {
    replacing_ = CancellationSource();
    for (const auto& view : std::exchange(viewPool_, {})) {
        if (view) Unload(*view);
    }
}

Task<> ViewLoader::Replace(std::string key) {
    // Not while the view that was taken is still coming in; and those that were taken together, one after the other.
    co_await RealDelay(0.5 + 0.05 * static_cast<double>(viewPool_.size()), replacing_.Token());
    CacheView(key, 1);
}

View& ViewLoader::InstantiateView(std::string_view key, Node* root) {
    Node& node = Views::Current().Create(key, root ? *root : *root_);
    node.SetName(std::string(key));
    node.SetActive(false);
    auto* view = node.Get<View>();
    if (!view) {
        node.Destroy();
        ThrowWrongView(key, typeid(View));
    }
    view->Box().FillParent();
    std::erase_if(made_, [](const Ref<Node>& known) { return !known; });
    made_.emplace_back(&node);
    return *view;
}

void ViewLoader::ThrowWrongView(std::string_view key, const std::type_info& wanted) {
    throw ViewError(fmt::format("the view file '{}' doesn't begin with a {}", key, wanted.name()));
}

}  // namespace ui
