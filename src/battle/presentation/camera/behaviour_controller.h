#pragma once

#include <memory>
#include <vector>

#include "battle/presentation/camera/camera_behaviours.h"
#include "engine/scene/ref.h"

namespace battle {

/// Moves a group of cameras together: a pose that is kept, and what the behaviours add to it in each frame.
class BehaviourController {
public:
    explicit BehaviourController(std::vector<engine::WorldCamera*> cameras);

    void SetBase(const CameraTransform& pose) { camBase_ = pose; }
    template <class T>
    T& AddBehaviour() {
        auto behaviour = std::make_unique<T>();
        T& added = *behaviour;
        behaviours_.push_back(std::move(behaviour));
        return added;
    }

    /// Once a frame. Without behaviours the cameras are left alone.
    void Update();

private:
    void ApplyToCameras(const CameraTransform& add);

    std::vector<std::unique_ptr<ICameraBehaviour>> behaviours_;
    std::vector<engine::Ref<engine::WorldCamera>> cameras_;
    CameraTransform camBase_;
};

}  // namespace battle
