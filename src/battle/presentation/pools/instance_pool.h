#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/scene/node.h"

namespace battle {

/// What a pool makes its instances from.
struct InstanceTemplate {
    std::string Name;
    /// Furnishes a new node.
    std::function<void(engine::Node&)> Build{};
    engine::Vec3 Position{};
    engine::Quat Rotation{};
    engine::Vec3 Scale{1, 1, 1};
    /// Makes the node itself, below the pool's root: for instances that come from view files.
    std::function<engine::Node&(engine::Node& root)> Make{};
};

/// Keeps instances of one template, parked below its root, so that short-lived objects are made once and then only
/// handed out and taken back. It never runs dry: it grows by one instance at a time.
class InstancePool {
public:
    enum class ActionType : int32_t {
        Initialize,  ///< made with the pool
        AddNew,      ///< made because none was left
    };
    using SetupCallback = std::function<void(ActionType, engine::Node&)>;

    /// Without a root of its own the pool makes one in the current scene of `home`.
    InstancePool(InstanceTemplate what, std::string name, int initialCapacity, engine::Scene& home,
                 SetupCallback setup = {}, engine::Node* root = nullptr);
    InstancePool(const InstancePool&) = delete;
    InstancePool& operator=(const InstancePool&) = delete;
    /// The pool goes with its owner, and the parked instances with it.
    ~InstancePool() { Destroy(); }

    /// The instance that came back last, active and at the given place in the world.
    engine::Node& GetNextAvailable();
    engine::Node& GetNextAvailable(engine::Vec3 position);
    /// Ignored once the pool's root is gone.
    void Return(engine::Node& instance);
    /// Gives up the parked instances beyond this many.
    void Shrink(int capacity);
    /// Ends the parked instances and the root. Those that are out are left alone.
    void Destroy();

    int AllocatedAmount() const { return allocated_; }
    std::string ToString() const;

private:
    engine::Node& Create(ActionType action);
    void Pose(engine::Node& instance) const;

    InstanceTemplate template_;
    std::string name_;
    SetupCallback setup_;
    engine::Scene& home_;
    engine::Ref<engine::Node> root_;
    std::vector<engine::Ref<engine::Node>> parked_;
    int allocated_ = 0;
};

/// On a pool's root: shows whoever looks at the tree what pool this is.
class PoolMonitor final : public engine::Component {
public:
    void Setup(const InstancePool* pool) { pool_ = pool; }
    const InstancePool* Pool() const { return pool_; }

private:
    const InstancePool* pool_ = nullptr;
};

/// A pool that hands out one component of its instances.
template <class T>
class GameComponentPool : public InstancePool {
public:
    GameComponentPool(InstanceTemplate what, int initialCapacity, engine::Scene& home,
                      std::function<void(T&)> setup = {}, engine::Node* root = nullptr)
        : InstancePool(std::move(what), typeid(T).name(), initialCapacity, home, Adapt(std::move(setup)), root) {}

    T& GetNextAvailable() { return *InstancePool::GetNextAvailable().template Get<T>(); }
    T& GetNextAvailable(engine::Vec3 position) { return *InstancePool::GetNextAvailable(position).template Get<T>(); }
    /// Nothing for one that was destroyed meanwhile.
    void Return(const engine::Ref<T>& component) {
        if (component) InstancePool::Return(component->Owner());
    }

private:
    static SetupCallback Adapt(std::function<void(T&)> setup) {
        if (!setup) return {};
        return [setup = std::move(setup)](ActionType, engine::Node& instance) { setup(*instance.Get<T>()); };
    }
};

}  // namespace battle
