#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>

#include "engine/core/cancellation.h"
#include "engine/scene/ref.h"

namespace engine {

class Node;
class Scene;

// A piece of behaviour on a node. Override what is needed, as public methods; only what is overridden is called.
// Parents are called before their children, components of one node in the order in which they were added.
class Component : public Object {
public:
    ~Component() override;

    Node& Owner() const { return *node_; }

    // A disabled component gets no frames; its coroutines go on.
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const { return running_; }

    // Once, when the node becomes active for the first time; everything set by the view file is in place.
    virtual void OnCreated() {}
    // Whenever the component begins or ceases to take part: its own switch, its node's or a parent's.
    virtual void OnEnabled() {}
    virtual void OnDisabled() {}
    // Once, before the first of the following calls.
    virtual void OnStart() {}
    virtual void OnFixedStep() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    // When the node has got another parent or another place among its siblings.
    virtual void OnPlaced() {}
    // Before the frame is drawn in which it was destroyed. Only for components that were created.
    virtual void OnDestroyed() {}

    // Cancelled when the component is destroyed: hand it to whatever waits on its behalf.
    CancellationToken LifeToken();

    // A number that tells a layer's own base classes apart faster than a cast can; 0 for everything else.
    unsigned char Kind() const { return kind_; }

protected:
    explicit Component(unsigned char kind = 0) : kind_(kind) {}

private:
    friend class Node;
    friend class Scene;

    enum Calls : unsigned char { CallStart = 1, CallFixedStep = 2, CallUpdate = 4, CallLateUpdate = 8 };

    Node* node_ = nullptr;
    bool enabled_ = true;
    bool created_ = false;
    bool running_ = false;
    bool started_ = false;
    unsigned char calls_ = 0;
    const unsigned char kind_;
    std::uint64_t serial_ = 0;
    std::unique_ptr<CancellationSource> life_;

    template <class T>
    static constexpr unsigned char CallsOf();
    // The last moment at which all of the component is there: coroutines that wait for it end, references turn empty.
    void End();
};

// Which of the frame's calls a class overrides: calls that nobody overrides cost nothing.
template <class T>
constexpr unsigned char Component::CallsOf() {
    using Inherited = void (Component::*)();
    unsigned char calls = 0;
    if (!std::is_same_v<decltype(&T::OnStart), Inherited>) calls |= CallStart;
    if (!std::is_same_v<decltype(&T::OnFixedStep), Inherited>) calls |= CallFixedStep;
    if (!std::is_same_v<decltype(&T::OnUpdate), Inherited>) calls |= CallUpdate;
    if (!std::is_same_v<decltype(&T::OnLateUpdate), Inherited>) calls |= CallLateUpdate;
    return calls;
}

}  // namespace engine
