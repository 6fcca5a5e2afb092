#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/scene/component.h"

namespace engine {

// An object of the game: a place in the tree, a position in space, and the components that make it what it is.
// A node owns its children and components. Destroying it takes effect before the frame is drawn; it stays usable until
// then.
class Node final : public Object {
public:
    ~Node() override;

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    int Layer() const { return layer_; }
    void SetLayer(int layer) { layer_ = layer; }
    Scene& Home() const { return *scene_; }

    // The tree.
    Node* Parent() const { return parent_; }
    // Keeps the place in the parent's space, or in the world's if asked. Without a parent the scene's root takes it.
    void SetParent(Node* parent, bool keepWorldPlace = false);
    std::size_t ChildCount() const { return children_.size(); }
    Node& Child(std::size_t index) const { return *children_[index]; }
    std::size_t SiblingIndex() const;
    // Larger than the last index: to the end.
    void SetSiblingIndex(std::size_t index);
    Node& AddChild(std::string name = {});
    bool IsWithin(const Node& ancestor) const;

    // Itself or the first below it, level by level not considered: parents before children, in order.
    Node* Find(std::string_view name);
    Node* FindByTag(std::string_view tag);  // leaves out what has been destroyed

    // Activity: a node takes part in the game if it and all its parents are active.
    bool ActiveSelf() const { return activeSelf_ && !blank_; }
    bool Active() const { return active_; }
    void SetActive(bool active);
    // One without anything to show, such as a label without text, stays away until it has something. That says nothing
    // about whether it is wanted then: whoever hid it with SetActive has the last word.
    void SetBlank(bool blank);

    void Destroy();
    // Destroyed, and about to go. What leaves a destroyed parent in time stays.
    bool IsDying() const { return dying_; }
    void DestroyChildren();
    // The same for one of a crowd: it leaves the tree at once, but when hundreds go together, their ends are spread
    // over the next frames. Its components must bear outliving what was around them.
    void Discard();

    // Components.
    template <std::derived_from<Component> T, class... Args>
    T& Add(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& added = *component;
        added.calls_ = Component::CallsOf<T>();
        Adopt(std::move(component));
        return added;
    }
    // The first component of the type or derived from it; null if there is none.
    template <class T>
    T* Get() const {
        for (const auto& component : components_) {
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetInParents() const {
        for (const Node* node = this; node; node = node->parent_) {
            if (T* found = node->Get<T>()) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetInChildren(bool alsoInactive = false) const {
        if (!alsoInactive && !active_) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const auto& child : children_) {
            if (T* found = child->GetInChildren<T>(alsoInactive)) return found;
        }
        return nullptr;
    }
    template <class T>
    void CollectInChildren(std::vector<T*>& found, bool alsoInactive = false) const {
        if (!alsoInactive && !active_) return;
        for (const auto& component : components_) {
            if (auto* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        }
        for (const auto& child : children_) child->CollectInChildren(found, alsoInactive);
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }
    // Takes effect when destroyed nodes go.
    void Remove(Component& component);

    // Space. Local values are relative to the parent.
    Vec3 Position() const { return position_; }
    Quat Rotation() const { return rotation_; }
    Vec3 Scale() const { return scale_; }
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void SetScale(Vec3 scale);
    Vec3 EulerAngles() const { return rotation_.ToEuler(); }
    void SetEulerAngles(Vec3 degrees) { SetRotation(Quat::FromEuler(degrees)); }
    const Transform& World() const;
    Vec3 WorldPosition() const { return World().position; }
    void SetWorldPosition(Vec3 position);
    Quat WorldRotation() const;
    void SetWorldRotation(Quat rotation);
    // Along the node's own axes, mirrored axes counted negative.
    Vec3 WorldScale() const;
    Vec3 ToWorld(Vec3 point) const { return World().Point(point); }
    Vec3 ToLocal(Vec3 point) const { return World().Inverse().Point(point); }
    // A count that grows whenever the node's place in the world changes: whoever follows it compares.
    std::uint32_t MoveCount() const;

private:
    friend class Scene;
    friend class Component;
    Node(Scene& scene, std::string name);

    void Adopt(std::unique_ptr<Component> component);
    void RefreshActivity();
    void Enliven();
    void Still();
    void TellPlaced();
    void MarkMoved();
    void RefreshDying();
    void SetDepth(int depth);

    Scene* scene_;
    std::string name_, tag_;
    Node* parent_ = nullptr;
    std::vector<std::unique_ptr<Node>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    Vec3 position_;
    Quat rotation_;
    Vec3 scale_{1, 1, 1};
    mutable Transform world_;
    mutable bool worldStale_ = false;
    std::uint32_t moves_ = 0;
    int layer_ = 0;
    int depth_ = 0;
    bool activeSelf_ = true;
    bool blank_ = false;
    bool active_ = false;
    bool destroyed_ = false;  // by itself
    bool dying_ = false;      // or with a node above it
};

}  // namespace engine
