/*
 * Drives components from the frame loop and takes away what was destroyed. Each call list holds
 * bare pointers to the components that take part and override that call; nodes fill and empty the
 * lists through Join and Leave. The step and update phases first run the starts that are waiting,
 * then their own list. Removals gather in dying_ and removed_ until Bury carries them out, at
 * layout and at the end of the frame.
 */
#include "engine/scene/scene.h"

#include <algorithm>
#include <tuple>

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"

namespace engine {

void Scene::CallList::Add(Component& component) {
    components_.push_back(&component);
    sorted_ = false;
}

void Scene::CallList::Remove(const Component& component) {
    const auto place = std::find(components_.begin(), components_.end(), &component);
    if (place == components_.end()) return;
    // Erasing during a run would shift the later entries and make the loop skip one, so a null
    // holds the place until the run is over.
    if (running_) {
        *place = nullptr;
        holes_ = true;
    } else {
        components_.erase(place);
    }
}

template <class Call>
void Scene::CallList::Run(Call call) {
    // A run within a run of the same list would erase the holes under the outer loop's index.
    if (components_.empty() || running_) return;
    if (!sorted_) {
        std::sort(components_.begin(), components_.end(), [](const Component* a, const Component* b) {
            // Depth puts parents before their children, and the serial keeps the order of adding:
            // depth 1 with serial 9 comes before depth 2 with serial 3.
            return std::tuple(a->node_->depth_, a->serial_) < std::tuple(b->node_->depth_, b->serial_);
        });
        sorted_ = true;
    }
    running_ = true;
    // Components that join meanwhile wait for the next run.
    const std::size_t count = components_.size();
    for (std::size_t i = 0; i < count; ++i) {
        if (!components_[i]) continue;
        try {
            call(*components_[i]);
        } catch (...) {
            ReportCurrentFault("component");
        }
    }
    running_ = false;
    if (holes_) std::erase(components_, nullptr);
    holes_ = false;
}

Scene::Scene() : root_(new Node(*this, "root")), scrap_(new Node(*this, "scrap")) {
    root_->active_ = true;
    scrap_->active_ = false;
    // Nodes that SetParent moves below this one become inactive and dying through the ordinary
    // refreshes.
    scrap_->dying_ = true;
    FrameLoop& loop = FrameLoop::Current();
    phases_.push_back(loop.On(Phase::EarlyUpdate).Subscribe([this] { RunStarts(); }));
    // Here too: whoever came a moment ago is started before any other call reaches it.
    phases_.push_back(loop.On(Phase::FixedStep).Subscribe([this] {
        RunStarts();
        fixedSteps_.Run([](Component& component) { component.OnFixedStep(); });
    }));
    phases_.push_back(loop.On(Phase::Update).Subscribe([this] {
        RunStarts();
        updates_.Run([](Component& component) { component.OnUpdate(); });
    }));
    phases_.push_back(loop.On(Phase::LateUpdate).Subscribe([this] {
        RunStarts();
        lateUpdates_.Run([](Component& component) { component.OnLateUpdate(); });
    }));
    // Before the layout, so that no frame shows what was taken away beside what took its place.
    phases_.push_back(loop.On(Phase::Layout).Subscribe([this] { Bury(); }));
    phases_.push_back(loop.On(Phase::EndOfFrame).Subscribe([this] {
        ClearScrap();
        Bury();
    }));
}

Scene::~Scene() {
    root_->DestroyChildren();
    Bury();
    // Second, because callbacks during the first burial may still discard nodes into the scrap.
    scrap_->DestroyChildren();
    Bury();
}

void Scene::RunStarts() {
    starts_.Run([this](Component& component) {
        // Marked and taken off the list before the call, so an OnStart that throws, or that
        // disables and enables its component, isn't run again.
        component.started_ = true;
        starts_.Remove(component);
        component.OnStart();
    });
}

void Scene::Join(Component& component) {
    if ((component.calls_ & Component::CallStart) && !component.started_) starts_.Add(component);
    if (component.calls_ & Component::CallFixedStep) fixedSteps_.Add(component);
    if (component.calls_ & Component::CallUpdate) updates_.Add(component);
    if (component.calls_ & Component::CallLateUpdate) lateUpdates_.Add(component);
}

// Remove passes over what isn't listed, so this may be called for components that have left
// already.
void Scene::Leave(const Component& component) {
    if (component.calls_ & Component::CallStart) starts_.Remove(component);
    if (component.calls_ & Component::CallFixedStep) fixedSteps_.Remove(component);
    if (component.calls_ & Component::CallUpdate) updates_.Remove(component);
    if (component.calls_ & Component::CallLateUpdate) lateUpdates_.Remove(component);
}

void Scene::SortLater() {
    for (CallList* list : {&starts_, &fixedSteps_, &updates_, &lateUpdates_}) list->SortLater();
}

void Scene::ClearScrap() {
    // About half a millisecond's worth.
    constexpr std::size_t MostInAFrame = 48;
    // Destroy only queues, so the count holds still during the loop. Of 100 discarded nodes, 48,
    // 48 and 4 go in three frames.
    for (std::size_t i = 0; i < std::min(scrap_->ChildCount(), MostInAFrame); ++i) scrap_->Child(i).Destroy();
}

// Takes away what has been destroyed since the last time, and what that destroys in turn.
void Scene::Bury() {
    while (!removed_.empty() || !dying_.empty()) {
        if (!removed_.empty()) {
            Component* component = removed_.front();
            removed_.erase(removed_.begin());
            component->End();
            auto& siblings = component->node_->components_;
            siblings.erase(std::find_if(siblings.begin(), siblings.end(),
                                        [&](const auto& held) { return held.get() == component; }));
            continue;
        }
        Node* node = dying_.front();
        // Gives the whole subtree its OnDisabled and takes it off the call lists before the first
        // OnDestroyed.
        node->SetActive(false);
        std::vector<Component*> components;
        // With true, because the node has just become inactive and would otherwise yield nothing.
        node->CollectInChildren(components, true);
        for (Component* component : components) component->End();
        // Goes with this node, whoever else asked for it.
        std::erase_if(dying_, [&](const Node* other) { return other->IsWithin(*node); });
        std::erase_if(removed_, [&](const Component* other) { return other->node_->IsWithin(*node); });
        auto& siblings = node->parent_->children_;
        const auto place = siblings.begin() + static_cast<std::ptrdiff_t>(node->SiblingIndex());
        // Held until the end of the round, so that the destructors run after the parent's vector
        // has closed the gap.
        const std::unique_ptr<Node> gone = std::move(*place);
        siblings.erase(place);
    }
}

}  // namespace engine
