#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "battle/simulation/core/counted.h"
#include "battle/simulation/core/game_component.h"

namespace battle {

/// Anything that exists on the battlefield: an id, a place and an ordered list of components.
class GameEntity final : public RefCounted {
public:
    static constexpr int16_t UndefinedId = -1;

    GameEntity(int16_t id, EventBus& events, Vec2 position, Vec2 velocity = {});
    ~GameEntity() override;

    int16_t Id() const { return id_; }
    EventBus& Events() const { return events_; }

    /// Appends a component and sets it up.
    template <class T, class... Args>
    T& AddComponent(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& result = *component;
        Attach(std::move(component), PassesOf<T>());
        return result;
    }

    /// The first component that is a T, or nothing.
    template <class T>
    T* GetComponent() const {
        for (const auto& component : components_) {
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        }
        return nullptr;
    }
    template <class T>
    bool HasComponent() const {
        return GetComponent<T>() != nullptr;
    }

    void PreGameUpdate(int tick, int tickReal);
    void GameUpdate(int tick, int tickReal);
    void PostGameUpdate(int tick, int tickReal);

    void HashState(StateHash& hash) const;

    /// True once the pool has taken it off the field.
    bool HasLeft() const { return hasLeft_; }

    /// Ends the life of its components, and with it whatever they refer to. For the end of a battle, where entities
    /// may refer to each other in a circle.
    void ReleaseComponents() { components_.clear(); }

    TransformComponent Transform;

private:
    friend class GameEntityPool;

    enum Pass : uint8_t { PrePass = 1, MainPass = 2, PostPass = 4 };

    /// The passes in which a kind of component does something. Hundreds of enemies do nothing in some of them.
    template <class T>
    static constexpr uint8_t PassesOf() {
        using Idle = void (GameComponent::*)(int, int);
        return (std::is_same_v<decltype(&T::PreGameUpdate), Idle> ? 0 : PrePass) |
               (std::is_same_v<decltype(&T::GameUpdate), Idle> ? 0 : MainPass) |
               (std::is_same_v<decltype(&T::PostGameUpdate), Idle> ? 0 : PostPass);
    }
    void Attach(std::unique_ptr<GameComponent> component, uint8_t passes);
    template <Pass Which, void (GameComponent::*Update)(int, int)>
    void Run(int tick, int tickReal);

    /// Numbers the entities in the order in which they entered the field, which is also that of all lists.
    int64_t fieldNumber_ = 0;
    /// Keeps the entity alive while it is on the field.
    Counted<GameEntity> fieldReference_;
    bool hasLeft_ = false;

    EventBus& events_;
    std::vector<std::unique_ptr<GameComponent>, Recycling<std::unique_ptr<GameComponent>>> components_;
    int16_t id_;
    /// Those in which any component does something.
    uint8_t passes_ = 0;
};

/// Refers to a component and keeps it in memory, also after its entity left the field. `T` can be an interface that
/// the component has.
template <class T>
class ComponentRef {
public:
    ComponentRef() = default;
    template <class Component>
    requires std::is_convertible_v<Component*, T*> ComponentRef(Component* component)
        : component_(component), entity_(component ? component->Entity() : nullptr) {}

    T* Get() const { return component_; }
    T* operator->() const { return component_; }
    T& operator*() const { return *component_; }
    explicit operator bool() const { return component_ != nullptr; }

private:
    T* component_ = nullptr;
    Counted<GameEntity> entity_;
};

}  // namespace battle
