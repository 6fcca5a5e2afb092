/*
 * Keeps a tree of nodes in which activity, dying, depth and world transforms follow from the
 * parents and are cached in each node. A setter changes the node's own value, then a refresh walks
 * down from there and stops where the cached flag already agrees; transforms are only marked stale
 * and computed when asked for. Enliven and Still turn a change of activity into callbacks and into
 * joining or leaving the scene's call lists. Destroy and Remove only queue, and the scene frees
 * later.
 */
#include "engine/scene/node.h"

#include <algorithm>

#include "engine/core/faults.h"
#include "engine/scene/scene.h"

namespace engine {

Node::Node(Scene& scene, std::string name) : scene_(&scene), name_(std::move(name)) {}

Node::~Node() {
    EndReferences();
    while (!children_.empty()) children_.pop_back();
    // The scene's lists hold bare pointers, so they must let go of a component before its memory
    // is freed.
    for (const auto& component : components_) scene_->Leave(*component);
}

Node& Node::AddChild(std::string name) {
    auto& child = *children_.emplace_back(new Node(*scene_, std::move(name)));
    child.parent_ = this;
    child.depth_ = depth_ + 1;
    child.worldStale_ = true;
    // Copied instead of refreshed: the child has no components or children yet that would have to
    // be told.
    child.active_ = active_;
    child.dying_ = dying_;
    return child;
}

void Node::SetParent(Node* parent, bool keepWorldPlace) {
    if (!parent) parent = &scene_->Root();
    // The root has no parent and stays where it is. A parent from the node's own subtree, itself
    // included, would cut a ring loose from the tree.
    if (parent == parent_ || !parent_ || parent->IsWithin(*this)) return;
    const Vec3 worldPosition = WorldPosition();
    const Quat worldRotation = WorldRotation();
    const Vec3 worldScale = WorldScale();

    // The two parents differ here, so the push goes to another vector and leaves this iterator
    // valid.
    const auto place = parent_->children_.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    parent->children_.push_back(std::move(*place));
    parent_->children_.erase(place);
    parent_ = parent;
    SetDepth(parent->depth_ + 1);
    RefreshDying();
    scene_->SortLater();
    MarkMoved();
    if (keepWorldPlace) {
        SetWorldPosition(worldPosition);
        SetWorldRotation(worldRotation);
        const Vec3 outer = parent->WorldScale();
        // A world scale of 6 under an outer scale of 2 becomes 3. Under a flattened parent no
        // scale can restore the old one, so 0 stands in for a division by zero.
        SetScale({outer.x != 0 ? worldScale.x / outer.x : 0, outer.y != 0 ? worldScale.y / outer.y : 0,
                  outer.z != 0 ? worldScale.z / outer.z : 0});
    }
    TellPlaced();
    // Last, so that OnEnabled and OnDisabled find place, depth and transform settled.
    RefreshActivity();
}

void Node::TellPlaced() {
    // By index, because OnPlaced may add components and so move the vector's storage.
    for (std::size_t i = 0; i < components_.size(); ++i) components_[i]->OnPlaced();
}

void Node::SetDepth(int depth) {
    depth_ = depth;
    for (const auto& child : children_) child->SetDepth(depth + 1);
}

std::size_t Node::SiblingIndex() const {
    if (!parent_) return 0;
    const auto& siblings = parent_->children_;
    return static_cast<std::size_t>(
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& node) { return node.get() == this; }) -
        siblings.begin());
}

void Node::SetSiblingIndex(std::size_t index) {
    if (!parent_) return;
    auto& siblings = parent_->children_;
    const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    // In A B C D, moving A to index 2 gives B C A D; moving D to index 1 gives A D B C. The others
    // keep their order.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    TellPlaced();
}

bool Node::IsWithin(const Node& ancestor) const {
    for (const Node* node = this; node; node = node->parent_) {
        if (node == &ancestor) return true;
    }
    return false;
}

Node* Node::Find(std::string_view name) {
    if (name_ == name) return this;
    for (const auto& child : children_) {
        if (Node* found = child->Find(name)) return found;
    }
    return nullptr;
}

Node* Node::FindByTag(std::string_view tag) {
    // Everything below a dying node is dying too, so the whole branch can be skipped.
    if (dying_) return nullptr;
    if (tag_ == tag) return this;
    for (const auto& child : children_) {
        if (Node* found = child->FindByTag(tag)) return found;
    }
    return nullptr;
}

void Node::SetActive(bool active) {
    if (activeSelf_ == active) return;
    activeSelf_ = active;
    RefreshActivity();
}

void Node::SetBlank(bool blank) {
    if (blank_ == blank) return;
    blank_ = blank;
    RefreshActivity();
}

void Node::RefreshActivity() {
    const bool active = ActiveSelf() && (!parent_ || parent_->active_);
    if (active == active_) return;
    // Set before the callbacks and the walk down, since the children read it from their parent.
    active_ = active;
    if (active)
        Enliven();
    else
        Still();
    // A child's callbacks may add, move or remove siblings.
    for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->RefreshActivity();
}

// Lets the components take part that should and don't yet.
void Node::Enliven() {
    for (std::size_t i = 0; i < components_.size() && active_; ++i) {
        Component& component = *components_[i];
        try {
            if (!component.created_) {
                // Set before the call: OnCreated may add a component, which enters Enliven again
                // and must not create this one twice.
                component.created_ = true;
                component.OnCreated();
            }
            // Asked again after OnCreated, which may have switched off the component or the node,
            // or let a nested Enliven start it already.
            if (!component.enabled_ || component.running_ || !active_) continue;
            component.running_ = true;
            scene_->Join(component);
            component.OnEnabled();
        } catch (...) {
            ReportCurrentFault("component");
        }
    }
}

// Takes the components out that should no longer take part.
void Node::Still() {
    for (std::size_t i = 0; i < components_.size(); ++i) {
        Component& component = *components_[i];
        // Serves both switches: with the node still active, only components that are disabled
        // themselves are taken out.
        if (!component.running_ || (active_ && component.enabled_)) continue;
        component.running_ = false;
        scene_->Leave(component);
        try {
            component.OnDisabled();
        } catch (...) {
            ReportCurrentFault("component");
        }
    }
}

void Node::Adopt(std::unique_ptr<Component> component) {
    component->node_ = this;
    component->serial_ = scene_->nextSerial_++;
    components_.push_back(std::move(component));
    if (active_) Enliven();
}

void Node::Remove(Component& component) {
    component.SetEnabled(false);
    // Queued once at most, because the scene frees the component at its first entry and a second
    // would dangle.
    if (std::find(scene_->removed_.begin(), scene_->removed_.end(), &component) == scene_->removed_.end()) {
        scene_->removed_.push_back(&component);
    }
}

void Node::Destroy() {
    if (destroyed_ || !parent_) return;
    destroyed_ = true;
    RefreshDying();
    scene_->dying_.push_back(this);
}

void Node::DestroyChildren() {
    // Destroy only queues, so the vector keeps its shape during the loop.
    for (const auto& child : children_) child->Destroy();
}

void Node::Discard() {
    SetActive(false);
    // The scrap node is inactive and dying, and its children inherit both. A node that is dying
    // already goes with the next burial anyway.
    if (!dying_) SetParent(scene_->scrap_.get());
}

void Node::RefreshDying() {
    // Calculated afresh, so a child moved out of a destroyed parent comes back to life. Callers
    // make sure that there is a parent.
    const bool dying = destroyed_ || parent_->dying_;
    if (dying == dying_) return;
    dying_ = dying;
    for (const auto& child : children_) child->RefreshDying();
}

void Node::SetPosition(Vec3 position) {
    if (position_ == position) return;
    position_ = position;
    MarkMoved();
}

void Node::SetRotation(Quat rotation) {
    if (rotation_ == rotation) return;
    rotation_ = rotation;
    MarkMoved();
}

void Node::SetScale(Vec3 scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    MarkMoved();
}

// A stale node's children are stale too, so a subtree is marked once however often its root moves.
void Node::MarkMoved() {
    ++moves_;
    if (worldStale_) return;
    worldStale_ = true;
    for (const auto& child : children_) child->MarkMoved();
}

std::uint32_t Node::MoveCount() const {
    // Clears the stale marks up to the root. Otherwise the next move of a parent would stop at its
    // own mark in MarkMoved and never reach this count.
    World();
    return moves_;
}

const Transform& Node::World() const {
    if (worldStale_) {
        const Transform local = Transform::Of(position_, rotation_, scale_);
        world_ = parent_ ? parent_->World() * local : local;
        worldStale_ = false;
    }
    return world_;
}

void Node::SetWorldPosition(Vec3 position) {
    SetPosition(parent_ ? parent_->ToLocal(position) : position);
}

Quat Node::WorldRotation() const {
    return parent_ ? parent_->WorldRotation() * rotation_ : rotation_;
}

void Node::SetWorldRotation(Quat rotation) {
    SetRotation(parent_ ? parent_->WorldRotation().Inverse() * rotation : rotation);
}

Vec3 Node::WorldScale() const {
    // Turned back, each axis can be read on its own coordinate with its sign. With an x scale of
    // -2 and a quarter turn about z, x reads -2, where the axis's length would give 2.
    const Quat back = WorldRotation().Inverse();
    const Transform& world = World();
    return {(back * world.xAxis).x, (back * world.yAxis).y, (back * world.zAxis).z};
}

}  // namespace engine
