/*
 * Keeps listeners in lists, one per event type and one per entity id, and calls them as soon as a
 * record is published. Each list is reference counted and a walk holds its own reference, so a
 * list taken out of its slot in the middle of a walk lives until that walk ends. Single listeners
 * are dropped in two steps: their Invoke is cleared, then RemoveDropped erases them once no walk
 * is running.
 */
#include "battle/simulation/core/event_bus.h"

#include <algorithm>

#include "battle/simulation/core/game_entity.h"

namespace battle {

/// The listeners under one key, in the order they subscribed.
struct EventBus::ListenerList final : RefCounted {
    std::vector<Listener, Recycling<Listener>> Listeners;
    /// Walks in progress; dropped listeners keep their places until these are over.
    int Walks = 0;
    bool HasDropped = false;

    void RemoveDropped() {
        if (Walks != 0 || !HasDropped) return;
        // Erasing moves the later listeners forward, so a walk in progress would skip some of
        // them. When a nested walk ends first, Walks is still 1 and the outer walk does the
        // erasing.
        std::erase_if(Listeners, [](const Listener& listener) { return listener.Invoke == nullptr; });
        HasDropped = false;
    }
};

EventBus::EventBus() = default;
EventBus::~EventBus() = default;

Counted<const RefCounted> IEventSub::HolderOf(GameEntity* entity) {
    return {entity};
}

void EventBus::AddListener(int16_t entityId, Listener listener) {
    Counted<ListenerList>* list = nullptr;
    if (entityId == EventWrapper::NoEntity) {
        const auto known = std::ranges::find(global_, listener.Type, [](const auto& entry) { return entry.first; });
        list = known != global_.end() ? &known->second : &global_.emplace_back(listener.Type, nullptr).second;
    } else {
        const auto index = static_cast<uint16_t>(entityId);
        // The id itself is the place: id 7 makes the vector 8 long, with empty slots for ids that
        // nobody listens to.
        if (index >= byEntity_.size()) byEntity_.resize(index + 1u);
        list = &byEntity_[index];
    }
    if (!*list) {
        *list = new ListenerList;
        (*list)->Listeners.reserve(5);
    }
    (*list)->Listeners.push_back(std::move(listener));
}

void EventBus::UnSubscribeAll(int16_t entityId) {
    const auto index = static_cast<uint16_t>(entityId);
    if (entityId != EventWrapper::NoEntity && index < byEntity_.size()) byEntity_[index] = nullptr;
}

void EventBus::UnSubscribeLeft() {
    for (auto& [type, list] : global_) {
        if (!list) continue;
        for (Listener& listener : list->Listeners) {
            if (!listener.Entity || !listener.Entity->HasLeft()) continue;
            listener.Invoke = nullptr;
            list->HasDropped = true;
        }
        list->RemoveDropped();
    }
}

void EventBus::ClearListeners() {
    for (auto& [type, list] : global_) list = nullptr;
    for (auto& list : byEntity_) list = nullptr;
}

void EventBus::TriggerListeners(EventWrapper event) {
    const auto all = std::ranges::find(global_, event.Type, [](const auto& entry) { return entry.first; });
    if (all != global_.end() && all->second) Walk(all->second, event);
    // Looked up only now: a listener above may have dropped the list.
    const auto index = static_cast<uint16_t>(event.EntityId);
    if (event.EntityId != EventWrapper::NoEntity && index < byEntity_.size() && byEntity_[index]) {
        Walk(byEntity_[index], event);
    }
}

void EventBus::Walk(Counted<ListenerList> list, const EventWrapper& event) {
    const std::size_t count = list->Listeners.size();
    ++list->Walks;
    for (std::size_t i = 0; i < count; ++i) {
        const Listener& listener = list->Listeners[i];
        // A list under an entity id mixes event types, hence the comparison. The arguments are
        // copied before the call, so the callee may subscribe and make the vector reallocate under
        // `listener`.
        if (listener.Type == event.Type && listener.Invoke) listener.Invoke(listener.Object, event.Record);
    }
    --list->Walks;
    list->RemoveDropped();
}

}  // namespace battle
