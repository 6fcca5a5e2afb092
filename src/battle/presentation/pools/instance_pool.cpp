/*
 * Makes nodes from a template and reuses them, keeping the idle ones inactive below a root node in
 * a list that works as a stack. GetNextAvailable takes from its end or creates a node when it is
 * empty, and Return puts a node back in the template's pose. Destroy clears the root, after which
 * Return does nothing.
 */
#include "battle/presentation/pools/instance_pool.h"

#include <fmt/format.h>

#include "engine/scene/scene.h"

namespace battle {

using engine::Node;
using engine::Vec3;

InstancePool::InstancePool(InstanceTemplate what, std::string name, int initialCapacity, engine::Scene& home,
                           SetupCallback setup, Node* root)
    : template_(std::move(what)), name_(std::move(name)), setup_(std::move(setup)), home_(home), root_(root) {
    parked_.reserve(static_cast<std::size_t>(initialCapacity));
    if (!root) root_ = &home.AddNode("PoolRoot - " + name_ + " - " + template_.Name);
    // The monitor holds a plain pointer to this pool, so Destroy takes it back before the pool
    // goes.
    root_->Add<PoolMonitor>().Setup(this);
    // Going through Return leaves the first instances inactive and posed like later ones. It needs
    // the root, so this comes last.
    for (int i = 0; i < initialCapacity; ++i) Return(Create(ActionType::Initialize));
}

Node& InstancePool::Create(ActionType action) {
    Node& parent = root_ ? *root_ : home_.Root();
    Node& instance = template_.Make ? template_.Make(parent) : parent.AddChild();
    // The counter isn't lowered when instances are given up, so the numbers in the names don't
    // repeat within a pool.
    instance.SetName(template_.Name + std::to_string(allocated_++));
    if (template_.Build) template_.Build(instance);
    // Runs after Build, so that a setup can use the components added there, as GameComponentPool's
    // does.
    if (setup_) setup_(action, instance);
    return instance;
}

Node& InstancePool::GetNextAvailable() {
    while (!parked_.empty()) {
        const engine::Ref<Node> next = std::move(parked_.back());
        parked_.pop_back();
        // Whoever destroyed a parked instance took it away from the pool.
        if (!next || next->IsDying()) continue;
        next->SetActive(true);
        return *next;
    }
    Node& added = Create(ActionType::AddNew);
    Pose(added);
    return added;
}

Node& InstancePool::GetNextAvailable(Vec3 position) {
    Node& next = GetNextAvailable();
    next.SetWorldPosition(position);
    return next;
}

// Hand each instance back once only: parked twice, it would go out to two users.
void InstancePool::Return(Node& instance) {
    if (!root_ || root_->IsDying()) return;
    instance.SetActive(false);
    instance.SetParent(root_.Get());
    Pose(instance);
    parked_.emplace_back(&instance);
}

void InstancePool::Pose(Node& instance) const {
    instance.SetPosition(template_.Position);
    instance.SetWorldRotation(template_.Rotation);
    instance.SetScale(template_.Scale);
}

void InstancePool::Shrink(int capacity) {
    for (; std::ssize(parked_) > capacity; parked_.pop_back()) {
        if (parked_.back()) parked_.back()->Discard();
    }
}

void InstancePool::Destroy() {
    Shrink(0);
    if (!root_) return;
    if (auto* monitor = root_->Get<PoolMonitor>(); monitor && monitor->Pool() == this) monitor->Setup(nullptr);
    // A root passed in by the caller is destroyed here too.
    root_->Destroy();
    root_ = nullptr;
}

std::string InstancePool::ToString() const {
    // With 10 made and 4 parked the usage is 0.6.
    const float usage =
        allocated_ == 0 ? 0.0f : 1 - static_cast<float>(parked_.size()) / static_cast<float>(allocated_);
    return fmt::format(" - PoolSize: {} - InPool: {} - Usage: {}", allocated_, parked_.size(), usage);
}

}  // namespace battle
