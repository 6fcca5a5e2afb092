#pragma once

#include <cstdint>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/record.h"
#include "battle/simulation/core/counted.h"

namespace battle {

class GameEntity;

/// Stands for one type of event record; there is exactly one object for each type.
struct EventType {
    std::string_view Name;
};
template <class E>
inline constexpr EventType EventTypeOf{base::TypeName<E>()};

/// One published record on its way through a bus. Copies share the record.
struct EventWrapper {
    static constexpr int16_t NoEntity = -1;

    const EventType* Type = nullptr;
    const void* Record = nullptr;
    int64_t Tick = 0;
    int16_t EntityId = NoEntity;
    /// Keeps the record alive.
    Counted<const RefCounted> Holder;

    /// The record, when it is of exactly this type.
    template <class E>
    const E* As() const {
        return Type == &EventTypeOf<E> ? static_cast<const E*>(Record) : nullptr;
    }
};

namespace detail {

template <class T>
struct Box final : RefCounted {
    explicit Box(T value) : Value(std::move(value)) {}
    T Value;
};

template <class Method>
struct HandlerTraits;
template <class Class, class E>
struct HandlerTraits<void (Class::*)(const E&)> {
    using Listener = Class;
    using Event = E;
};

}  // namespace detail

/// The subscribing face of a bus. A listener hears either every record of one type, or only those published under one
/// entity id.
///
///     events.Subscribe<&HeroComponent::OnEnemyDied>(this);             // a method void (const OnEnemyDiedEvent&)
///     events.Subscribe<&HeroComponent::OnPreAttack>(EntityId(), this);
///     events.Subscribe<OnMatchEndEvent>([](const OnMatchEndEvent& end) { … });
///
/// A subscribed component stays in memory, also after it left the field, as long as its listeners do.
class IEventSub {
public:
    virtual ~IEventSub() = default;

    template <auto Method, class Component>
    void Subscribe(Component* listener) {
        Subscribe<Method>(EventWrapper::NoEntity, listener);
    }
    template <auto Method, class Component>
    void Subscribe(int16_t entityId, Component* listener) {
        using Traits = detail::HandlerTraits<decltype(Method)>;
        static_assert(std::is_base_of_v<typename Traits::Listener, Component>);
        const auto invoke = [](void* object, const void* record) {
            (static_cast<Component*>(object)->*Method)(*static_cast<const typename Traits::Event*>(record));
        };
        AddListener(entityId, {&EventTypeOf<typename Traits::Event>, listener, invoke, HolderOf(listener->Entity()),
                               listener->Entity()});
    }

    template <class E, class Callback>
    void Subscribe(Callback callback) {
        Subscribe<E>(EventWrapper::NoEntity, std::move(callback));
    }
    template <class E, class Callback>
    void Subscribe(int16_t entityId, Callback callback) {
        const auto invoke = [](void* object, const void* record) {
            (*static_cast<Callback*>(object))(*static_cast<const E*>(record));
        };
        auto* box = new detail::Box<Callback>(std::move(callback));
        AddListener(entityId, {&EventTypeOf<E>, &box->Value, invoke, box, nullptr});
    }

protected:
    struct Listener {
        const EventType* Type;
        void* Object;
        void (*Invoke)(void* object, const void* record);
        /// Keeps the object alive.
        Counted<const RefCounted> Holder;
        /// The entity of a component.
        const GameEntity* Entity;
    };

    virtual void AddListener(int16_t entityId, Listener listener) = 0;

private:
    static Counted<const RefCounted> HolderOf(GameEntity* entity);
};

/// Delivers event records at once: to the listeners of the record's type first, in the order they subscribed, then to
/// those of the entity id it was published under.
///
/// Listeners may publish, subscribe and drop lists, the one being walked included: a walk finishes its list, without
/// the listeners that were added meanwhile.
class EventBus : public IEventSub {
public:
    EventBus();
    ~EventBus() override;

    template <base::Record E>
    void Publish(int16_t entityId, int64_t tick, E record) {
        auto* box = new detail::Box<const E>(std::move(record));
        const EventWrapper event{&EventTypeOf<E>, &box->Value, tick, entityId, box};
        Log(event);
        TriggerListeners(event);
    }
    template <base::Record E>
    void Publish(int64_t tick, E record) {
        Publish(EventWrapper::NoEntity, tick, std::move(record));
    }
    /// Delivers a wrapper as it is, without recording it.
    void Publish(const EventWrapper& event) { TriggerListeners(event); }

    /// Drops every listener of one entity id.
    void UnSubscribeAll(int16_t entityId);
    /// Drops what components whose entity has left the field hear of the whole battle.
    void UnSubscribeLeft();
    void ClearListeners();

protected:
    void AddListener(int16_t entityId, Listener listener) override;
    virtual void Log(const EventWrapper&) {}

private:
    struct ListenerList;

    void TriggerListeners(EventWrapper event);
    static void Walk(Counted<ListenerList> list, const EventWrapper& event);

    /// The listeners of every record of one type.
    std::vector<std::pair<const EventType*, Counted<ListenerList>>> global_;
    /// The listeners of one entity, at its id.
    std::vector<Counted<ListenerList>> byEntity_;
};

/// The simulation's bus: it also keeps the records published since the last ClearEvents, in order.
class EventPool final : public EventBus {
public:
    const std::vector<EventWrapper>& Events() const { return events_; }
    void ClearEvents() { events_.clear(); }

private:
    void Log(const EventWrapper& event) override { events_.push_back(event); }

    std::vector<EventWrapper> events_;
};

}  // namespace battle
