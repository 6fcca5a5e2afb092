#include "battle/simulation/core/game_entity.h"

#include "battle/simulation/core/state_hash.h"

namespace battle {

GameEntity::GameEntity(int16_t id, EventBus& events, Vec2 position, Vec2 velocity)
    : Transform{position, velocity}, events_(events), id_(id) {}

GameEntity::~GameEntity() = default;

void GameEntity::Attach(std::unique_ptr<GameComponent> component) {
    GameComponent& attached = *component;
    components_.push_back(std::move(component));
    attached.entity_ = this;
    attached.events_ = &events_;
    attached.transform_ = &Transform;
    attached.entityId_ = id_;
    attached.Awake();
}

// A component can add others while it runs, so the lists are read anew at every step.

void GameEntity::PreGameUpdate(int tick, int tickReal) {
    for (const auto& component : components_) component->tick_ = tick;
    for (std::size_t i = 0; i < components_.size(); ++i) {
        if (components_[i]->enabled_) components_[i]->PreGameUpdate(tick, tickReal);
    }
}

void GameEntity::GameUpdate(int tick, int tickReal) {
    for (std::size_t i = 0; i < components_.size(); ++i) {
        if (components_[i]->enabled_) components_[i]->GameUpdate(tick, tickReal);
    }
}

void GameEntity::PostGameUpdate(int tick, int tickReal) {
    for (std::size_t i = 0; i < components_.size(); ++i) {
        if (components_[i]->enabled_) components_[i]->PostGameUpdate(tick, tickReal);
    }
}

void GameEntity::HashState(StateHash& hash) const {
    hash.Add(id_, Transform.Position, Transform.Velocity);
    for (const auto& component : components_) {
        hash.Add(component->enabled_);
        component->HashState(hash);
    }
}

}  // namespace battle
