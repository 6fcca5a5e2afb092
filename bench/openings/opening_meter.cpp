/*
 * Measures processor time and allocations between a frame's Begin and the EndFrame that follows
 * its picture, then compares the active views with those of the frame before. A view that was not
 * there counts as an opening and is charged with the last three frames.
 */
#include "opening_meter.h"

#include <algorithm>
#include <numeric>

#include "../battle/allocations.h"
#include "../measure.h"
#include "engine/driver/host.h"
#include "ui/framework/view.h"

namespace {

// This runs in every frame: only plain widgets are asked whether they are views.
void CollectViews(const engine::Node& node, std::vector<ui::View*>& views) {
    // An inactive node hides its whole subtree, so a view that is switched on again counts as new.
    if (!node.Active()) return;
    for (const auto& component : node.Components()) {
        if (!engine::IsUiKind(*component, engine::UiKind::Widget)) continue;
        if (auto* view = dynamic_cast<ui::View*>(component.get())) views.push_back(view);
    }
    for (std::size_t i = 0; i < node.ChildCount(); ++i) CollectViews(node.Child(i), views);
}

}  // namespace

OpeningMeter::OpeningMeter(engine::Host& host) : host_(host) {
    begin_ = host.Loop().On(engine::Phase::Begin).Subscribe([this] { BeginFrame(); });
    end_ = host.Loop().On(engine::Phase::EndOfFrame).Subscribe([this] {
        ComposePicture();
        host_.Loop().Continue([this] { EndFrame(); });
    });
}

void OpeningMeter::BeginFrame() {
    allocations_ = AllocationsCount();
    if (!CountsBetweenFrames) began_ = ProcessorMilliseconds();
}

void OpeningMeter::EndFrame() {
    // With {4, 2, 1} and a new frame of 5 ms this leaves {2, 1, 5}, and an opening now would cost
    // 8 ms.
    std::shift_left(frames_.begin(), frames_.end(), 1);
    frames_.back() = ProcessorMilliseconds() - began_;
    // Read before the vectors below are filled, so the meter's own allocations are not blamed on
    // the frame.
    hasAllocated_ = AllocationsCount() > allocations_;

    std::vector<ui::View*> views;
    CollectViews(host_.Scene().Root(), views);
    const auto isNew = [&](const ui::View* view) {
        return std::ranges::find(shown_, view, &engine::Ref<ui::View>::Get) == shown_.end();
    };
    // Parents come before their children in the list, so a screen that arrives together with inner
    // views is noted once, under the first name.
    const auto first = std::ranges::find_if(views, isNew);
    if (first != views.end()) {
        Openings.push_back({(*first)->Owner().Name(), std::accumulate(frames_.begin(), frames_.end(), 0.0), !hub_});
    }
    const auto hub = std::ranges::find(views, "MainHubView", [](const ui::View* view) { return view->Owner().Name(); });
    if (!hub_ && hub != views.end()) {
        hub_ = *hub;
        // The hub itself was still noted as part of the start. Clearing the times keeps the start
        // out of the next opening's sum.
        frames_ = {};
    }
    shown_ = {views.begin(), views.end()};
    // BeginFrame overwrites this unless CountsBetweenFrames is set; then the next frame also
    // includes what happens before it begins.
    began_ = ProcessorMilliseconds();
}
