#pragma once

#include <cstdint>

#include "battle/simulation/core/recycler.h"
#include "battle/simulation/core/transform_component.h"

namespace battle {

class EventBus;
class GameEntity;
class StateHash;

/// A piece of behaviour of one entity. It is set up by Awake when its entity receives it, before the entity's next
/// component exists, and then takes part in the three passes of every tick while it is enabled.
class GameComponent : public Recycled {
public:
    GameComponent() = default;
    GameComponent(const GameComponent&) = delete;
    GameComponent& operator=(const GameComponent&) = delete;
    virtual ~GameComponent() = default;

    /// -1 for a component that belongs to no entity.
    int16_t EntityId() const { return entityId_; }
    /// Nothing for a component that belongs to no entity.
    GameEntity* Entity() const { return entity_; }
    /// The bus of the battle.
    EventBus& Events() const { return *events_; }

    Vec2 Position() const { return transform_->Position; }
    void SetPosition(Vec2 position) { transform_->Position = position; }
    Vec2 Velocity() const { return transform_->Velocity; }
    void SetVelocity(Vec2 velocity) { transform_->Velocity = velocity; }
    TransformComponent& Transform() const { return *transform_; }

    bool Enabled() const { return enabled_; }
    virtual void SetEnabled(bool enabled) { enabled_ = enabled; }

    /// The tick of the current PreGameUpdate pass: still the previous tick while scheduled inputs run.
    int Tick() const { return tick_; }
    void SetTick(int tick) { tick_ = tick; }

    virtual void Awake() {}
    virtual void PreGameUpdate(int /*tick*/, int /*tickReal*/) {}
    virtual void GameUpdate(int /*tick*/, int /*tickReal*/) {}
    virtual void PostGameUpdate(int /*tick*/, int /*tickReal*/) {}

    /// Adds everything that changes here and that the rest of the battle depends on.
    virtual void HashState(StateHash& hash) const = 0;

private:
    friend class GameEntity;

    GameEntity* entity_ = nullptr;
    EventBus* events_ = nullptr;
    TransformComponent* transform_ = nullptr;
    int tick_ = 0;
    int16_t entityId_ = -1;
    bool enabled_ = true;
    /// The passes in which it does something.
    uint8_t passes_ = 0;
};

}  // namespace battle
