/*
 * Sets up the components of an entity and hands each tick's calls on to them in the order they
 * were added. Attach merges the pass bits of every component into those of the entity, so Run can
 * skip a whole entity with one test. Components learn the tick only in PreGameUpdate, which
 * therefore has to come first in a tick.
 */
#include "battle/simulation/core/game_entity.h"

#include "battle/simulation/core/state_hash.h"

namespace battle {

GameEntity::GameEntity(int16_t id, EventBus& events, Vec2 position, Vec2 velocity)
    : Transform{position, velocity}, events_(events), id_(id) {}

GameEntity::~GameEntity() = default;

void GameEntity::Attach(std::unique_ptr<GameComponent> component, uint8_t passes) {
    GameComponent& attached = *component;
    components_.push_back(std::move(component));
    attached.entity_ = this;
    attached.events_ = &events_;
    attached.transform_ = &Transform;
    attached.entityId_ = id_;
    attached.passes_ = passes;
    passes_ |= passes;
    // Comes last because Awake may already use the entity, the bus and the transform. It may also
    // add components: `attached` stays valid, as a growing vector moves only the owning pointers.
    attached.Awake();
}

template <GameEntity::Pass Which, void (GameComponent::*Update)(int, int)>
void GameEntity::Run(int tick, int tickReal) {
    if ((passes_ & Which) == 0) return;
    // A component can add others while it runs, so the list is read anew at every step.
    for (std::size_t i = 0; i < components_.size(); ++i) {
        GameComponent& component = *components_[i];
        if (component.enabled_ && (component.passes_ & Which) != 0) (component.*Update)(tick, tickReal);
    }
}

void GameEntity::PreGameUpdate(int tick, int tickReal) {
    // Disabled components get the tick too, and all have it before the first one runs.
    for (const auto& component : components_) component->tick_ = tick;
    Run<PrePass, &GameComponent::PreGameUpdate>(tick, tickReal);
}

void GameEntity::GameUpdate(int tick, int tickReal) {
    Run<MainPass, &GameComponent::GameUpdate>(tick, tickReal);
}

void GameEntity::PostGameUpdate(int tick, int tickReal) {
    Run<PostPass, &GameComponent::PostGameUpdate>(tick, tickReal);
}

void GameEntity::HashState(StateHash& hash) const {
    hash.Add(id_, Transform.Position, Transform.Velocity);
    for (const auto& component : components_) {
        hash.Add(component->enabled_);
        component->HashState(hash);
    }
}

}  // namespace battle
