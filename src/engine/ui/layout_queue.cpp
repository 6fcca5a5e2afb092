/*
 * Gathers the boxes whose layout has become stale and lays them out in rounds. Mark climbs from a
 * node through the groups directly around it and queues the outermost one; Run takes the queue,
 * sorts it by depth and rebuilds each root that still needs it, until a round leaves nothing
 * waiting. A rebuild handles one axis at a time: Measure stores requests from the children
 * upwards, then Arrange gives out sizes from the root downwards. pass_ and inPass_ keep a root
 * from queueing itself again while it is being rebuilt.
 */
#include "engine/ui/layout_queue.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/ui/ui.h"
#include "engine/ui/widget.h"

namespace engine {

namespace {

template <class F>
void ForEachWidget(const Node& node, F visit) {
    for (std::size_t i = 0; i < node.Components().size(); ++i) {
        Widget* widget = Widget::From(*node.Components()[i]);
        if (widget && widget->Enabled()) visit(*widget);
    }
}

// Takes the highest role, so the order of the enum's values matters. A node without enabled
// widgets counts as Content.
Widget::LayoutRole RoleOf(const Node& node) {
    auto role = Widget::LayoutRole::Content;
    ForEachWidget(node, [&](Widget& widget) { role = std::max(role, widget.Role()); });
    return role;
}

RectTransform* GroupAround(const RectTransform& box) {
    Node* parent = box.Owner().Parent();
    RectTransform* outer = parent ? RectTransform::Find(*parent) : nullptr;
    return outer && RoleOf(*parent) == Widget::LayoutRole::ArrangesChildren ? outer : nullptr;
}

// The chain ends at the first parent that doesn't arrange. A label in a row in a column gives the
// column; with a plain container between row and column it gives the row.
RectTransform& RootOf(RectTransform& box) {
    RectTransform* root = &box;
    while (RectTransform* group = GroupAround(*root)) root = group;
    return *root;
}

// What the widgets of a node ask for together.
LayoutSize Combine(const RectTransform& box, Axis axis) {
    LayoutSize request;
    int priorities[3] = {-1000, -1000, -1000};
    const auto raise = [](float& value, int& priority, float other, int otherPriority) {
        // Negative means no request. The higher priority wins even with the smaller value, and
        // equal ones keep the larger: 50 at 0, then 30 at 1, then 40 at 1 leaves 40.
        if (other < 0 || otherPriority < priority || (otherPriority == priority && other <= value)) return;
        value = other;
        priority = otherPriority;
    };
    ForEachWidget(box.Owner(), [&](Widget& widget) {
        const LayoutSize size = widget.Measure(axis);
        const int priority = widget.LayoutPriority();
        raise(request.min, priorities[0], size.min, priority);
        raise(request.preferred, priorities[1], size.preferred, priority);
        raise(request.flexible, priorities[2], size.flexible, priority);
    });
    // A size that was set counts more than the content's.
    if (!box.FollowsContent(axis)) {
        const float size = Along(box.Size(), axis);
        // Holds too when no widget asked, as the priority is still -1000 then. A widget with
        // priority 1 or more overrules the set size.
        if (priorities[0] <= 0) request.min = size;
        if (priorities[1] <= 0) request.preferred = size;
    }
    request.min = std::max(request.min, 0.0f);
    request.preferred = std::max(request.preferred, request.min);
    request.flexible = std::max(request.flexible, 0.0f);
    return request;
}

int Depth(const Node& node) {
    int depth = 0;
    for (const Node* parent = node.Parent(); parent; parent = parent->Parent()) ++depth;
    return depth;
}

// Keeps the order of equals. A ticking clock has a few roots, for which std::stable_sort would ask the heap.
void SortByDepth(std::vector<Ref<RectTransform>>& roots) {
    constexpr std::size_t Few = 16;
    const auto depth = [](const Ref<RectTransform>& root) { return root ? Depth(root->Owner()) : 0; };
    if (roots.size() > Few) {
        std::ranges::stable_sort(roots, {}, depth);
        return;
    }
    for (auto next = roots.begin(); next != roots.end(); ++next)
        std::rotate(std::ranges::upper_bound(roots.begin(), next, depth(*next), {}, depth), next, next + 1);
}

}  // namespace

void LayoutQueue::Mark(Node& node) {
    if (!Ui::Exists() || !node.Active()) return;
    if (RectTransform* box = RectTransform::Find(node)) Ui::Current().Layout().Add(RootOf(*box));
}

void LayoutQueue::Add(RectTransform& root) {
    // Sizes given out by Arrange may mark the root that is being rebuilt. Its pass number, set in
    // Measure, keeps it from coming back round after round.
    if (root.layoutQueued_ || (inPass_ && root.layoutPass_ == pass_)) return;
    if (RoleOf(root.Owner()) == Widget::LayoutRole::Content && !root.FitsContent(Axis::Horizontal) &&
        !root.FitsContent(Axis::Vertical)) {
        return;
    }
    root.layoutQueued_ = true;
    waiting_.emplace_back(&root);
}

void LayoutQueue::Run() {
    if (inPass_) return;
    // Sizes given out in one round may ask for another, in groups inside plain containers.
    for (int round = 0; !waiting_.empty(); ++round) {
        if (round == 20) {
            LogWarning("layout of '{}' doesn't come to rest", waiting_.front() ? waiting_.front()->Owner().Name() : "");
            return;
        }
        running_.swap(waiting_);
        SortByDepth(running_);
        for (const auto& root : running_) {
            // The root may be gone, or RunNow has rebuilt it since and cleared the flag.
            if (root && root->layoutQueued_) Rebuild(*root);
        }
        running_.clear();
    }
}

void LayoutQueue::RunNow(Node& node) {
    if (RectTransform* box = RectTransform::Find(node)) Rebuild(RootOf(*box));
}

void LayoutQueue::Rebuild(RectTransform& root) {
    root.layoutQueued_ = false;
    if (!root.Owner().Active()) return;
    ++pass_;
    // The old value is put back below, so a rebuild nested through RunNow doesn't end the outer
    // pass.
    const bool outer = std::exchange(inPass_, true);
    for (const Axis axis : Axes) {
        Measure(root, axis);
        Arrange(root, axis, true);
    }
    inPass_ = outer;
}

void LayoutQueue::Measure(RectTransform& box, Axis axis) {
    box.layoutPass_ = pass_;
    if (RoleOf(box.Owner()) == Widget::LayoutRole::ArrangesChildren) {
        for (std::size_t i = 0; i < box.Owner().ChildCount(); ++i) {
            Node& child = box.Owner().Child(i);
            RectTransform* inner = child.Active() ? RectTransform::Find(child) : nullptr;
            if (inner) Measure(*inner, axis);
        }
    }
    box.requests_[static_cast<int>(axis)] = Combine(box, axis);
}

void LayoutQueue::Arrange(RectTransform& box, Axis axis, bool isRoot) {
    // A box inside a group gets its size from that group; resizing itself here would undo it.
    if (isRoot && box.FitsContent(axis)) box.Resize(axis, box.Request(axis).preferred);
    bool arranges = false;
    ForEachWidget(box.Owner(), [&](Widget& widget) {
        widget.Arrange(axis);
        arranges |= widget.Role() == Widget::LayoutRole::ArrangesChildren;
    });
    if (!arranges) return;
    for (std::size_t i = 0; i < box.Owner().ChildCount(); ++i) {
        Node& child = box.Owner().Child(i);
        RectTransform* inner = child.Active() ? RectTransform::Find(child) : nullptr;
        if (inner) Arrange(*inner, axis, false);
    }
}

}  // namespace engine
