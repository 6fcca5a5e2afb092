/*
 * Sums up what the behaviours add to the kept pose and writes base plus sum to each camera once
 * per Update. Offsets don't pile up in the nodes, because each frame starts again from camBase_.
 */
#include "battle/presentation/camera/behaviour_controller.h"

#include "engine/scene/node.h"
#include "engine/world/world_camera.h"

namespace battle {

BehaviourController::BehaviourController(std::vector<engine::WorldCamera*> cameras) {
    for (engine::WorldCamera* camera : cameras) cameras_.emplace_back(camera);
}

void BehaviourController::Update() {
    if (behaviours_.empty()) return;
    CameraTransform total;
    for (const auto& behaviour : behaviours_) {
        CameraTransform add;
        // Runs in the order of adding. A behaviour may also change camBase_; that stays for later
        // frames and is seen by those after it.
        behaviour->Update(camBase_, add);
        total = total + add;
    }
    ApplyToCameras(total);
}

void BehaviourController::ApplyToCameras(const CameraTransform& add) {
    for (const engine::Ref<engine::WorldCamera>& camera : cameras_) {
        if (!camera) continue;
        engine::Node& node = camera->Owner();
        node.SetWorldPosition(camBase_.Position + add.Position);
        // Turns about the camera's own axes.
        node.SetWorldRotation(engine::Quat::FromEuler(camBase_.Euler) * engine::Quat::FromEuler(add.Euler));
        camera->Lens().orthographicSize = camBase_.OrthographicSize + add.OrthographicSize;
    }
}

}  // namespace battle
