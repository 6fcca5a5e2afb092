/*
 * Builds views from their files and keeps some ready, so that a screen needn't wait for its own.
 * LoadView takes one from the pool or builds it on the spot; one taken puts its key into wanted_,
 * and MakeNext refills the pool from there over later frames. What is built is also noted in
 * made_, from which the destructor destroys whatever is left.
 */
#include "ui/framework/view_loader.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/views/views.h"
#include "ui/framework/view.h"

namespace ui {

ViewLoader::~ViewLoader() {
    // Comes first, as a waiting MakeNext holds the life token and would go on to use these
    // members.
    EndLife();
    for (const auto& node : made_) {
        if (node) node->Destroy();
    }
}

View& ViewLoader::LoadView(std::string_view key, Node* root) {
    const auto ready =
        std::ranges::find_if(viewPool_, [&](const Ref<View>& view) { return view && view->Owner().Name() == key; });
    // Pooled views hang under root_, so a caller with a root of its own gets a new one.
    if (root || ready == viewPool_.end()) return InstantiateView(key, root);
    LogInfo("use from cache {}", key);
    View& view = **ready;
    viewPool_.erase(ready);
    constexpr double LongestTransition = 0.5;
    // A view taken at 10.0 holds back the refill until 10.5.
    restsUntil_ = FrameLoop::Current().RealTime() + LongestTransition;
    CacheLater(std::string(key));
    return view;
}

void ViewLoader::Unload(View& view) {
    view.Owner().Destroy();
}

void ViewLoader::CacheView(std::string_view key, int instances) {
    for (int i = 0; i < instances; ++i) viewPool_.emplace_back(&InstantiateView(key, nullptr));
}

void ViewLoader::CacheLater(std::string key) {
    wanted_.push_back(std::move(key));
    // Only the first key starts the chain; MakeNext starts the next turn itself while keys remain.
    if (wanted_.size() == 1) MakeNext().Forget();
}

void ViewLoader::ClearCache() {
    wanted_.clear();
    for (const auto& view : std::exchange(viewPool_, {})) {
        if (view) Unload(*view);
    }
}

Task<> ViewLoader::MakeNext() {
    do {
        const Task<> turn = NextFrame(LifeToken());
        co_await turn;
    } while (FrameLoop::Current().RealTime() < restsUntil_);
    // ClearCache may have emptied the queue during the wait.
    if (wanted_.empty()) co_return;
    const std::string key = std::move(wanted_.front());
    wanted_.pop_front();
    // The others have their turn even if this one can't be made.
    if (!wanted_.empty()) MakeNext().Forget();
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
    // Forgets nodes that have been destroyed since, or the list would grow with each view.
    std::erase_if(made_, [](const Ref<Node>& known) { return !known; });
    made_.emplace_back(&node);
    return *view;
}

void ViewLoader::ThrowWrongView(std::string_view key, const std::type_info& wanted) {
    throw ViewError(fmt::format("the view file '{}' doesn't begin with a {}", key, wanted.name()));
}

}  // namespace ui
